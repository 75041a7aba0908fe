// @vitest-environment jsdom
import { ServiceError } from "app/_helpers/ServiceError";
import type { Comment } from "app/types/posts";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { CommentDraft } from "./CommentDraft";

interface Sent {
  line: string;
  answer(value?: object): void;
  fail(status: number): void;
}

let sent: Sent[] = [];
vi.mock("app/_helpers/request", () => ({
  requestOrThrow: (path: string, { method = "GET", body = "{}" } = {}) =>
    new Promise((answer, reject) => {
      const { status, body: text } = JSON.parse(body);
      const line = [method, path, status, text].filter((part) => part !== undefined).join(" ");
      sent.push({ line, answer, fail: (code) => reject(new ServiceError("no", code)) });
    }),
}));

const told = vi.fn();
const lines = () => sent.map(({ line }) => line);
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);
const last = () => sent.at(-1) as Sent;
const stored = (record: Partial<Comment>) =>
  ({
    comment_id: 9,
    user_id: 5,
    status: "draft",
    parent_comment_id: 0,
    content: { body: "old" },
    ...record,
  }) as Comment;
const answerPost = (...comments: Comment[]) => last().answer({ posts: [{ comments }] });

function begin(text = "a"): CommentDraft {
  const draft = new CommentDraft({ post_id: 7, user_id: 5, status: "draft" }, told);
  draft.join();
  draft.write({ body: text });
  return draft;
}

beforeEach(() => {
  vi.useFakeTimers();
  sent = [];
  told.mockClear();
  window.ZELTO = { posts: new Map() } as unknown as Zelto;
});

describe("a new comment", () => {
  it("that is published while its draft is being created stays one comment", async () => {
    const draft = begin();
    await pass(5000);
    draft.write({ body: "ab" });
    const published = draft.publish();
    await pass(20_000);
    expect(lines()).toEqual(["POST /posts/7/comments draft a"]);
    last().answer({ comment_id: 9 });
    await pass();
    // The comments are read first, because the draft may have been published in another window.
    expect(last().line).toBe("GET /posts/7");
    answerPost(stored({ content: { body: "a" } }));
    await pass();
    expect(lines().slice(2)).toEqual(["PATCH /posts/7/comments/9 visible ab"]);
    last().answer({});
    await published;
    await pass(30_000);
    expect([sent.length, draft.id]).toEqual([3, 9]);
  });

  it.each([
    ["is there", [stored({ content: { body: "<p>a</p>" } })], "PATCH /posts/7/comments/9 visible ab"],
    ["is not there", [stored({ status: "visible" })], "POST /posts/7/comments visible ab"],
  ])("whose creation had no answer is looked for: it %s", async (_, comments, next) => {
    const draft = begin();
    await pass(5000);
    last().fail(0);
    await pass();
    last().fail(0);
    await pass();
    expect(told).toHaveBeenCalledOnce();
    draft.write({ body: "ab" });
    draft.publish();
    await pass();
    expect(last().line).toBe("GET /posts/7");
    answerPost(...comments);
    await pass();
    expect(last().line).toBe(next);
  });

  it("that was published without an answer is not published again", async () => {
    const draft = begin();
    const published = draft.publish();
    await pass();
    last().fail(500);
    await pass();
    answerPost(stored({ status: "visible", content: { body: "a" } }));
    await published;
    expect(lines()).toEqual(["POST /posts/7/comments visible a", "GET /posts/7"]);
  });

  it.each([
    ["a", [], ""],
    ["ab", ["PATCH /posts/7/comments/9 edit_draft ab"], "ab"],
  ])("that was published after all, and is now %o, is no draft any more", async (text, updates, left) => {
    const draft = begin();
    const failed = expect(draft.publish()).rejects.toThrow();
    await pass();
    last().fail(502);
    await pass();
    last().fail(502);
    await failed;
    draft.write({ body: text });
    draft.save();
    await pass();
    answerPost(stored({ status: "visible", content: { body: "a" } }));
    await pass();
    expect(lines().slice(3)).toEqual(updates);
    expect(draft.body).toBe(left);
  });

  it("is not created for an empty box, and not again for a text that is refused", async () => {
    begin("<p><br></p>");
    await pass(30_000);
    expect(sent).toEqual([]);
    const draft = begin();
    await pass(5000);
    last().fail(400);
    await pass(30_000);
    expect([sent.length, draft.isRefused, told.mock.calls.length]).toEqual([1, true, 1]);
    draft.write({ body: "b" });
    await pass(5000);
    expect(sent.length).toBe(2);
  });

  it.each([
    ["deleted", [], "POST /posts/7/comments visible ab"],
    ["published", [stored({ status: "visible", content: { body: "a" } })], "POST /posts/7/comments visible ab"],
    [
      "published as it stands here",
      [stored({ status: "visible", content: { body: "<p>ab</p>" } })],
      "PATCH /posts/7/comments/9 visible ab",
    ],
    ["left alone", [stored({})], "PATCH /posts/7/comments/9 visible ab"],
  ])("whose draft was %s in another window", async (_, comments, next) => {
    const draft = begin();
    await pass(5000);
    last().answer({ comment_id: 9 });
    await pass();
    draft.write({ body: "ab" });
    draft.publish();
    await pass();
    answerPost(...comments);
    await pass();
    expect(last().line).toBe(next);
  });

  it("goes on as another one when a save finds its draft published", async () => {
    const draft = begin();
    await pass(5000);
    last().answer({ comment_id: 9 });
    await pass();
    draft.write({ body: "ab" });
    await pass(5000);
    last().fail(506);
    await pass();
    answerPost(stored({ status: "visible", content: { body: "a" } }));
    await pass();
    expect(last().line).toBe("POST /posts/7/comments draft ab");
    last().answer({ comment_id: 10 });
    await pass();
    expect([draft.id, told.mock.calls.length]).toEqual([10, 0]);
  });

  it("is deleted once nothing is under way any more", async () => {
    const draft = begin();
    await pass(5000);
    const removed = draft.remove();
    await pass(10_000);
    expect(sent.length).toBe(1);
    last().answer({ comment_id: 9 });
    await pass();
    expect(last().line).toBe("DELETE /posts/7/comments/9");
    last().answer();
    await removed;
  });
});

