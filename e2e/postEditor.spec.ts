/*
 * Checks the post editor, above all that nothing typed is lost or published twice: while saving by
 * itself, closing, signing out, or when the service fails or a folder disappears. Text goes in
 * through the page, and `sent` tells what the editor made of it, request by request. Rules make
 * the service refuse, lose or hold an answer, and in some tests a fake clock brings on the next
 * save without the wait. Rooms, folders and forms are changed through their select boxes, to see
 * what of the text goes along. Every test starts as peter.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { choose, offers, selectBox } from "./selectBoxes.ts";
import type { TestService } from "./service.ts";
import { chooseFile, picture } from "./transfer.ts";

/** What the editor has sent, oldest first. */
async function sent(service: TestService): Promise<Record<string, unknown>[]> {
  // Posts made with `service.as` are not in this log: the test of an edit below creates one that
  // way and still finds a single request.
  const requests = (await service.log()).filter(({ method, address }) => method !== "GET" && /^\/posts/.test(address));
  // Each request must carry JSON, as the parse throws on anything else. The body's fields are
  // spread beside `request`, so a test can compare both in one object.
  return requests.map(({ method, address, body }) => ({
    request: `${method} ${address}`,
    ...JSON.parse(String(body)),
  }));
}

async function typeTitle(page: Page, title: string): Promise<void> {
  await page.locator("#postEditTitle").fill(title);
  // Moves on from the field, as a writer would. Tests that want a text caught while its field
  // still has the focus call `fill` alone.
  await page.locator("#postEditTitle").blur();
}

/**
 * Forms may have several rich text fields; the first is meant.
 */
const body = (page: Page) => page.locator("#editFieldsBox .jodit-wysiwyg").first();

test.beforeEach(({ signIn }) => signIn("peter"));

test("a post is saved while it is written", async ({ page, service }) => {
  // Comes before the app is opened, so that the timers the app sets as it starts are on the fake
  // clock too and `runFor` can bring them on.
  await page.clock.install();
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  await typeTitle(page, "Lift out of order");
  await page.clock.runFor(6000);
  await expect(page.locator("#postSavingNote")).toHaveText("Saved");
  expect(await sent(service)).toMatchObject([{ request: "POST /posts", status: "draft", title: "Lift out of order" }]);
  await page.clock.runFor(10_000);
  // Ten more seconds without a change have sent nothing, so only a changed post is saved.
  expect(await sent(service)).toHaveLength(1);

  await typeTitle(page, "Lift works again");
  await page.clock.runFor(10_000);
  await expect.poll(() => sent(service)).toHaveLength(2);
  const [, update] = await sent(service);
  // These go with each update, changed or not. As `toEqual` allows nothing else, the PATCH may add
  // only the title and the status; sending the unchanged rest of the post would fail.
  const always = { request: expect.stringMatching(/^PATCH \/posts\/\d+$/), loop_id: 1, form_id: 1, mentions: "" };
  expect(update).toEqual({ ...always, title: "Lift works again", status: "draft" });
});

test("a post is published once, whatever becomes of the answers", async ({ page, service, expectedErrors }) => {
  expectedErrors.push(/status of 502/);
  const list = page.locator("#postListScroll .postListItem");
  const publish = async (title: string) => {
    await openApp(page, "/loops/2/posts");
    await startPost(page);
    await typeTitle(page, title);
    // Two presses in quick succession, which must count as one.
    await page.locator("#postSave").dblclick();
  };
  const expectOnce = async (title: string) => {
    await expect(page.locator("#postEditTrayBox")).toBeHidden({ timeout: 15_000 });
    await expect(page).toHaveURL(/\/posts\/\d+$/);
    await expect(list.filter({ hasText: title })).toHaveCount(1);
  };
  // The service creates the post, but its answer is lost.
  await service.rule({ method: "POST", path: "/posts", stored: true, status: 502 });
  await publish("Once only");
  await expectOnce("Once only");
  // The client has found out that its post was created, since it left the editor without posting a
  // second time.
  expect(await sent(service)).toHaveLength(1);

  // The author is told of a failure, and tries again at once.
  await service.rule({ method: "POST", path: "/posts", status: 502 });
  await publish("At the second try");
  await expect(toast(page)).toHaveText("Your post could not be saved. Please try again.");
  // The text typed after the failure must be part of the second try, which is checked on the
  // published post.
  await body(page).fill("With a text.");
  await page.locator("#postSave").click();
  await expectOnce("At the second try");
  await expect(page.locator("#postView")).toContainText("With a text.");
});

