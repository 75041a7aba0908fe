/*
 * Checks the presenters against the sample organisation that createOrganisation builds, calling
 * them for different members and comparing the fields that matter to each case. One organisation
 * is built when the file loads and shared by nearly all cases, so a case that has to change
 * records builds its own. The ids, counts and texts in the expectations are those of the sample
 * data and have to change along with it.
 */
import { describe, expect, it } from "vitest";
import { createOrganisation } from "../organisation.ts";
import { presentMessage } from "./chat.ts";
import { presentComment } from "./comments.ts";
import { inboxOf, presentNotification } from "./inbox.ts";
import { presentMenu } from "./menu.ts";
import { presentPost } from "./posts.ts";
import { presentRoom } from "./rooms.ts";

const organisation = createOrganisation(1_772_636_400);
/**
 * expect.fail throws, so the result is a record and never undefined, and a wrong id is named in
 * the failure.
 */
const of = <Item>(records: Map<number, Item>, id: number) => records.get(id) ?? expect.fail(`Nothing has the id ${id}`);
const member = (id: number) => of(organisation.members, id);
/**
 * Looked up while the file loads, so a missing member stops the whole file before its first case
 * runs.
 */
const [peter, nina, ann] = [member(5), member(10), member(12)];

/**
 * Comments are switched on here because presentPost leaves them out by default and the thread
 * cases below read them.
 */
const post = (reader: typeof peter, id: number) =>
  presentPost(organisation, reader, of(organisation.posts, id), { comments: true });

describe("a post", () => {
  it("marks bookmarks and subscriptions with text, everything else with numbers", () => {
    expect(post(peter, 12004)).toMatchObject({ bookmarked: "1", subscribed: "0", read: 1, featured_post: 0 });
    expect(post(ann, 12004)).toMatchObject({ bookmarked: "0" });
  });

  it("shows a pending edit to its author alone", () => {
    expect(post(peter, 351)).toMatchObject({ status: "edit_draft", title: "Photos of the milling hall and the yard" });
    // `draft: null` matters as much as the title: a reader without an edit of their own must get
    // neither the new text nor the status "edit_draft".
    expect(post(ann, 351)).toMatchObject({ status: "visible", title: "Photos of the milling hall", draft: null });
  });

  it("sends each reader their own answer, and the number of guests", () => {
    expect(post(ann, 357).content.form.viewer_input?.value).toEqual({
      max_responses: "1",
      total_attending: 1,
      viewer_input: "Attending",
    });
    // Peter has given no answer, so presentAnswer adds no `viewer_input`, while the number of
    // guests is the same for both readers.
    expect(post(peter, 357).content.form.viewer_input?.value).toEqual({ max_responses: "1", total_attending: 1 });
    // The stored ids are matched with the posts' alt_post_id, so the entry carries the real post
    // id, 379, and Peter's own progress.
    expect(post(peter, 360).content.form.prereq_ids?.value).toMatchObject([{ post_id: 379, completed: false }]);
  });

  it("sends comments as a thread, drafts only to their author", () => {
    const thread = post(ann, 77).comments ?? [];
    const ids = thread.map((comment) => comment.comment_id);
    // Each comment is replaced by the position of its parent, or -1 if the parent is not in the
    // list. [-1, 0, 0, -1] means a first comment, its two replies, then a second comment at the
    // top level. This checks the order without fixing any comment ids.
    expect(thread.map((comment) => ids.indexOf(comment.parent_comment_id))).toEqual([-1, 0, 0, -1]);
    // A deleted reply keeps its place in the thread but loses its text.
    expect(thread[2]).toMatchObject({ status: "deleted", body: "" });
    expect(post(ann, 346).comments?.map((comment) => [comment.status, comment.draft])).toEqual([["visible", null]]);
    // toMatchObject also compares the length of arrays, so Peter has to get exactly two comments
    // where Ann gets one.
    expect(post(peter, 346).comments).toMatchObject([
      { status: "visible", draft: { content: {} } },
      { status: "draft" },
    ]);
  });

  it("asks for a required video until the reader has seen it", () => {
    expect(post(peter, 372).completion_requirement_not_met).toBe(1);
    expect(post(peter, 370).completion_requirement_not_met).toBe(0);
  });

  it("sends attachments of an unpublished comment as drafts", () => {
    // The case moves an atom, which would disturb the cases that use the shared organisation.
    const changed = createOrganisation(0);
    const draft = [...changed.comments.values()].find((comment) => comment.status === "draft");
    if (!draft) return expect.fail("No comment is a draft");
    // Changes the stored atom in place, so that presentComment finds it as an attachment of the
    // draft.
    Object.assign(of(changed.atoms, 1), { post_id: draft.post_id, comment_id: draft.comment_id });
    const presented = presentComment(changed, peter, draft);
    expect([presented.atoms.length, presented.atom_drafts.length]).toEqual([0, 1]);
  });
});