describe("a text that was typed before the post came", () => {
  it.each([
    ["new", undefined, "new", undefined],
    ["new", "old", "old new", 9],
    ["", "old", "old", 9],
    // "bold" contains "old", but does not continue it.
    ["bold", "old", "old bold", 9],
  ])("%o beside the draft %o", async (typed, body, expected, id) => {
    const draft = new CommentDraft({ post_id: 7, user_id: 5, status: "draft" }, told);
    draft.write({ body: typed });
    await pass(30_000);
    expect(sent).toEqual([]);
    draft.join(body === undefined ? [] : [stored({ content: { body } })]);
    expect([draft.body, draft.id]).toEqual([expected, id]);
    await pass(5000);
    expect(sent.length).toBe(typed ? 1 : 0);
  });

  it("is saved when its author goes on to another post", async () => {
    const draft = new CommentDraft({ post_id: 7, user_id: 5, status: "draft" }, told);
    draft.write({ body: "new" });
    draft.save();
    await pass();
    expect(lines()).toEqual(["POST /posts/7/comments draft new"]);
  });

  it("goes on in the draft that was being created when the post was read", async () => {
    const draft = begin();
    await pass(5000);
    draft.write({ body: "ab" });
    draft.join([stored({ content: { body: "<p>a</p>" } })]);
    last().answer({ comment_id: 9 });
    await pass(5000);
    expect([last().line, draft.body]).toEqual(["PATCH /posts/7/comments/9 draft ab", "ab"]);
  });
});

describe("what was typed last, after the page has started anew", () => {
  const record = { post_id: 7, user_id: 5, status: "draft" } as const;
  const lost = (status: "draft" | "visible") => ({
    known: [1],
    body: { parent_comment_id: 0, status, body: "a", loop_mention: 0 as const },
  });

  it.each([
    ["goes on in its draft", { id: 9, sent: ["a"] }, [stored({ content: { body: "<p>a</p>" } })], "ab", 9],
    [
      "comes behind what was written elsewhere",
      { id: 9, sent: ["a"] },
      [stored({ content: { body: "ax" } })],
      "ax ab",
      9,
    ],
    [
      "goes on in a draft whose answer never came",
      { lost: lost("draft") },
      [stored({ content: { body: "a" } })],
      "ab",
      9,
    ],
    [
      "becomes a comment of its own beside a published one",
      { id: 9, sent: ["a"] },
      [stored({ status: "visible" })],
      "ab",
      undefined,
    ],
    [
      "is gone when just that was published",
      { id: 9, sent: ["a"] },
      [stored({ status: "visible", content: { body: "ab" } })],
      "",
      undefined,
    ],
    ["is a new one when nothing was sent", {}, [], "ab", undefined],
  ])("%s", async (_, known, comments, body, id) => {
    const keep = vi.fn();
    const kept = { body: "ab", parent_comment_id: 0, loop_mention: 0 as const, sent: [], ...known };
    const draft = new CommentDraft(record, told, { kept, keep });
    // The draft may have been changed elsewhere, so nothing is sent before the post has arrived.
    if (Object.keys(known).length > 0) await draft.save();
    expect(sent).toEqual([]);
    draft.join(comments as Comment[]);
    expect([draft.body, draft.id]).toEqual([body, id]);
    await pass(5000);
    expect(sent.length).toBe(body ? 1 : 0);
    if (body) last().answer({ comment_id: 9 });
    await pass();
    expect(keep.mock.lastCall?.[0]).toBeUndefined();
  });
});

describe("the edit of a published comment", () => {
  const edit = () => new CommentDraft(stored({ status: "visible", post_id: 7, body: "old" }), told);

  it("shows to others only when it is published", async () => {
    const draft = edit();
    draft.write({ body: "new" });
    await pass(5000);
    expect(last().line).toBe("PATCH /posts/7/comments/9 edit_draft new");
    last().answer();
    const published = draft.publish();
    await pass();
    expect(last().line).toBe("PATCH /posts/7/comments/9 visible new");
    last().answer();
    await published;
  });

  it.each([
    [500, 2],
    [0, 2],
    [429, 2],
    [400, 1],
    [506, 1],
  ])("answered with %i is sent %i times", async (status, times) => {
    const draft = edit();
    draft.write({ body: "new" });
    const published = draft.publish();
    published.catch(() => {});
    await pass();
    last().fail(status);
    await pass(3000);
    expect(sent.length).toBe(times);
    expect(draft.body).toBe("new");
  });
});
