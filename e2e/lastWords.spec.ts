/*
 * Checks that what a member types in a post, a comment or a chat message survives failed saves,
 * reloads, closed windows and ended sessions, and is not published twice on the way. A test sets a
 * `service` rule that holds, delays or fails a request, types, and then ends the page or lets the
 * answer go. Afterwards it reads the box of a new page, or asks the service what is stored; asking
 * as another member shows what is published. Windows of one context share localStorage, while
 * sessionStorage belongs to a single window. The rule has to stand before the typing that causes
 * its request.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, membersBrowser, navigate, openApp, started, test } from "./harness.ts";
import type { TestService } from "./service.ts";
import { chooseFile } from "./transfer.ts";

test.use(membersBrowser);

const box = (page: Page) => page.locator("#replyInlineBox [contenteditable=true]");
const comment = (page: Page, words: string) => page.locator(".commentMain", { hasText: words });
const body = (page: Page) => page.locator("#editFieldsBox .jodit-wysiwyg").first();

async function openPost(page: Page, address = "/posts/345"): Promise<void> {
  await openApp(page, address);
  // The first editor has to wait for its code.
  await expect(box(page)).toBeVisible({ timeout: 15_000 });
}

async function startPost(page: Page): Promise<void> {
  await page.locator("#headerNewPost").click();
  await expect(body(page)).toBeVisible({ timeout: 15_000 });
}

/** Another window of the same member. */
async function secondWindow(page: Page): Promise<Page> {
  // A page of the same context shares the localStorage of the first, and with it the session and
  // the texts kept there. Its sessionStorage starts empty.
  return page.context().newPage();
}

/** Closes a window as a member does: the page still runs its last steps. */
async function closeWindow(window: Page): Promise<void> {
  // With `runBeforeUnload` the call returns without waiting for the end, so the event is awaited,
  // and listened for before the call. A page that asks whether to leave would not close, and this
  // would time out.
  await Promise.all([window.waitForEvent("close"), window.close({ runBeforeUnload: true })]);
}

/** Texts of the member's own drafts. */
async function drafts(service: TestService, alias = "peter"): Promise<string[]> {
  const { answer } = (await service.as(alias, "GET", "/posts?&status=draft")) as never as {
    answer: { posts: { title: string; content: { form: { body?: { value: string } } } }[] };
  };
  // Title and body are joined without a blank, and tags are cut out: the title "Plan" with the
  // body "<p>One two</p>" gives "PlanOne two". A draft without a body gives its title alone.
  return answer.posts.map(({ title, content }) => `${title}${content.form.body?.value ?? ""}`.replace(/<[^>]+>/g, ""));
}

test.beforeEach(({ signIn }) => signIn("peter"));

test("two drafts without a title stay two", async ({ page, service, expectedErrors }) => {
  expectedErrors.push(/status of 502/);
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  // `contains` limits the failure to the first text, so the second post can be saved while the
  // first still waits. Neither has a title to tell them apart, and mixing them up would lose one.
  await service.rule({ method: "POST", path: "/posts", contains: "The first text", status: 502, times: 2 });
  await body(page).fill("The first text");
  await expect(toast(page)).toContainText("could not be saved");
  await page.locator("#postEditClose").click();
  await startPost(page);
  await body(page).fill("The second text");
  await expect.poll(() => drafts(service), { timeout: 15_000 }).toEqual(expect.arrayContaining(["The first text"]));
  await expect.poll(() => drafts(service)).toEqual(expect.arrayContaining(["The second text"]));
});

test("a closed post that could not be saved outlives the next one, and a reload", async ({
  page,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 502/);
  await openApp(page, "/loops/2/posts");
  await service.rule({ method: "POST", path: "/posts", status: 502 });
  for (const text of ["The first", "The second"]) {
    await startPost(page);
    await page.locator("#postEditTitle").fill(text);
    await page.locator("#postEditClose").click();
    await expect(toast(page)).toContainText("could not be saved");
  }
  // The reload empties the page's memory, so both texts have to come from what the browser has
  // kept.
  await page.reload();
  // A server that has failed may still carry the request out for some seconds, so nothing is repeated before.
  const both = expect.arrayContaining(["The first", "The second"]);
  await expect.poll(() => drafts(service), { timeout: 15_000 }).toEqual(both);
});