describe("a room", () => {
  const room = (reader: typeof peter, id: number) => presentRoom(organisation, reader, of(organisation.rooms, id));

  it("has the member's own marks, and folders whose settings are JSON text", () => {
    const sales = room(peter, 12);
    // The empty my_tasks says that the room has a folder for tasks but none that concerns Peter.
    // Without such a folder the field is absent, as for room 1 below.
    expect(sales).toMatchObject({ is_admin: 0, is_member: 1, subscribed_to_loop: 0, my_tasks: [] });
    // The second folder is the reason for subscribed_to_loop being 0 above: a room counts as
    // subscribed only if all its folders are.
    expect(sales.folders.map((folder) => [folder.subscribed_to_folder, folder.meta])).toEqual([
      [1, "{}"],
      [0, "{}"],
      [1, "{}"],
    ]);
    expect(room(peter, 1).subscribed_to_loop).toBe(1);
  });

  it("leaves out what it does not have", () => {
    expect(room(peter, 43)).not.toHaveProperty("default_hide_from_home");
    expect(room(peter, 1)).not.toHaveProperty("my_tasks");
    expect(room(peter, 1)).not.toHaveProperty("members");
    // The counterpart to room 1: `members` is sent only for rooms with the visibility
    // "private_posts".
    expect(room(peter, 26).members).toHaveLength(3);
  });
});

describe("the menu", () => {
  it("holds the rooms and favourites of its reader", () => {
    const menu = presentMenu(organisation, peter);
    // Comparing the keys as a list checks their order too, not only which entries exist.
    expect(Object.keys(menu.links_info)).toEqual(["l12", "l15", "l16", "l17", "l21", "l30", "l31", "l32", "c1", "x1"]);
    expect(menu.links_info.l12).toMatchObject({ name: "Sales <North>", loop_id: 12, icon: "pics/12.png" });
    expect(menu.links_info.l21).not.toHaveProperty("icon");
    expect([menu.parents.favoritesSection, menu.total_items]).toEqual([["l12"], 14]);

    const empty = presentMenu(organisation, nina);
    // No room is left for Nina, yet c1 and x1 stay, and chatsSection below is an empty list
    // instead of being absent.
    expect(Object.keys(empty.links_info)).toEqual(["c1", "x1"]);
    expect([empty.parents.section1, empty.parents.chatsSection]).toEqual([["section2"], []]);
  });
});

describe("the inbox", () => {
  it("counts the updates behind the one that it shows", () => {
    // inboxOf gives one group of updates for each row, and presentNotification turns a group into
    // a single row that carries the counts of the whole group.
    const rows = inboxOf(organisation, peter).map((updates) => presentNotification(organisation, updates));
    expect(rows[0]).toMatchObject({ content_url: "/posts/345", unread_count: 3, total_count: 3 });
    expect(rows.find((row) => row.post_id === 346)).toMatchObject({ unread_count: 1, total_count: 2 });
    expect(rows.find((row) => row.type === "subscribed_search")).toMatchObject({
      content_url: "/search?q=a&b=1",
      content_title: false,
    });
  });
});

describe("a chat message", () => {
  it("links to the page that asks", () => {
    // The address passed in is the one that the link in the text has to begin with. Searching all
    // messages spares the case from knowing the id of the right one.
    const texts = [...organisation.messages.values()].map(
      (message) => presentMessage(organisation, message, "http://localhost:4000").content,
    );
    expect(texts).toContain("<p>Our plans are in http://localhost:4000/rooms/12/chat</p>");
  });
});
