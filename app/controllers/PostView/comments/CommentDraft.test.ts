// @vitest-environment jsdom
import { readWords } from "app/_classes/Manuscript/Manuscript";
import { ServiceError } from "app/_helpers/ServiceError";
import type { Comment } from "app/types/posts";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { CommentDraft } from "./CommentDraft";
import { commentDesks } from "./commentDesks";

/**
 * One request that the code under test has made. It stays open until the test settles it by
 * `answer` or `fail`, so a test decides what happens while a request is still under way.
 */
interface Sent {
  line: string;
  answer(value?: object): void;
  fail(status: number): void;
}

let sent: Sent[] = [];
vi.mock("app/_helpers/request", () => ({
  // Nothing is sent: each call is noted in `sent` and left pending. The arrow function reads
  // `sent` only when it is called, so it adds to the array that `beforeEach` has put there for the
  // current test.
  requestOrThrow: (path: string, { method = "GET", body = "{}" } = {}) =>
    new Promise((answer, reject) => {
      const { status, body: text } = JSON.parse(body);
      // Parts that are undefined drop out, so a request without a body is just its method and
      // path, as in "DELETE /posts/101/comments/9". A saving reads "POST /posts/101/comments draft
      // a", with the status before the text.
      const line = [method, path, status, text].filter((part) => part !== undefined).join(" ");
      sent.push({ line, answer, fail: (code) => reject(new ServiceError("no", code)) });
    }),
}));
// The rest of the module stays real. Only the session check is fixed to yes, so no test has to set
// up a session.
vi.mock("app/_helpers/y/session", async (load) => ({ ...(await load<object>()), isSameSession: () => true }));

const hearing = { tell: vi.fn(), hearPublished: vi.fn() };
const lines = () => sent.map(({ line }) => line);
/**
 * Even with 0 this is needed after `answer` or `fail`: it lets the promise callbacks run, and only
 * then has the draft reacted and perhaps sent its next request.
 */
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);
const last = () => sent.at(-1) as Sent;
/**
 * In whole seconds, by the faked clock, so it moves on only as far as `pass` does.
 */
const now = () => Math.floor(Date.now() / 1000);
/**
 * A comment as the service would return it, by default the draft 9 of member 5. Fields of `record`
 * win, and a given `content` replaces the default one as a whole.
 */
const stored = (record: Partial<Comment>) =>
  ({
    ...{ comment_id: 9, user_id: 5, status: "draft", parent_comment_id: 0, unix_created_timestamp: now() },
    content: { body: "old" },
    ...record,
  }) as Comment;
const answerPost = (...comments: Comment[]) => last().answer({ t: now(), posts: [{ comments }] });

/** Each test writes on a post of its own, as drafts of earlier ones may still be there. */
let post_id = 100;
const record = () => ({ post_id, user_id: 5, status: "draft" as const });

/**
 * A draft whose post has come without any stored comment. `join` is what allows savings: words
 * written without it are held back, as the tests of early typing show.
 */
function begin(text = "a"): CommentDraft {
  const draft = new CommentDraft(record(), hearing);
  draft.join();
  draft.write({ body: text });
  return draft;
}

beforeEach(() => {
  vi.useFakeTimers();
  // A timer left by a draft of the former test would otherwise put its request into this test's
  // `sent`.
  vi.clearAllTimers();
  sent = [];
  post_id++;
  hearing.tell.mockClear();
  hearing.hearPublished.mockClear();
  const userSettings = { user_id: 5 };
  // Member 5 is also the author in `record` and `stored`, so the comments count as the member's
  // own. An empty Map is enough for `posts`, as a lookup there then finds nothing.
  window.ZELTO = { posts: new Map(), store: { getState: () => ({ userSettings }) } } as unknown as Zelto;
});