test("a file stays with the comment that it was attached to", async ({ page, service }) => {
  await openPost(page);
  await box(page).pressSequentially("see the file");
  await service.rule({ method: "POST", path: "/files.json", hold: "upload" });
  await page.locator("#commentAttachShow").click();
  const salaries = { name: "salaries.txt", mimeType: "text/plain", buffer: Buffer.from("1") };
  await chooseFile(page.locator("#commentAttachFile"), salaries);
  await expect(page.locator("#commentAtoms")).toContainText("salaries.txt");
  await navigate(page, "/posts/123");
  // "Quarterly report" is the title of post 345, so this waits until the other post has taken its
  // place. The upload may not be released before, or the file would arrive while its own comment
  // is still shown.
  await expect(page.locator("#postView #postTitle")).not.toHaveText("Quarterly report");
  await expect(box(page)).toBeVisible();
  await service.release("upload");
  // A check that something is missing passes at once, so a file that lands in the wrong comment is
  // given time to show up.
  await page.waitForTimeout(1500);
  await expect(page.locator("#commentAtoms")).not.toContainText("salaries.txt");
  await navigate(page, "/posts/345");
  await expect(page.locator("#commentAtoms")).toContainText("salaries.txt");
  await expect(box(page)).toHaveText("see the file");
});

test("what was published in one window is not overwritten in another", async ({ page, service }) => {
  test.slow();
  await service.as("peter", "POST", "/posts/345/comments", { status: "draft", body: "<p>One text</p>" });
  const other = await secondWindow(page);
  for (const window of [page, other]) {
    await openPost(window);
    await expect(box(window)).toHaveText("One text");
  }
  await page.locator("#commentSave").click();
  await expect(comment(page, "One text")).toHaveCount(1);
  await box(other).press("End");
  // After the blank alone the text would count as the published one, and the box would be free for the next comment.
  await other.keyboard.insertText(" and more");
  await other.locator("#commentSave").click();
  await expect(comment(other, "One text and more")).toHaveCount(1);
  // `hasText` looks for a part of the text, so "One text" matches both comments. Two of them mean
  // that the published one still stands beside the new one.
  await expect(comment(other, "One text")).toHaveCount(2);
});

test("a post that was published in one window is replaced from another only when its author says so", async ({
  page,
  service,
}) => {
  test.slow();
  const draft = { loop_id: 2, folder_id: 0, form_id: 1, status: "draft", title: "Plan", body: "<p>One text</p>" };
  const { answer } = (await service.as("peter", "POST", "/posts", draft)) as never as { answer: { post_id: number } };
  const address = `/posts/${answer.post_id}`;
  // Asked as another member, who gets the published text, while the author's own answer also holds
  // an edit that is not published yet.
  const published = async () => JSON.stringify(await service.as("ann", "GET", address));
  const openEditor = async (window: Page) => {
    await window.locator("#postEditButton").click();
    await expect(body(window)).toBeVisible({ timeout: 15_000 });
  };
  const edit = async (window: Page, words: string) => {
    await openEditor(window);
    await body(window).fill(words);
  };
  const publish = (window: Page) => window.locator("#postSave").click();
  const other = await secondWindow(page);
  for (const window of [page, other]) await openApp(window, address);
  // This window opens its editor before the other one publishes, so it goes on from a text that is
  // out of date by the time it publishes itself.
  await openEditor(other);
  await edit(page, "The first text");
  await publish(page);
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await body(other).fill("Another text");

  const question = other.locator("#confirmMsg");
  await publish(other);
  await expect(question).toContainText("published meanwhile");
  // Escape declines: the editor stays open with its text, which is saved for the author, while
  // others still read the first one.
  await other.keyboard.press("Escape");
  await expect(question).toBeHidden();
  await expect(body(other)).toHaveText("Another text");
  await expect.poll(async () => JSON.stringify(await service.as("peter", "GET", address))).toContain("Another text");
  expect(await published()).toContain("The first text");
  await publish(other);
  await question.getByRole("button", { name: "Publish" }).press("Enter");
  await expect(other.locator("#postEditTrayBox")).toBeHidden();
  expect(await published()).toContain("Another text");

  // Nobody else has touched it since.
  await edit(other, "The last text");
  await publish(other);
  // The tray closes without anybody answering a question, as this window published last and knows
  // the newest state.
  await expect(other.locator("#postEditTrayBox")).toBeHidden();
  expect(await published()).toContain("The last text");
});

