import { beforeEach, describe, expect, it, vi } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;
/**
 * The aliases of members who were sent news of a new comment, in the order of sending.
 */
let told: string[];

beforeEach(() => {
  service = new Service();
  told = [];
  const send: Sockets["send"] = (to, _event, news) => {
    // Messages to everybody at once are left out, since the tests are about who is told
    // personally.
    if (to !== "all" && String(JSON.stringify(news)).includes("new_comment")) told.push(to.alias);
  };
  service.sockets = { send } as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);
/**
 * Returns the id of the new comment, which the later requests need in their paths.
 */
const write = async (user: string, post: number, fields: Record<string, string>): Promise<number> =>
  (await ask(user, "POST", `/posts/${post}/comments`, fields)).comment_id;
/**
 * Reads the stored comment itself, including fields that a reply might not show.
 */
const record = (id: number) => service.organisation.comments.get(id);

describe("a comment", () => {
  it("is nobody's business until it is published, and then everybody's in the room but its author's", async () => {
    const id = await write("peter", 345, { body: "Draft", status: "draft" });
    // Waits for one turn of the event loop, so that news sent with a delay would have arrived
    // before the list is found empty.
    await new Promise((resolve) => setTimeout(resolve));
    expect(told).toEqual([]);
    // Reads the post as the given member, because drafts show only for some.
    const seen = async (user: string) =>
      (await ask(user, "GET", "/posts/345")).posts[0].comments.map((one: { comment_id: number }) => one.comment_id);
    expect(await seen("peter")).toContain(id);
    expect(await seen("ann")).not.toContain(id);

    await ask("peter", "PATCH", `/posts/345/comments/${id}`, { body: "Done", status: "visible" });
    // The news may arrive after the reply, so the test waits for it. Only then do the checks for
    // those who must not be told mean anything.
    await vi.waitFor(() => expect(told).toContain("ann"));
    expect(told).not.toContain("peter");
    expect(told).not.toContain("eve");
    expect(await seen("ann")).toContain(id);
    expect(service.organisation.posts.get(345)?.unread_by).toContain(4);
  });

  it("keeps its text while its author changes it", async () => {
    const id = await write("peter", 345, { body: "Old", status: "visible" });
    await ask("peter", "PATCH", `/posts/345/comments/${id}`, { body: "New", status: "edit_draft" });
    // While the edit is a draft, the published text stays and edited remains 0; publishing it
    // below moves the text over and sets the time.
    expect(record(id)).toMatchObject({ body: "Old", draft: { body: "New" }, edited: 0 });
    await ask("peter", "PATCH", `/posts/345/comments/${id}`, { body: "New", status: "visible" });
    expect(record(id)).toMatchObject({ body: "New", draft: null });
    expect(record(id)?.edited).toBeGreaterThan(0);
  });

  // Each row holds the member who asks, the post in the path and the expected status. The comment
  // is always Peter's, under post 345.
  it.each([
    ["ann", 345, 405],
    ["eve", 345, 405],
    // The comment is not under this post.
    ["peter", 77, 405],
    ["rosa", 345, 200],
  ])("may be changed by %s at post %i: %i", async (user, post, status) => {
    const id = await write("peter", 345, { body: "Mine", status: "visible" });
    expect(await ask(user, "PATCH", `/posts/${post}/comments/${id}`, { body: "x", status: "visible" })).toMatchObject({
      status,
    });
    // A refusal must also leave the text untouched, which the status alone would not show.
    expect(record(id)?.body).toBe(status === 200 ? "x" : "Mine");
  });

  it("calls the whole room for its administrators alone", async () => {
    const calls = async (user: string) =>
      record(await write(user, 345, { body: "All!", status: "visible", loop_mention: "1" }))?.loop_mention;
    // Peter's comment is still stored, but his request to mention the room is dropped to 0 without
    // an error.
    expect([await calls("peter"), await calls("rosa")]).toEqual([0, 1]);
  });

  it("is refused where a post takes none", async () => {
    expect(await ask("peter", "POST", "/posts/350/comments", { body: "x", status: "visible" })).toMatchObject({
      status: 400,
    });
  });
});
