/*
 * Checks the life of a post through the routes: draft, publication, edits, moves, private messages
 * and the notices that follow from them. Each test starts with a fresh service, writes as one
 * member and reads as another, because most rules here are about who sees what. Where an answer
 * does not show enough, the test looks directly into the organisation's records. In the data peter
 * is member 5, jdoe 7 and ann 12.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
  service.sockets = { send: () => {} } as unknown as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);
/**
 * Gives only the id of the new post. Tests that expect a refusal call ask instead and look at the
 * status.
 */
const write = async (user: string, fields: Record<string, string>, kind = "posts"): Promise<number> =>
  (await ask(user, "POST", `/${kind}`, fields)).post_id;
const news = { loop_id: "1", folder_id: "101", form_id: "1", title: "Old", body: "<p>Old</p>" };
/**
 * A refused reader gets the status in place of the post, so one helper serves for both
 * expectations.
 */
const read = async (user: string, id: number) => {
  const { status, posts } = await ask(user, "GET", `/posts/${id}`);
  return status === 200 ? posts[0] : status;
};

describe("a post", () => {
  it("is its author's until it is published, and news to the others from then on", async () => {
    const id = await write("peter", { ...news, status: "draft" });
    expect(await read("ann", id)).toBe(405);
    // No body is sent here, so the one from the draft has to survive. The mention arrives as text
    // and is stored as the number 12, which is what the notice below depends on.
    await ask("peter", "PATCH", `/posts/${id}`, { status: "visible", title: "New", mentions: "12" });
    expect(await read("ann", id)).toMatchObject({ title: "New", content: { form: { body: { value: "<p>Old</p>" } } } });
    const notices = [...service.organisation.notifications.values()].filter((notice) => notice.post_id === id);
    expect(notices).toMatchObject([{ user_id: 12, type: "mentioned", viewed: 1 }]);
  });

  it("comes into the inbox of those whom a comment concerns, until they read it", async () => {
    const id = await write("peter", { ...news, status: "visible" });
    const badge = async () => (await ask("peter", "GET", "/inbox/1/tracking_read_posts/1")).unread_counts;
    // Measured after peter's own post, which is never unread for its author, so a later difference
    // comes from the comments.
    const before = await badge();
    const say = (user: string, body: string, parent_comment_id = "0") =>
      ask(user, "POST", `/posts/${id}/comments`, { body, status: "visible", parent_comment_id });
    const { comment_id } = await say("ann", "<p>Hello @jdoe.</p>");
    await say("jdoe", "Yes?", String(comment_id));
    const notices = [...service.organisation.notifications.values()].filter((notice) => notice.post_id === id);
    // Peter hears of both comments as the author of the post, jdoe is named in the first, and ann
    // gets the answer to her comment.
    expect(notices.map(({ user_id, type, message }) => [user_id, type, message])).toEqual(
      expect.arrayContaining([
        [5, "replied_to_post", "Hello @jdoe."],
        [7, "mentioned", "Hello @jdoe."],
        [12, "replied_to_comment", "Yes?"],
        [5, "replied_to_post", "Yes?"],
      ]),
    );
    // The check above accepts additional notices; the count shows that there are none.
    expect(notices).toHaveLength(4);
    expect(await badge()).not.toEqual(before);
    await read("peter", id);
    expect(await badge()).toEqual(before);
  });

  it("tells its author of likes, and those who get a task, once each", async () => {
    const task = { loop_id: "18", form_id: "5", title: "Chairs", assigned_to: "users-5,users-12", status: "visible" };
    const id = await write("ann", task);
    // Ann assigned herself too but gets no notice. Member 5 was already assigned, so the change
    // tells only member 7.
    await ask("ann", "PUT", `/tasks/${id}`, { assigned_to: "users-5,users-7" });
    // Liking, taking it back and liking again leaves a single notice, and ann's like of her own
    // post adds none.
    for (const method of ["POST", "DELETE", "POST"]) await ask("peter", method, `/posts/${id}/likes`);
    await ask("ann", "POST", `/posts/${id}/likes`);
    const notices = [...service.organisation.notifications.values()].filter((notice) => notice.post_id === id);
    expect(notices.map(({ user_id, type, from_user_id }) => [user_id, type, from_user_id])).toEqual([
      [5, "task_assigned", 12],
      [7, "task_assigned", 12],
      [12, "like", 5],
    ]);
  });

  it("keeps its text while it is edited, and its history afterwards", async () => {
    const id = await write("peter", { ...news, status: "visible" });
    // The post is already published, so this is kept beside it as peter's edit. Ann still reads
    // Old, while peter finds New under draft.
    await ask("peter", "PATCH", `/posts/${id}`, { status: "edit_draft", title: "New" });
    expect([(await read("ann", id)).title, (await read("peter", id)).draft.title]).toEqual(["Old", "New"]);
    // No title is sent: publishing takes it from the kept edit, and the replaced text goes into
    // the earlier versions.
    await ask("peter", "PATCH", `/posts/${id}`, { status: "visible" });
    expect(await read("ann", id)).toMatchObject({ title: "New", draft: null });
    expect(service.organisation.posts.get(id)?.earlier_versions).toMatchObject([{ title: "Old" }]);
  });

  it("shows an edit what others change meanwhile", async () => {
    const id = await write("ann", { loop_id: "18", form_id: "4", title: "Chairs", status: "visible" });
    await ask("ann", "PATCH", `/posts/${id}`, { status: "edit_draft", title: "Tables" });
    // The task is completed after the edit began. The edit must show this new value without losing
    // its own title.
    await ask("ann", "PUT", `/tasks/${id}`, { done: "completed" });
    const { draft } = await read("ann", id);
    expect([draft.title, draft.content.form.done.value]).toEqual(["Tables", "completed"]);
  });

  it("keeps the edit of somebody else for that member", async () => {
    const id = await write("ann", { ...news, status: "visible" });
    // Edits are kept per member, so ann, although she is the author, sees none.
    await ask("alan", "PATCH", `/posts/${id}`, { status: "edit_draft", title: "New" });
    expect([(await read("ann", id)).draft, (await read("alan", id)).draft.title]).toEqual([null, "New"]);
  });

  it("keeps recipients from outside while it is a draft", async () => {
    // The address belongs to no member and cannot join the room, so it has to be remembered on the
    // post itself.
    const id = await write("peter", { form_id: "15", users: "12,x@y.test", status: "draft" }, "private_posts");
    const recipients = (await read("peter", id)).private_post_members;
    expect(recipients.map((each: { user_id: unknown }) => each.user_id)).toEqual(
      expect.arrayContaining([12, "x@y.test"]),
    );
  });

  it("goes only where its author may post, and is changed by those who may", async () => {
    expect((await ask("peter", "POST", "/posts", { ...news, loop_id: "11" })).status).toBe(405);
    const id = await write("ann", { ...news, status: "visible" });
    expect((await ask("peter", "PATCH", `/posts/${id}`, { title: "Mine", status: "visible" })).status).toBe(405);
  });

  it("is in a folder of its own room", async () => {
    expect((await ask("peter", "POST", "/posts", { ...news, loop_id: "8" })).status).toBe(400);
    const id = await write("peter", { ...news, status: "visible" });
    const move = (fields: Record<string, string>) =>
      ask("peter", "PATCH", `/posts/${id}`, { loop_id: "8", status: "visible", ...fields });
    // Folder 101 belongs to room 1. The refusal comes before the post is touched, so room and
    // folder stay as they were.
    expect((await move({ folder_id: "101" })).status).toBe(400);
    expect(await read("peter", id)).toMatchObject({ loop_id: 1, folder_id: 101 });
    // Without a folder the new room supplies one, here 801.
    await move({});
    expect(await read("peter", id)).toMatchObject({ loop_id: 8, folder_id: 801 });
  });

  it("to some members only is in a room of exactly these members", async () => {
    const message = { form_id: "15", title: "Psst", status: "visible" };
    const first = await write("peter", { ...message, users: "12,7" }, "private_posts");
    // Peter is added to members 12 and 7, and the room that already has exactly these three is
    // used again.
    expect(service.organisation.posts.get(first)?.loop_id).toBe(26);
    // Leaving out member 7 leads to another room, which jdoe cannot read.
    const second = await write("peter", { ...message, users: "12" }, "private_posts");
    expect([(await read("ann", second)).title, await read("jdoe", second)]).toEqual(["Psst", 405]);
  });

  it("keeps values as what they mean, and those for owners from nobody else", async () => {
    const id = await write("peter", {
      ...{ loop_id: "3", folder_id: "302", form_id: "18", title: "All", status: "visible" },
      ...{ note: "x", checked: "1", made_on: "false", makers: "users-12,groups-3,a@b.test", suppliers: "" },
    });
    // An empty list field becomes an empty list, and each maker is kept by its kind: member, group
    // or typed text. The note is absent because peter does not administer the room. For toEqual an
    // undefined made_on equals a missing one.
    expect(service.organisation.posts.get(id)?.values).toEqual({
      checked: 1,
      made_on: undefined,
      makers: [{ user_id: 12 }, { group_id: 3 }, { typed: "a@b.test" }],
      suppliers: [],
    });
  });
});