test("a draft that is written in two windows loses the words of neither", async ({ page, service }) => {
  test.slow();
  const draft = { loop_id: 2, folder_id: 0, form_id: 1, status: "draft", title: "Plan", body: "<p>One</p>" };
  const { answer } = (await service.as("peter", "POST", "/posts", draft)) as never as { answer: { post_id: number } };
  const other = await secondWindow(page);
  for (const window of [page, other]) await openApp(window, `/posts/${answer.post_id}`);
  const write = async (window: Page, words: string) => {
    await body(window).press("End");
    await window.keyboard.type(words);
  };
  await page.locator("#postEditButton").click();
  await write(page, " two");
  await expect.poll(() => drafts(service), { timeout: 15_000 }).toContain("PlanOne two");
  // Its page was drawn before.
  await other.locator("#postEditButton").click();
  await expect(body(other)).toHaveText("One two", { timeout: 15_000 });
  await write(page, " three");
  await expect.poll(() => drafts(service), { timeout: 20_000 }).toContain("PlanOne two three");
  // Both windows stood at "One two" when the first went on to "One two three". This one does not
  // know of that, so its "One two four" has to become a draft beside the other and not replace it.
  await write(other, " four");
  await expect.poll(() => drafts(service), { timeout: 20_000 }).toContain("PlanOne two four");
  expect(await drafts(service)).toContain("PlanOne two three");
});

test("who writes on after an answer was lost is not asked whether to replace their own text", async ({
  page,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 502/);
  const posts = async (alias: string) => JSON.stringify(await service.as(alias, "GET", "/loops/2/posts"));
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  await page.locator("#postEditTitle").fill("Plan");
  await body(page).fill("The first text");
  // `stored` lets the service carry out the request and still answer 502: the post is published,
  // and the page is told that it failed.
  await service.rule({ method: "POST", path: "/posts", status: 502, stored: true });
  // A look at the member's drafts fails too, so the page gets no help from that list in finding
  // out what became of the post.
  await service.rule({ method: "GET", path: "/posts", query: "status=draft", status: 502 });
  await page.locator("#postSave").click();
  await expect(toast(page)).toContainText("could not be saved");
  await body(page).fill("The second text");
  // A tray that is put aside saves its text.
  await page.locator("#postEditTab").click();
  await expect.poll(() => posts("peter"), { timeout: 15_000 }).toContain("The second text");
  // The newer text is saved for its author but not published, so others still see what the lost
  // request brought.
  expect(await posts("ann")).toContain("The first text");
  await page.locator("#postEditTab").click();
  await page.locator("#postSave").click();
  // A question whether to replace the text would keep the tray open. The two checks below show
  // that the post was replaced and not published a second time.
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  expect(await posts("ann")).toContain("The second text");
  expect(await posts("ann")).not.toContain("The first text");
});

test("a comment outlives a reload, and the end of the session", async ({ page, service, expectedErrors }) => {
  test.slow();
  expectedErrors.push(/status of 401/);
  await openPost(page);
  await box(page).pressSequentially("In the middle of a wo");
  await page.reload();
  await expect(box(page)).toHaveText("In the middle of a wo", { timeout: 15_000 });
  await box(page).press("End");
  await page.keyboard.type("rd");
  // The session ends between two pieces of typing, so the last word is written when the service no
  // longer accepts it and has to be kept in the browser.
  await service.endSessions("peter");
  await page.keyboard.type(" again");
  await expect(page.getByPlaceholder("Password", { exact: true })).toBeVisible({ timeout: 15_000 });
  // Signs in by writing the session's keys to localStorage, without the form. The same browser now
  // belongs to another member, who must not find the words of the first in the box.
  await page.evaluate((keys) => Object.assign(localStorage, keys), await service.session("ann"));
  await openPost(page);
  await expect(box(page)).toHaveText("");
  await page.evaluate(
    (keys) => {
      // sessionStorage outlives the loading of a page in the same window, so the entry of the
      // former member is taken out before the keys of the next go in.
      sessionStorage.removeItem("_HEADERS");
      Object.assign(localStorage, keys);
    },
    await service.session("peter"),
  );
  await openPost(page);
  await expect(box(page)).toHaveText("In the middle of a word again");
  await page.locator("#commentSave").click();
  await expect(comment(page, "In the middle of a word again")).toHaveCount(1);
  // The shorter text matches every stage of the comment, so a count of one also rules out that a
  // half-written version was published beside the whole one.
  await expect(comment(page, "In the middle")).toHaveCount(1);
});