describe("a new comment", () => {
  it("that is published while its draft is being created stays one comment", async () => {
    const draft = begin();
    await pass(5000);
    draft.write({ body: "ab" });
    // The creation is still unanswered here, so there is no id to publish to. Twenty seconds later
    // there is still one request. Only the answer with id 9 releases the PATCH, which carries the
    // newer text "ab".
    const published = draft.publish();
    await pass(20_000);
    expect(lines()).toEqual([`POST /posts/${post_id}/comments draft a`]);
    last().answer({ comment_id: 9 });
    await pass();
    expect(lines().slice(1)).toEqual([`PATCH /posts/${post_id}/comments/9 visible ab`]);
    last().answer({});
    await published;
    expect(draft.id).toBe(9);
  });

  it("that was published although its author was told of a failure leaves the box", async () => {
    const draft = begin();
    // The expectation is attached before the failures are let in. Attached later, the rejection
    // would have no handler at the moment it happens.
    const failed = expect(draft.publish()).rejects.toThrow();
    await pass();
    last().fail(502);
    await pass();
    last().fail(502);
    await failed;
    await pass(5000);
    // The third request finds the comment published after all. Its body "<p>a</p>" counts as the
    // typed "a" despite the markup, so the box is emptied and `hearPublished` is called once.
    answerPost(stored({ comment_id: 49, status: "visible", content: { body: "<p>a</p>" } }));
    await pass();
    expect([draft.body, hearing.hearPublished.mock.calls.length]).toEqual(["", 1]);
    expect(sent).toHaveLength(3);
  });

  it("becomes another one when its draft was published in another window", async () => {
    const draft = begin();
    await pass(5000);
    last().answer({ comment_id: 9 });
    await pass();
    draft.comment.set({ atoms: [{}] as never });
    draft.write({ body: "ab" });
    await pass(5000);
    last().fail(506);
    await pass();
    // Comment 9 is public with the text "a", while the box already holds "ab". The further words
    // must not change the public comment, so they become a draft of their own, with id 10 and
    // without the atoms of the former one.
    answerPost(stored({ status: "visible", content: { body: "a" } }));
    await pass(5000);
    expect(last().line).toBe(`POST /posts/${post_id}/comments draft ab`);
    last().answer({ comment_id: 10 });
    await pass();
    expect([draft.id, hearing.tell.mock.calls.length, draft.comment.get("atoms")]).toEqual([10, 0, []]);
  });

  it("is not created for an empty box, and not again for a text that is refused", async () => {
    begin("<p><br></p>");
    await pass(30_000);
    expect(sent).toEqual([]);
    const draft = begin();
    await pass(5000);
    last().fail(400);
    // Half a minute brings no second try, because the same text would be refused again. Changed
    // words lift this, and "b" is sent after the usual wait.
    await pass(30_000);
    expect([sent.length, draft.isRefused, hearing.tell.mock.calls.length]).toEqual([1, true, 1]);
    draft.write({ body: "b" });
    await pass(5000);
    expect(sent.length).toBe(2);
  });

  it("is deleted once nothing is under way any more, with its last words", async () => {
    sessionStorage.clear();
    const draft = begin();
    await pass(5000);
    draft.write({ body: "ab" });
    const removed = draft.remove();
    await pass(10_000);
    // The deletion has to wait for the id that the creation will return. Sent earlier, it would
    // have nothing to name, and the draft would remain at the service.
    expect(sent.length).toBe(1);
    last().answer({ comment_id: 9 });
    await pass();
    expect(last().line).toBe(`DELETE /posts/${post_id}/comments/9`);
    last().answer();
    await removed;
    draft.end();
    await pass(10_000);
    // The words "ab" were never sent, and `end` must neither save them nor leave them in the
    // session storage, from where they could come back.
    expect([sent.length, { ...sessionStorage }]).toEqual([2, {}]);
  });
});

describe("a text that was typed before the post came", () => {
  // Each row has the typed text, the stored draft, the joined text and the id. Stored words come
  // first: "old" and "new" give "old new". "bold" contains the letters of "old" but not the word,
  // so both are kept.
  it.each([
    ["new", undefined, "new", undefined],
    ["new", "old", "old new", 19],
    ["", "old", "old", 29],
    ["bold", "old", "old bold", 39],
  ])("%o beside the draft %o", async (typed, body, expected, comment_id) => {
    const draft = new CommentDraft(record(), hearing);
    draft.write({ body: typed });
    await pass(30_000);
    expect(sent).toEqual([]);
    draft.join(body === undefined ? [] : [stored({ comment_id, content: { body } })]);
    expect([draft.body, draft.id]).toEqual([expected, comment_id]);
    await pass(5000);
    // With nothing typed, the box holds just what is stored, so there is nothing to save.
    expect(sent.length).toBe(typed ? 1 : 0);
  });

  it("is saved when its author goes on to another post", async () => {
    const draft = new CommentDraft(record(), hearing);
    draft.write({ body: "new" });
    draft.close();
    await pass();
    expect(lines()).toEqual([`POST /posts/${post_id}/comments draft new`]);
  });
});