test("what is missing is marked, and nothing is published", async ({ page, service }) => {
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  await body(page).fill("Only a text");
  await page.locator("#postSave").click();
  await expect(toast(page)).toHaveText("Please fill in all required fields.");
  const marked = page.locator(".requiredField:visible");
  // Two fields are missing, the title being the last of them on the page. `:visible` leaves out
  // marks on fields that are not shown.
  await expect(marked).toHaveCount(2);
  await expect(marked.last()).toHaveId("postEditTitle");
  await expectAccessible(page);
  // Drafts may have been sent meanwhile, so only requests that publish are counted.
  expect((await sent(service)).filter(({ status }) => status === "visible")).toEqual([]);
  await expect(body(page)).toHaveText("Only a text");
});

test("a text that could not be saved stays, and is sent again", async ({ page, service, expectedErrors }) => {
  await page.clock.install();
  expectedErrors.push(/status of 50[03]/);
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  await service.rule({ method: "POST", path: "/posts", status: 500 });
  await typeTitle(page, "Not lost");
  await page.clock.runFor(6000);
  await expect(toast(page)).toHaveText("Your post could not be saved. Please try again.");
  await expect(page.locator("#postEditTitle")).toHaveValue("Not lost");
  // No key is pressed here; passing time alone brings the second try, with the same title as the
  // first.
  await page.clock.runFor(10_000);
  await expect(page.locator("#postSavingNote")).toHaveText("Saved");
  expect(await sent(service)).toMatchObject([{ title: "Not lost" }, { title: "Not lost" }]);

  // The text is also sent again when the editor was closed while the service was down.
  await service.rule({ method: "PATCH", path: "/posts/*", status: 503, times: 2 });
  await body(page).fill("Last words");
  await page.locator("#postEditClose").click();
  // Each look moves the clock on by 5 seconds, so the pauses between the tries need not be waited
  // for.
  const asTimeGoesBy = async () => {
    await page.clock.runFor(5000);
    return sent(service);
  };
  await expect.poll(asTimeGoesBy).toHaveLength(5);
  expect(JSON.stringify(await service.as("peter", "GET", "/posts?&status=draft"))).toContain("Last words");
});

test("members who sign out while they write find the text among their drafts", async ({ page, service }) => {
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  // The field is not left, so signing out itself has to see to this text.
  await page.locator("#postEditTitle").fill("Half a thought");
  await page.locator("#headerAvatar").click();
  await page.getByRole("button", { name: "Log out" }).click();
  // Once the form to sign in is there, the draft must already be stored; it is asked for once,
  // without polling.
  await expect(page.getByPlaceholder("Password", { exact: true })).toBeVisible();
  expect(JSON.stringify(await service.as("peter", "GET", "/posts?&status=draft"))).toContain("Half a thought");
});

test("last words reach the post that was still being made, and not the next one", async ({ page, service }) => {
  await page.clock.install();
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  // Keeps the first post without an id while its author writes on, closes it and begins another.
  await service.rule({ method: "POST", path: "/posts", hold: "creation" });
  await typeTitle(page, "First");
  await page.clock.runFor(6000);
  // Written after the creation was sent, so these words need a request of their own, and that has
  // to wait for the id.
  await page.locator("#postEditTitle").fill("First, to its end");
  await page.locator("#postEditClose").click();
  await page.clock.runFor(1000);
  await startPost(page);
  await typeTitle(page, "Second");
  await service.release("creation");
  // The release brings the PATCH with the last words of the first post. Only then comes the second
  // post, as its own POST; mixed up, "Second" would overwrite the first or take over its update.
  await expect.poll(() => sent(service)).toHaveLength(2);
  await page.clock.runFor(6000);
  await expect.poll(() => sent(service)).toHaveLength(3);
  expect(await sent(service)).toMatchObject([
    { request: "POST /posts", title: "First" },
    { request: expect.stringContaining("PATCH"), title: "First, to its end" },
    { request: "POST /posts", title: "Second" },
  ]);
});