test("a window that is closed on a slow line leaves its last words behind", async ({ page, service }) => {
  const window = await secondWindow(page);
  await openPost(window, "/posts/346");
  await expect(box(window)).toHaveText("I will call the");
  const draft = "/posts/346/comments/9";
  await service.rule({ method: "PATCH", path: draft, delay: 1500, times: 0 });
  await box(window).press("End");
  await window.keyboard.type(" harbour");
  // The first save has to be on its way before the rest is typed. With its answer 1.5 seconds
  // late, the window closes while that save is pending and the last words are in no request yet.
  await expect.poll(async () => (await service.log(draft)).length, { timeout: 8000 }).toBe(1);
  await window.keyboard.type(" and the ferry");
  await closeWindow(window);
  const stored = async () => JSON.stringify(await service.as("peter", "GET", "/posts/346"));
  await expect.poll(stored).toContain("I will call the harbour and the ferry");
});

test("what was typed while a draft was being created waits for the next window", async ({ page, service }) => {
  test.slow();
  // Each entry opens its page, types the first word and returns a function that types the rest. So
  // the test can wait between the two until the creation of the draft is on its way.
  const typing = {
    comment: async (window: Page) => {
      await openPost(window);
      await box(window).pressSequentially("One");
      return () => window.keyboard.type(" and more");
    },
    post: async (window: Page) => {
      await openApp(window, "/loops/2/posts");
      await startPost(window);
      await body(window).fill("One");
      return () => body(window).pressSequentially(" and more");
    },
  };
  const found = { comment: box(page), post: body(page) };
  for (const kind of ["comment", "post"] as const) {
    const window = await secondWindow(page);
    const path = kind === "post" ? "/posts" : "/posts/345/comments";
    await service.rule({ method: "POST", path, hold: kind });
    const goOn = await typing[kind](window);
    // The log of a path can hold other requests as well, so method and exact address pick out the
    // one that creates the draft.
    const isCreation = ({ method, address }: { method: string; address: string }) =>
      method === "POST" && address === path;
    const created = async () => (await service.log(path)).filter(isCreation).length;
    await expect.poll(created, { timeout: 12_000 }).toBe(1);
    await goOn();
    // Gives the page a moment to keep the last words before it ends.
    await window.waitForTimeout(400);
    await closeWindow(window);
    // The creation is answered after its window has gone, so nobody there learns the number of the
    // draft. The next window has to find it and add the missing words.
    await service.release(kind);
    await openApp(page, "/posts/345");
    // One address serves for both kinds: the comment belongs to this post, and the unfinished post
    // comes back in the editor wherever the app opens.
    await expect(found[kind]).toHaveText("One and more", { timeout: 15_000 });
  }
  const own = async () => (await drafts(service)).filter((text) => text.startsWith("One"));
  // The exact list matters: a draft "One" left beside the full text would mean that the next
  // window created the post anew.
  await expect.poll(own).toEqual(["One and more"]);
});

test("a post that is being published when the page starts anew stands once", async ({ page, service }) => {
  test.slow();
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  await service.rule({ method: "POST", path: "/posts", hold: "creation" });
  await page.locator("#postEditTitle").fill("Once");
  await body(page).fill("and no more");
  await page.locator("#postSave").click();
  // The request has to have reached the service before the reload, or there would be nothing under
  // way that could turn up twice.
  await expect.poll(async () => (await service.log("/posts")).some(({ method }) => method === "POST")).toBe(true);
  await page.reload();
  await expect(page.locator("#postListScroll .postListItem").first()).toBeVisible();
  // The new page has looked for the post, in vain.
  await expect.poll(async () => (await service.log("/search")).length).toBe(1);
  await service.release("creation");
  // Names of the texts that the browser still keeps. An empty list means that the new page has
  // settled what became of the post and will not send it again.
  const waiting = () => page.evaluate(() => Object.keys(localStorage).filter((name) => name.startsWith("text_")));
  await expect.poll(waiting, { timeout: 20_000 }).toEqual([]);
  await expect(page.locator("#postListScroll")).toContainText("Once");
  expect(await drafts(service)).not.toContain("Onceand no more");
  expect(JSON.stringify(await service.as("ann", "GET", "/loops/2/posts"))).toContain("and no more");
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
});

