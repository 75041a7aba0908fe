/*
 * A post whose record is full of gaps is put before the app, and what is still drawn gets counted.
 * The real record is fetched first, then its comments are overlaid one by one with the entries of
 * missing, and the result is served in its place. The second test breaks the template instead of
 * the data and expects a message where the post would be.
 */
import type { Comment, Post } from "../app/types/posts.ts";
import { expect, navigate, openApp, test } from "./harness.ts";

/** Each comment lacks another value; the last ones are deleted, or answer a comment that is missing. */
const missing: object[] = [
  ...[
    "comment_id",
    "parent_comment_id",
    "user_id",
    "display_user_name",
    "first_name",
    "alias",
    "user_avatar_src",
    "content",
    "draft",
    "atoms",
    "atom_drafts",
    "likes",
    "prohibit_comments",
    "unix_created_timestamp",
    "unix_edited_timestamp",
  ].map((name) => ({ [name]: null })),
  { content: {} },
  { content: { body: null } },
  { atoms: [{ atom_id: 1, module_type: "files", content: null }] },
  { atoms: [{ atom_id: 2, module_type: "images", content: {} }] },
  { status: null },
  { status: "deleted", content: null, display_user_name: null, likes: null, atoms: null },
  { parent_comment_id: 999 },
];

test("what odd records lack takes nothing else away", async ({ page, service, signIn }) => {
  await signIn("peter");
  // Has to happen before the rule below is set, as the rule answers this same path with the
  // altered record.
  const { answer } = (await service.as("peter", "GET", "/posts/349")) as { answer: { posts: Post[] } };
  const [post] = answer.posts;
  // Entries are matched by position: the first comment loses its comment_id, the sixteenth gets an
  // empty content. Past the end of missing the spread adds nothing, so those comments stay whole.
  const comments = post?.comments?.map((comment, i): Comment => ({ ...comment, ...missing[i] })) ?? [];
  // Guards the premise: each gap is used, and at least one whole comment is left beside them.
  expect(comments.length).toBeGreaterThan(missing.length);
  const content = { ...post?.content, tags: null, mentions: null };
  const atoms = [{ atom_id: 3, module_type: "videos", content: null }];
  // In JSON a property that is undefined disappears, so loop_icon is absent while its neighbours
  // are null.
  const odd = { ...post, comments, content, atoms, loop_icon: undefined, notifications: null, user_avatar_src: null };
  await service.rule({ method: "GET", path: "/posts/349", json: { ...answer, posts: [odd] }, times: 0 });
  // An answer to a comment that the record lacks is left out.
  const shown = comments.length - 1;
  await openApp(page, "/posts/349");
  await expect(page.locator("#postTitle")).toHaveText("Where shall we have the summer meeting?");
  await expect(page.locator(".commentMain")).toHaveCount(shown);
  await expect(page.locator(".commentDeleted")).toHaveCount(2);
  await expect(page.locator("#replyInlineBox")).toBeVisible();

  // A post without content still shows its title and its comments.
  const bare = { ...answer, posts: [{ ...odd, post_id: 373, content: null }] };
  await service.rule({ method: "GET", path: "/posts/373", json: bare });
  // Another number than before makes the app fetch and draw a post anew; the record's post_id was
  // changed to fit.
  await navigate(page, "/posts/373");
  await expect(page.locator("#postTitle")).toHaveText("Where shall we have the summer meeting?");
  await expect(page.locator(".commentMain")).toHaveCount(shown);
  await expect(page.locator("#postFormBox")).toHaveText("");
});

test("a page that cannot be drawn says so", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  // The template uses a variable that does not exist, so running it throws. It is added to the
  // open page, and the move that follows must not reload that page, or the template would be lost.
  await page.evaluate(() => {
    const own = '<script type="text/template" id="defaultUpperPostTemplate"><% nothing.at.all %></script>';
    document.head.insertAdjacentHTML("beforeend", own);
  });
  await navigate(page, "/posts/345");
  await expect(page.locator("#postView .loadFailed")).toBeVisible();
  // Nothing half drawn may stay beside the message.
  await expect(page.locator("#postContainer")).toHaveCount(0);
});