test("an edit is the author's own until it is published", async ({ page, service }) => {
  // Title and text hold quotes and tags, which would break out of an input whose value was put
  // together as markup. They must come back letter for letter.
  const { answer } = (await service.as("peter", "POST", "/posts", {
    ...{ loop_id: 3, folder_id: 302, form_id: 18, status: "visible" },
    title: '"><img src=x onerror=alert(1)>',
    serial: 'a "b" <i>',
  })) as never as { answer: { post_id: number } };
  const address = `/posts/${answer.post_id}`;
  const titleFor = async (member: string) => JSON.stringify(await service.as(member, "GET", address));
  const edit = () => page.evaluate((id) => ZELTO.postEditView.loadEditorExisting(id), answer.post_id);
  await openApp(page, address);
  await edit();
  await expect(page.locator("#postEditTitle")).toHaveValue('"><img src=x onerror=alert(1)>');
  await expect(page.locator(".fieldEditInput").first()).toHaveValue('a "b" <i>');
  await typeTitle(page, "Better title");
  await page.locator("#postEditClose").click();
  // The change is stored with the status `edit_draft`. Ann therefore still gets the old title,
  // while the author finds the new one on opening the editor again.
  await expect.poll(() => sent(service)).toMatchObject([{ title: "Better title", status: "edit_draft" }]);
  expect(await titleFor("ann")).not.toContain("Better title");
  await edit();
  await expect(page.locator("#postEditTitle")).toHaveValue("Better title");
  await expect(page.locator("#postTabBanner")).toHaveText("Edit post");
  await expect(page.locator("#postTab")).toBeHidden();
});

test("a room says who reads the post, and what was typed goes along into its form", async ({ page }) => {
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  await typeTitle(page, "Where to?");
  await body(page).fill("Anywhere");
  const note = page.locator("#loopVisibilityNote");
  const folder = page.locator("#postEditFolderTo");
  await expect(folder).toBeVisible();
  // None of these rooms shows a choice of folder, so the box that was visible in the first room
  // has to vanish. The title and text must survive all three changes, the last of which brings a
  // form with a date.
  for (const [room, text] of [
    ["Peter's desk", "Only you can see this post."],
    ["Question box", "Only you and the owners of this room can see this post."],
    ["Workshop", "Only the 13 members of Workshop can see this post."],
  ] as const) {
    await choose(page, "#postEditToLoops", room);
    await expect(note).toHaveText(text);
    await expect(folder).toBeHidden();
  }
  await expect(page.locator(".fieldEditDate")).toBeVisible();
  await expect(page.locator("#postEditTitle")).toHaveValue("Where to?");
  await expect(body(page)).toHaveText("Anywhere");
});

/** The rooms whose folders can be chosen. */
const roomsOfFolders = (page: Page) =>
  page.evaluate(() => {
    const options = [...document.querySelectorAll<HTMLOptionElement>("#postEditToFolder option")];
    // The option without a value is no folder and is left out. Each other one is traced to its
    // room and every room named once, so [3] means that all folders offered belong to room 3. With
    // no folder the result is an empty list, which no test expects.
    const rooms = options.filter(({ value }) => value).map(({ value }) => ZELTO.folders.get(value)?.get("loop_id"));
    return [...new Set(rooms)];
  });

test("each room offers its own folders, and the post goes to one of them", async ({ page, service }) => {
  await openApp(page, "/loops/2/posts");
  await startPost(page);
  await typeTitle(page, "Round trip");
  // Quality and Quiet corner are each chosen twice, because folders left over from an earlier
  // visit would show only on the return.
  for (const [room, id] of [
    ["#general", 1],
    ["Quality", 3],
    ["Quiet corner", 8],
    ["Quality", 3],
    ["Quiet corner", 8],
  ] as const) {
    await choose(page, "#postEditToLoops", room);
    await expect.poll(() => roomsOfFolders(page)).toEqual([id]);
  }
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  // The test chose a room but no folder; 801 is what the editor took from the folders on offer.
  expect((await sent(service)).at(-1)).toMatchObject({ loop_id: 8, folder_id: 801, status: "visible" });

  // A published post keeps its form, so only the folders for it are offered.
  await navigate(page, "/posts/123");
  await expect(page.locator("#postView")).toContainText("my first post");
  await page.evaluate(() => ZELTO.postEditView.loadEditorExisting(123));
  await choose(page, "#postEditToLoops", "Quality");
  await expect.poll(() => roomsOfFolders(page)).toEqual([3]);
  await page.locator("#postSave").click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  expect((await sent(service)).at(-1)).toMatchObject({ loop_id: 3, folder_id: 301, status: "visible" });
});