test("a comment that is being published when the page starts anew leaves an empty box", async ({ page, service }) => {
  test.slow();
  await openPost(page);
  await service.rule({ method: "POST", path: "/posts/345/comments", hold: "creation" });
  await box(page).pressSequentially("Once and no more");
  await page.locator("#commentSave").click();
  await expect.poll(async () => (await service.log("/posts/345/comments")).length).toBe(1);
  await page.reload();
  // The publication is still held, so the new page shows the text as unfinished. Once the service
  // goes on, the comment has to appear once and the box to empty itself, without a further press.
  await expect(box(page)).toHaveText("Once and no more", { timeout: 15_000 });
  await service.release("creation");
  await expect(comment(page, "Once and no more")).toHaveCount(1, { timeout: 15_000 });
  await expect(box(page)).toHaveText("");
  await expect(page.locator("#replyDraftMsg")).toBeHidden();
});

test("a window with a file that is not uploaded yet asks before it closes", async ({ page, service }) => {
  await openPost(page);
  // While the creation of the comment's draft is held, the file does not get to the service
  // either, as the check after the release shows.
  await service.rule({ method: "POST", path: "/posts/345/comments", hold: "draft" });
  await page.locator("#commentAttachShow").click();
  const file = { name: "salaries.txt", mimeType: "text/plain", buffer: Buffer.from("1") };
  await chooseFile(page.locator("#commentAttachFile"), file);
  // Tries to close the window and tells whether it asked first. The listener is set up before the
  // close, and a wait of 3 seconds without a question becomes undefined, hence false. Dismissing
  // the question keeps the page open for the rest of the test.
  const isAsked = async () => {
    const asking = page.waitForEvent("dialog", { timeout: 3000 }).catch(() => undefined);
    await page.close({ runBeforeUnload: true });
    const question = await asking;
    await question?.dismiss();
    return question?.type() === "beforeunload";
  };
  expect(await isAsked()).toBe(true);
  await service.release("draft");
  await expect.poll(async () => JSON.stringify(await service.as("peter", "GET", "/posts/345"))).toContain("salaries");
  // The file is stored now, so the window closes without asking. A question would hold back the
  // close event and fail the test.
  const closing = page.waitForEvent("close");
  await page.close({ runBeforeUnload: true });
  await closing;
});

test("a word stays whole when its post arrives while it is typed", async ({ page, service }) => {
  await openPost(page);
  await navigate(page, "/posts/123");
  await expect(page.locator("#postView #postTitle")).not.toHaveText("Quarterly report");
  // The post was shown before, so the page can draw it at once from what it knows, while the fresh
  // copy is held to arrive in the middle of the typing.
  await service.rule({ method: "GET", path: "/posts/345", hold: "post" });
  await navigate(page, "/posts/345");
  await expect(page.locator("#postView #postTitle")).toHaveText("Quarterly report");
  await box(page).pressSequentially("A word");
  // One press for each of the four letters puts the caret before "word": "A |word".
  for (const _ of "word") await box(page).press("ArrowLeft");
  // Ten characters at 30 ms each take about 300 ms, and the post is released in that time. If the
  // redrawn box lost the caret, the letters would be torn apart or end up elsewhere.
  await Promise.all([page.keyboard.type("very long ", { delay: 30 }), service.release("post")]);
  await expect(page.locator("#loaderContainer")).toBeHidden();
  await page.keyboard.type("but whole ");
  await expect(box(page).locator("p")).toHaveText(["A very long but whole word"]);

  // In a box that was emptied the editor writes the last blank in another way.
  await box(page).press("ControlOrMeta+a");
  await page.keyboard.press("Delete");
  await page.keyboard.type("Two ");
  await box(page).evaluate((text) => {
    ZELTO.postView?.refresh();
    // Resolves when the old box has left the document, looking every 20 ms. Typing on before that
    // would test the box that is about to go and not the one that replaces it.
    return new Promise<void>((done) => {
      const wait = () => (text.isConnected ? setTimeout(wait, 20) : done());
      wait();
    });
  });
  await expect(box(page)).toBeFocused();
  await page.keyboard.type("words");
  await expect(box(page).locator("p")).toHaveText(["Two words"]);
});