describe("the edit of a published comment", () => {
  const edit = () => new CommentDraft(stored({ status: "visible", post_id, body: "old" }), hearing);

  it("shows to others only when it is published", async () => {
    const draft = edit();
    draft.write({ body: "new" });
    await pass(5000);
    expect(last().line).toBe(`PATCH /posts/${post_id}/comments/9 edit_draft new`);
    last().answer();
    await pass();
    const published = draft.publish();
    await pass();
    expect(last().line).toBe(`PATCH /posts/${post_id}/comments/9 visible new`);
    last().answer();
    await published;
  });

  const typed = (body: string) => ({ post_id, author: {}, body, parent_comment_id: 0, loop_mention: 0 as const });

  it("that an earlier page has left goes on with its words alone", async () => {
    const former = commentDesks.begin(typed("old and new"));
    // The former text already contains "old". Joining it with the comment, as is done for early
    // typing, would double that word.
    expect(new CommentDraft(stored({ status: "visible", post_id, body: "old" }), hearing, former).body).toBe(
      "old and new",
    );
  });

  it("that an earlier page has published stays the edit of this comment", async () => {
    const words = typed("new");
    // `savings` holds the very words of the desk, so they count as saved, and `isFoundPublished`
    // makes the new draft report the publication at once. Later words still go to comment 9 as an
    // edit, not to a new comment.
    const known = { id: 9, isPublic: true, isFoundPublished: true, savings: [readWords(words)] };
    const draft = new CommentDraft(
      stored({ status: "visible", post_id, body: "old" }),
      hearing,
      commentDesks.begin(words, known),
    );
    expect([draft.body, hearing.hearPublished.mock.calls.length]).toEqual(["new", 1]);
    draft.write({ body: "newer" });
    await pass(5000);
    expect(last().line).toBe(`PATCH /posts/${post_id}/comments/9 edit_draft newer`);
  });

  it("that an earlier page has left is there until the post was read with it", async () => {
    // The desk's words are "new" but the last saving was "old", so one saving is still due.
    const desk = commentDesks.begin(typed("new"), { id: 9, isPublic: true, savings: [readWords(typed("old"))] });
    vi.spyOn(commentDesks, "takeOver").mockResolvedValueOnce([desk]);
    const postView = { model: new Map([["post_id", post_id]]), refresh: vi.fn() };
    Object.assign(ZELTO, { postView });
    // Imported only here, when the prepared desk and `postView` are in place for the module to
    // find.
    const { back, editOf } = await import("./openDrafts");
    await back;
    // Each round fails the saving and leaves five seconds for the next try. The post must not be
    // read again before one succeeds, as its record would lack the new words.
    for (let failures = 0; failures < 8; failures++) {
      last().fail(500);
      await pass(5000);
    }
    expect(postView.refresh).not.toHaveBeenCalled();
    last().answer();
    await pass();
    expect(postView.refresh).toHaveBeenCalled();
    expect(editOf(stored({ status: "visible", post_id, content: { body: "old" } })).body).toBe("new");
  });

  it("is published once the service works again, and its author is not troubled before", async () => {
    const draft = edit();
    draft.write({ body: "new" });
    const published = draft.publish();
    await pass();
    last().fail(500);
    await pass();
    // This answer shows the comment still with "old", so the publication did not get through and
    // is tried again. `published` stays pending meanwhile, whereas a failure of this request too
    // would reject it, as for the new comment above.
    answerPost(stored({ status: "visible" }));
    await pass(5000);
    expect(lines().filter((line) => line.startsWith("PATCH"))).toHaveLength(2);
    last().answer();
    await published;
    expect(hearing.tell).not.toHaveBeenCalled();
  });
});