test("folders that others rename and delete are offered as they are now", async ({ expectedErrors, page, service }) => {
  await openApp(page, "/loops/12/posts");
  const filter = page.locator("#curLoopFolder");
  // The list has to show the folder first, otherwise its absence below would prove nothing.
  await expect(filter).toContainText("Follow-ups");
  await startPost(page, "Spring prices");
  await choose(page, "#postEditToFolder", "Follow-ups");
  // Only folder 1201 is named. "Customer days", which is not, is still offered afterwards, so this
  // list renames without removing the others.
  const folders = [{ folder_id: 1201, form_id: 1, name: "Talk" }];
  await service.as("rosa", "PUT", "/loops/12", { name: "Sales", visibility: "private", folders });
  const followUps = await page.locator("#postEditToFolder").inputValue();
  await service.as("rosa", "DELETE", `/loops/12/folders/${followUps}`);

  // Going to another room and back has the folders offered anew, from what the client knows by
  // now.
  await choose(page, "#postEditToLoops", "Quality");
  await choose(page, "#postEditToLoops", "Sales <North>");
  const offered = page.locator("#postEditToFolder option:not([value=''])");
  await expect(offered).toHaveText(["Talk", "Customer days"]);
  await expect(filter).toContainText("Talk");
  await expect(filter).not.toContainText("Follow-ups");
  await expect(filter).toHaveValue("0");
  await choose(page, "#postEditToFolder", "Talk");
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  expect((await sent(service)).at(-1)).toMatchObject({ loop_id: 12, folder_id: 1201, status: "visible" });

  // A folder that is deleted while its post is written is refused once, and then not offered any more.
  expectedErrors.push(/status of 400/);
  await startPost(page, "Autumn prices");
  await choose(page, "#postEditToFolder", "Talk");
  // The editor still has "Talk" chosen at this moment, so the post may go out with a folder that
  // no longer exists.
  await service.as("rosa", "DELETE", "/loops/12/folders/1201");
  await page.locator("#postSave").click();
  await expect(offered).toHaveText(["Customer days"]);
});

// The same steps for both cases. A draft already exists at the service when its folder goes, and
// needs an update; a new post has yet to be created.
for (const isSaved of [false, true]) {
  test(`a ${isSaved ? "draft" : "new post"} whose folder is deleted while it is written opens again when it is closed`, async ({
    expectedErrors,
    page,
    service,
  }) => {
    // Triples the time limit, as this test waits for the automatic save in real time.
    test.slow();
    expectedErrors.push(/status of 40[05]/);
    await openApp(page, "/loops/12/posts");
    await startPost(page);
    await choose(page, "#postEditToFolder", "Follow-ups");
    const folder = await page.locator("#postEditToFolder").inputValue();
    await typeTitle(page, isSaved ? "Winter" : "Winter prices");
    if (isSaved) {
      await expect(page.locator("#postSavingNote")).toHaveText("Saved", { timeout: 15_000 });
      // The draft was saved as "Winter". The longer title is what closing still has to send, and
      // what must not get lost.
      await page.locator("#postEditTitle").fill("Winter prices");
    }
    await service.as("rosa", "DELETE", `/loops/12/folders/${folder}`);
    await page.locator("#postEditClose").click();
    await expect(toast(page)).toContainText("try again");
    // Closing was refused, so the editor has to come back with the text in it. A room and a folder
    // are then chosen again before it can be published.
    await expect(page.locator("#postEditTitle")).toHaveValue("Winter prices");
    await choose(page, "#postEditToLoops", "Sales <North>");
    await choose(page, "#postEditToFolder", "Discussions");
    await page.locator("#postSave").click();
    await expect(page).toHaveURL(/\/posts\/\d+$/);
    await expect(page.locator("#postView")).toContainText("Winter prices");
  });
}