test("who signs out in one window finds the words of the other", async ({ page, service, expectedErrors }) => {
  test.slow();
  expectedErrors.push(/status of 401/);
  await openPost(page);
  await box(page).pressSequentially("Half a wo");
  // The draft exists before the second window comes in, so what is typed next is the part at risk.
  await expect.poll(async () => (await service.log("/posts/345/comments")).length, { timeout: 8000 }).toBe(1);
  const other = await secondWindow(page);
  await openApp(other, "/");
  await box(page).press("End");
  await page.keyboard.type("rd");
  // Starts the sign-out through the router and not by a click, directly after the last letters, so
  // that they have little time to be saved.
  await other.evaluate(() => ZELTO.appRouter.trigger("route:logout"));
  // Nobody does anything in the first window, and what its member saw is gone.
  for (const window of [other, page]) await expect(window.getByRole("button", { name: "Log In" })).toBeVisible();
  await page.evaluate((keys) => Object.assign(localStorage, keys), await service.session("peter"));
  await openPost(page);
  await expect(box(page)).toHaveText("Half a word");
});

test("a post outlives a reload, and the end of the session", async ({ page, service, expectedErrors }) => {
  test.slow();
  expectedErrors.push(/status of 401/);
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  const folder = page.locator("#postEditToFolder");
  await expect(folder).toHaveValue("");
  await page.locator("#postEditTitle").fill("Half a ti");
  await page.reload();
  const title = page.locator("#postEditTitle");
  await expect(title).toHaveValue("Half a ti", { timeout: 15_000 });
  await expect(folder).toHaveValue("");
  await title.fill("Half a title");
  await body(page).fill("and a te");
  await service.endSessions("peter");
  await body(page).press("End");
  await page.keyboard.type("xt");
  await expect(page.getByPlaceholder("Password", { exact: true })).toBeVisible({ timeout: 15_000 });
  // Changes the member of this window and opens the room again. Old keys are overwritten by those
  // of the same name, and the entry in sessionStorage is removed by hand.
  const signInAs = async (alias: string) => {
    await page.evaluate(
      (keys) => {
        sessionStorage.removeItem("_HEADERS");
        Object.assign(localStorage, keys);
      },
      await service.session(alias),
    );
    await openApp(page, "/loops/1/posts");
  };
  await signInAs("ann");
  // The tray is hidden at first in any case, so it gets a second in which the other member's post
  // could wrongly come up.
  await page.waitForTimeout(1000);
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await signInAs("peter");
  await expect(title).toHaveValue("Half a title", { timeout: 15_000 });
  await expect(body(page)).toHaveText("and a text");
  // Title and body were typed on both sides of the reload and the end of the session, and still
  // belong to a single draft.
  expect((await drafts(service)).filter((text) => text.startsWith("Half"))).toEqual(["Half a titleand a text"]);
});

test("what is typed is saved, also when it stood there once before", async ({ page, service }) => {
  await openApp(page, "/posts/123");
  const title = page.locator("#postEditTitle");
  const write = async (text: string) => {
    await page.locator("#postEditButton").click();
    await title.fill(text);
    await page.locator("#postEditClose").click();
  };
  const stored = async () => JSON.stringify(await service.as("peter", "GET", "/posts/123"));
  await write("Title B");
  await expect.poll(stored).toContain("Title B");
  // Changes the title behind the page's back, so that "Title B" is typed a second time over "Title
  // C". A page that compared it with its own last save would take it for saved and send nothing.
  await service.as("peter", "PATCH", "/posts/123", { status: "edit_draft", title: "Title C" });
  await navigate(page, "/");
  await navigate(page, "/posts/123");
  await expect(page.locator("#postView #postTitle")).toHaveText("Title C");
  await write("Title B");
  await expect.poll(stored).toContain("Title B");
});

test("a text that is closed before its first save travels once", async ({ page, service }) => {
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  await page.locator("#postEditTitle").fill("Travelling");
  await page.locator("#postEditClose").click();
  const created = async () =>
    (await service.log("/posts")).filter(({ method, address }) => method === "POST" && address === "/posts");
  await expect.poll(created).toHaveLength(1);
  // The body was not touched, so the one request carries the title and an empty `content`. A save
  // on closing and another by the timer of the editor would have made two.
  expect(JSON.parse((await created())[0]?.body ?? "")).toMatchObject({ title: "Travelling", content: [] });
});

test("a post that is begun beside a chat goes to a room", async ({ page, service }) => {
  await openApp(page, "/rooms/21/chat");
  await startPost(page);
  await page.locator("#postEditTitle").fill("From the chat");
  await page.locator("#postEditClose").click();
  await expect.poll(() => drafts(service)).toContain("From the chat");
});

test.describe("a message", () => {
  const messages = (page: Page) => page.locator(".chat-message");
  const composer = (page: Page) => page.locator(".jodit-wysiwyg[aria-label=Message]");
  const operation = "SendChatMessage";

  // The tests type with `page.keyboard`, so the room counts as open when its messages are there
  // and the composer has the focus.
  async function openRoom(page: Page): Promise<void> {
    await openApp(page, "/rooms/21/chat");
    await expect(messages(page).last()).toBeVisible({ timeout: 20_000 });
    await expect(composer(page)).toBeFocused({ timeout: 20_000 });
  }

  test("whose answer was spoilt is in the list once", async ({ page, service, expectedErrors }) => {
    expectedErrors.push(/status of 502/);
    await openRoom(page);
    // Both messages are stored, but their answers are useless in two ways: an error page instead
    // of data, and JSON that breaks off in the middle.
    for (const [text, spoilt] of [
      ["Bread", { status: 502, text: "<h1>Bad gateway</h1>" }],
      ["Cheese", { text: '{"data":{"sendCh' }],
    ] as const) {
      await service.rule({ path: "*", operation, stored: true, ...spoilt });
      await page.keyboard.type(text);
      await page.keyboard.press("Enter");
      // A message that is wrongly sent again needs some time to appear, and the count below would
      // pass too early without this pause.
      await page.waitForTimeout(1500);
      await expect(composer(page)).toHaveText("");
      await expect(messages(page).filter({ hasText: text })).toHaveCount(1);
    }
  });

  test("that arrived while its page ended does not come back to be sent again", async ({ page, service }) => {
    await openRoom(page);
    // The page hears neither the answer nor the news of its own message.
    await service.echo("after");
    await service.rule({ path: "*", operation, stored: true, hold: "answer" });
    await page.keyboard.type("Olives");
    await page.keyboard.press("Enter");
    const read = async () => JSON.stringify(await service.as("ann", "GET", "/posts/21/chat?limit=5"));
    // Another member can read the message, so it has arrived although its sender has no answer.
    // Only then does the reload test what the new page makes of a text that it may still have
    // kept.
    await expect.poll(read).toContain("Olives");
    await page.reload();
    await expect(messages(page).filter({ hasText: "Olives" })).toHaveCount(1);
    await page.waitForTimeout(1500);
    await expect(composer(page)).toHaveText("");
  });

  test("that was only typed outlives a reload", async ({ page }) => {
    await openRoom(page);
    await page.keyboard.type("Half a mess");
    // Reloads twice, because a text that was used up when it was first put back would be missing
    // after the second time.
    for (const _ of ["once", "again"]) {
      await page.reload();
      await expect(composer(page)).toHaveText("Half a mess", { timeout: 20_000 });
    }
  });

  test("that was only typed waits for the next window", async ({ page }) => {
    const window = await secondWindow(page);
    await openRoom(window);
    await window.keyboard.type("Half a mess");
    await closeWindow(window);
    await openApp(page, "/rooms/21/chat");
    await expect(composer(page)).toHaveText("Half a mess", { timeout: 20_000 });
  });

  test("that is sent after the session has ended waits for its author", async ({ page, service, expectedErrors }) => {
    expectedErrors.push(/status of 401/, /WebSocket/);
    await openRoom(page);
    await page.keyboard.type("Too late");
    // The text is typed while the session is valid and sent when it is not, so it has to go back
    // to the composer of the same member after the next sign-in.
    await service.endSessions("peter");
    await page.keyboard.press("Enter");
    await expect(page.getByPlaceholder("Password", { exact: true })).toBeVisible({ timeout: 15_000 });
    await page.evaluate((keys) => Object.assign(localStorage, keys), await service.session("peter"));
    await openApp(page, "/rooms/21/chat");
    await expect(composer(page)).toHaveText("Too late", { timeout: 20_000 });
  });

  test("that is on its way when the page ends is there once", async ({ page, service }) => {
    await openRoom(page);
    // Held without `stored`, so nobody can tell yet whether the message will arrive. That is why
    // the text comes back to the composer after the reload, and has to leave it when the message
    // shows up in the list.
    await service.rule({ path: "*", operation, hold: "slow" });
    await page.keyboard.type("On a slow line");
    await page.keyboard.press("Enter");
    await expect(composer(page)).toHaveText("");
    await page.reload();
    await expect(composer(page)).toHaveText("On a slow line", { timeout: 20_000 });
    await service.release("slow");
    await expect(messages(page).last()).toContainText("On a slow line");
    await expect(composer(page)).toHaveText("");
  });
});