test("a new post that was refused while it was open is saved in another folder when it is closed", async ({
  expectedErrors,
  page,
  service,
}) => {
  expectedErrors.push(/status of 400/);
  await openApp(page, "/loops/12/posts");
  await startPost(page);
  await choose(page, "#postEditToFolder", "Follow-ups");
  const folder = await page.locator("#postEditToFolder").inputValue();
  // Nothing saves this by hand; the post is left to the editor's own saving while its folder
  // disappears.
  await page.locator("#postEditTitle").fill("Summer prices");
  await service.as("rosa", "DELETE", `/loops/12/folders/${folder}`);
  // The vanished option is the sign that the editor knows of the deletion. Closed before that, the
  // test would repeat the one above.
  await expect(page.locator(`#postEditToFolder option[value="${folder}"]`)).toHaveCount(0, { timeout: 15_000 });
  await page.locator("#postEditClose").click();
  // The test picks no other folder, so the draft can only arrive if the editor has found one by
  // itself.
  const drafts = async () => JSON.stringify(await service.as("peter", "GET", "/posts?status=draft"));
  await expect.poll(drafts, { timeout: 10_000 }).toContain("Summer prices");
});

test("a form that was chosen can be seen, and taken back", async ({ page }) => {
  await openApp(page, "/loops/3/posts");
  await startPost(page);
  const rooms = page.locator("#postEditToLoops option");
  // Counted before a form is chosen, to tell later that all rooms are offered again.
  const all = await rooms.count();
  const form = page.locator("#postEditFormType");
  await page.locator("#byFormButton").click();
  await choose(page, "#postTypeId", "Flat");
  // Of all rooms only those that take the chosen form remain.
  await expect(rooms).toHaveText(["Flats"]);
  // The tab hides the tray and brings it back. The choice of form is then folded away, but has to
  // be remembered when it is opened.
  await page.locator("#postEditTab").click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await page.locator("#postEditTab").click();
  await expect(form).toBeHidden();
  await page.locator("#byFormButton").click();
  await expect(form).toContainText("Flat");
  await selectBox(page, "#postTypeId").click();
  // The first offer takes the choice back, which the number of rooms confirms.
  await offers(page).first().click();
  await expect(rooms).toHaveCount(all);
});

test("a form comes back with what was typed in it", async ({ page }) => {
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  await choose(page, "#postEditToFolder", "Paint orders");
  await page.getByLabel("Amount").fill("12");
  // Typed with the month first and shown in words when the form returns, so it was understood as a
  // date and not just kept as text.
  await page.getByLabel("Ordered on").fill("12/31/2026");
  await choose(page, "#postEditToFolder", "News");
  await expect(page.getByLabel("Amount")).toBeHidden();
  // Typed while the other form is shown. The text belongs to both forms and goes along, whereas
  // the amount waits in the first one.
  await body(page).fill("Blue");
  await choose(page, "#postEditToFolder", "Paint orders");
  await expect(page.getByLabel("Amount")).toHaveValue("12");
  await expect(page.getByLabel("Ordered on")).toHaveValue("31 December, 2026");
  await expect(body(page)).toHaveText("Blue");
});

test("the tray follows the window, and comes back as it was minimised", async ({ page, service }) => {
  await openApp(page, "/loops/1/posts");
  await startPost(page);
  await typeTitle(page, "Still here");
  const box = page.locator("#postEditTrayBox");
  const place = async () => {
    // There is no box while the tray is not shown. The empty object then gives undefined for both,
    // and the poll looks again.
    const { x, width } = (await box.boundingBox()) ?? {};
    return [x, width];
  };
  await page.setViewportSize({ width: 700, height: 800 });
  await expect.poll(place).toEqual([0, 700]);
  await page.setViewportSize({ width: 1300, height: 800 });
  // In a window of 1300 pixels the tray is 600 wide and begins at 699, so it ends one pixel before
  // the right edge. At 700 it fills the window.
  await expect.poll(place).toEqual([699, 600]);

  await page.locator("#postEditTab").click();
  await expect(box).toBeHidden();
  // Minimising has saved the post, without any other step.
  await expect.poll(() => sent(service)).toHaveLength(1);
  // With a post minimised, this button brings that one back instead of beginning another.
  await page.locator("#headerNewPost").click();
  await expect(box).toBeInViewport();
  await expect(page.locator("#postEditTitle")).toHaveValue("Still here");
});