test("who edits a post again before it is saved goes on with the newest words", async ({
  page,
  service,
  expectedErrors,
}) => {
  test.slow();
  expectedErrors.push(/status of 500/);
  // On a slow machine the page learns late what the former one has left.
  await page.addInitScript(() => {
    // Firefox runs this on its empty first page too, which has none.
    const locks: LockManager | undefined = navigator.locks;
    if (!locks) return;
    // The method is bound to its object, as the browser refuses a call without it. The delayed
    // version asks when the 1.5 seconds are over, so it reports the locks of that moment.
    const query = locks.query.bind(locks);
    locks.query = () => new Promise((resolve) => setTimeout(() => resolve(query()), 1500));
  });
  await service.rule({ method: "PATCH", path: "/posts/123", status: 500, times: 3 });
  await openApp(page, "/posts/123");
  const edit = async () => {
    await page.locator("#postEditButton").click();
    await expect(body(page)).toBeVisible({ timeout: 15_000 });
  };
  await edit();
  await body(page).fill("The newest words");
  await page.waitForTimeout(400);
  await page.reload();
  // Opens the editor straight after the reload, when the answer about the locks is still to come,
  // so the words must not depend on it.
  await edit();
  await expect(body(page)).toHaveText("The newest words");
});

test("an edit that is saved only after a reload goes on with its newest words", async ({
  page,
  service,
  expectedErrors,
}) => {
  test.slow();
  expectedErrors.push(/status of 500/);
  await openApp(page, "/posts/123");
  await service.rule({ method: "PATCH", path: "/posts/123", status: 500, times: 2 });
  await page.locator("#postEditButton").click();
  await page.locator("#postEditTitle").fill("The newest title");
  await page.locator("#postEditClose").click();
  await expect(toast(page)).toContainText("could not be saved");
  await page.reload();
  await started(page);
  // Reads the post as the page itself knows it. The editor is opened after the late save has
  // arrived there, and has to start from the new title and not from the one that was loaded first.
  const known = () => page.evaluate(() => JSON.stringify(ZELTO.posts.get(123)));
  await expect.poll(known, { timeout: 20_000 }).toContain("The newest title");
  await page.locator("#postEditButton").click();
  await expect(page.locator("#postEditTitle")).toHaveValue("The newest title");
});

test("a draft on a slow line is back in the tray soon after a reload", async ({ page, service }) => {
  test.slow();
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  const title = page.locator("#postEditTitle");
  await title.fill("One");
  await expect.poll(() => drafts(service), { timeout: 15_000 }).toContain("One");
  await service.rule({ method: "PATCH", path: "/posts/*", delay: 6000 });
  await title.fill("One two");
  const isUpdate = ({ method }: { method: string }) => method === "PATCH";
  // The first update is on the line for 6 seconds, so the next words are typed while it is pending
  // and have not been sent when the page ends.
  await expect.poll(async () => (await service.log("/posts/")).filter(isUpdate).length, { timeout: 15_000 }).toBe(1);
  await title.fill("One two three");
  await page.waitForTimeout(400);
  await page.reload();
  await expect(title).toHaveValue("One two three", { timeout: 12_000 });
});

test("a post that is written in one window stays one when another signs out", async ({
  page,
  service,
  expectedErrors,
}) => {
  test.slow();
  expectedErrors.push(/status of 401/, /WebSocket/);
  const other = await secondWindow(page);
  for (const window of [page, other]) await openApp(window, "/loops/2/posts");
  await startPost(page);
  await body(page).fill("One");
  await page.waitForTimeout(400);
  await body(page).press("End");
  await page.keyboard.type(" post");
  await other.evaluate(() => ZELTO.appRouter.trigger("route:logout"));
  await expect(other.getByRole("button", { name: "Log In" })).toBeVisible();
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible({ timeout: 15_000 });
  await page.evaluate((keys) => Object.assign(localStorage, keys), await service.session("peter"));
  // Both windows start anew and could claim the text that was left. The one that did not write it
  // opens first, and still the post has to come back in the other.
  for (const window of [other, page]) await openApp(window, "/loops/2/posts");
  await expect(body(page)).toHaveText("One post", { timeout: 15_000 });
  await page.locator("#postEditClose").click();
  const own = async () => (await drafts(service)).filter((text) => text.startsWith("One"));
  // An exact list again: neither the earlier "One" nor a second copy from the other window may be
  // left beside the finished draft.
  await expect.poll(own, { timeout: 15_000 }).toEqual(["One post"]);
  await expect(other.locator("#postEditTrayBox")).toBeHidden();
});