test("a post stays in its room when somebody edits it who is not there", async ({ page, service, signIn }) => {
  const post = { loop_id: 24, folder_id: 2401, form_id: 1, title: "At my desk", status: "visible" };
  const { answer } = (await service.as("peter", "POST", "/posts", post)) as never as { answer: { post_id: number } };
  await signIn("sue");
  await openApp(page, `/posts/${answer.post_id}`);
  await expect(page.locator("#postView")).toContainText("At my desk");
  // The second argument becomes the function's `id`, as the browser cannot see `answer`.
  await page.evaluate((id) => ZELTO.postEditView.loadEditorExisting(id), answer.post_id);
  await typeTitle(page, "Tidied up");
  await page.locator("#postSave").click();
  await expect(page.locator("#postView")).toContainText("Tidied up");
  // Firefox may send the draft of the journey before only now.
  const last = (await sent(service)).at(-1);
  // Sue chose neither room nor folder, so both have to go out as the post had them.
  expect(last).toMatchObject({ title: "Tidied up", loop_id: 24, folder_id: 2401 });
});

test("plug-in code saves the post, and hears of each look for changes", async ({ page, service }) => {
  await page.clock.install();
  await openApp(page, "/loops/2/posts");
  // Compiles the text in the page with the editor as its only argument, so one helper serves for
  // several calls and gives back what they return.
  const call = (code: string) =>
    page.evaluate((text) => new Function("editor", `return editor.${text}`)(ZELTO.postEditView), code);
  await startPost(page);
  await page.evaluate(() => {
    // The hook leaves the time on the body, where the test can read it. A later time means that
    // the hook was called again.
    ZELTO.hooks.on("postEdit:saveCalled", () => document.body.setAttribute("data-saved", String(Date.now())));
  });
  const lastHeard = () => page.locator("body").getAttribute("data-saved");
  await call("autoSaveDraft(1)");
  await page.clock.runFor(10);
  // Called by plug-in code, the save goes out even though the title is still empty.
  await expect.poll(() => sent(service)).toMatchObject([{ request: "POST /posts", title: "" }]);
  await typeTitle(page, "By hand");
  await call("save()");
  await expect.poll(() => sent(service)).toHaveLength(2);
  await page.clock.runFor(6000);
  const first = await lastHeard();
  await page.clock.runFor(10_000);
  // The hook is called again although nothing has changed. The last count stays at 2, so such a
  // look sends no request.
  await expect.poll(lastHeard).not.toBe(first);
  await page.locator("#postEditClose").click();
  // With the editor closed there is nothing to save: the call answers false and no request
  // follows.
  expect(await call("save()")).toBe(false);
  expect(await sent(service)).toHaveLength(2);
});

test("an organisation's own buttons attach files, and change the picture of a member", async ({ page, service }) => {
  await openApp(page, "/members/5/profiles");
  // Puts the markup first on the editor's page. Called on a locator, `evaluate` hands over the
  // element before the argument.
  const add = (markup: string) =>
    page.locator("#postEditPage").evaluate((place, text) => place.insertAdjacentHTML("afterbegin", text), markup);
  await startPost(page);
  await add('<button type="button" id="postEditAttach">Attach</button>');
  const attach = page.getByRole("button", { name: "Attach", exact: true });
  // Each press turns the choices over: they are hidden after the first and shown after the second.
  // A button that only opened or only closed them would fail one of the checks.
  await attach.click();
  await expect(page.locator("#attachTypes")).toBeHidden();
  await attach.click();
  await expect(page.locator("#attachTypes")).toBeVisible();
  await page.locator("#postEditClose").click();

  await page.getByRole("button", { name: "Edit profile" }).click();
  // Waits until the profile is in the form, since markup added earlier could be lost when the page
  // is filled.
  await expect(page.locator("#profileEditFirstName")).toHaveValue("Peter");
  await add('<button type="button" id="userAvatarButton">Picture</button><img id="existingUserAvatar" alt="You">');
  await chooseFile(page.getByRole("button", { name: "Picture", exact: true }), picture("new.png"));
  // The picture's new address contains the name of the chosen file.
  await expect(page.locator("#existingUserAvatar")).toHaveAttribute("src", /new/);
  expect(await service.asked("/members/5")).toContain("/members/5.json");
});
