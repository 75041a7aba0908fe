/*
 * Checks how files travel from a drop, a paste, a file chooser or a phone's camera into posts,
 * form fields and comments. The helpers build the files inside the browser, read the list of
 * attachments in the editor, and sort the service's log into uploads and later changes. Most
 * timing is made by rules: a rule that holds uploads keeps them on their way until the test
 * releases them by name, which leaves time to save, close or switch forms meanwhile. Rules must
 * therefore be set before the files are dropped. The tests then compare the page's list with the
 * requests that were sent.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { choose } from "./selectBoxes.ts";
import type { TestService } from "./service.ts";
import { inPhoneShell } from "./shells.ts";
import { chooseFile, paste, picture, pixel } from "./transfer.ts";

/**
 * Names count from one: pictures(3) gives p1.png, p2.png and p3.png.
 */
const pictures = (count: number) => Array.from({ length: count }, (_, index) => `p${index + 1}.png`);

const rows = (page: Page) => page.locator("#postEditTray #postAtoms .dropListItem");
const row = (page: Page, name: string) => rows(page).filter({ has: page.locator(`[title$="${name}"]`) });
/**
 * Reads the names in the order of the list. A preview's title has the file name after " - ", so
 * the second part is taken, and a preview without a title gives undefined.
 */
const namesIn = (page: Page) =>
  rows(page)
    .locator(".atomEditPreview")
    .evaluateAll((previews) => previews.map((preview) => preview.getAttribute("title")?.split(" - ")[1]));

/** The changes of attachments that were sent, without the uploads themselves. */
async function changes(service: TestService): Promise<string[]> {
  // The closing slash is what leaves new uploads out, as they go to /atoms.json. A change of an
  // existing attachment has its id after the slash.
  const requests = (await service.log("/atoms/")).filter(({ method }) => method !== "GET");
  // A request without a body would end in a blank, which trim removes.
  return requests.map(({ method, address, body }) => `${method} ${address} ${body}`.trim());
}

/**
 * An upload is in the log as soon as the service receives it, even while its reply is held. This
 * lets the tests count the files on their way.
 */
const uploaded = async (service: TestService) =>
  (await service.log()).filter(({ method, address }) => method === "POST" && /^\/(atoms|files)/.test(address));

interface DroppedFile {
  name: string;
  type: string;
  size?: number;
}

/** Drops files on an element, as from the desktop. */
async function drop(page: Page, selector: string, files: DroppedFile[]): Promise<void> {
  // A DataTransfer exists only in the browser, so it is built there and passed on as a handle. The
  // bytes cross over as base64 text, because the arguments of an evaluation are serialised. All
  // files get the same picture as content, and differ in name and type.
  const data = await page.evaluateHandle(
    ([list, bytes]) => {
      const transfer = new DataTransfer();
      for (const { name, type } of list) {
        const content = Uint8Array.from(atob(bytes), (character) => character.charCodeAt(0));
        transfer.items.add(new File([content], name, { type }));
      }
      return transfer;
    },
    [files, pixel.toString("base64")] as const,
  );
  await page.dispatchEvent(selector, "drop", { dataTransfer: data });
}

const asPictures = (names: string[]) => names.map((name) => ({ name, type: "image/png" }));

async function addPictures(page: Page, ...names: string[]): Promise<void> {
  await drop(page, "#dragNDropReminder", asPictures(names));
  // Waits for the caption in each new row, so callers go on with rows that are complete and not
  // just with a drop that was sent.
  for (const name of names) await expect(row(page, name).locator(".atomEditCaption")).toBeAttached();
}

test.describe("a post", () => {
  test.beforeEach(async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/loops/2/posts");
    await startPost(page, "With files");
  });

  test("is made before its files go up, six at a time", async ({ page, service }) => {
    // With times set to 0 the rule goes on holding, where other rules here serve one request. All
    // eight uploads come under it.
    await service.rule({ method: "POST", path: "/atoms.json", hold: "files", times: 0 });
    await drop(page, "#dragNDropReminder", asPictures(pictures(8)));
    await expect.poll(() => uploaded(service)).toHaveLength(6);
    await expect(rows(page)).toHaveCount(8);
    await expect(rows(page).first().locator("canvas")).toBeVisible();
    // The post has to exist first, since each upload names it in its address. The first POST in
    // the log is thus the creation, and the second already carries the new id.
    const [creation, first] = (await service.log()).filter(({ method }) => method === "POST");
    expect([creation?.address, first?.address]).toEqual(["/posts", expect.stringMatching(/post_id=\d{2,}$/)]);
    // One upload alone asks to become the cover, and it is that of the first picture.
    const covers = (await uploaded(service)).filter(({ parts }) => parts.includes("make_cover"));
    expect(covers.map(({ body }) => body)).toEqual([expect.stringContaining('filename="p1.png"')]);

    // The first release answers the six uploads on their way, which makes room for the other two.
    // The same rule holds those again, hence the second release.
    await service.release("files");
    await expect.poll(() => uploaded(service)).toHaveLength(8);
    await service.release("files");
    await expect(page.locator(".atomEditCaption")).toHaveCount(8);
    await expect(page.locator(".atomOptions:visible")).toHaveCount(1);
    await expect(page.locator("#postAtoms .atomIsCover")).toHaveCount(1);
    expect(await namesIn(page)).toEqual(pictures(8));
    await expectAccessible(page);
  });

  test("keeps the order that its author gives them", async ({ page, service }) => {
    await addPictures(page, ...pictures(3));
    // The rows have to be at rest before they are measured, since options that open or close would
    // shift the rows below them.
    await expect.poll(() => page.locator(".atomOptions:visible").count()).toBe(1);
    const before = await changes(service);
    await rows(page).first().scrollIntoViewIfNeeded();
    const [top, bottom] = [await rows(page).first().boundingBox(), await rows(page).last().boundingBox()];
    if (!top || !bottom) throw new Error("No rows");
    // Takes the last row at a point within it and carries it to 10 pixels above the first. The
    // move is split into ten steps because dragging is followed through the mouse events along the
    // way. So p1, p2, p3 becomes p3, p1, p2.
    await page.mouse.move(bottom.x + 250, bottom.y + 20);
    await page.mouse.down();
    await page.mouse.move(top.x + 250, top.y - 10, { steps: 10 });
    await page.mouse.up();
    await expect.poll(() => namesIn(page)).toEqual(["p3.png", "p1.png", "p2.png"]);
    // One drag sends exactly one change, counted from what had been sent before it. It names the
    // attachment's new place relative to the others.
    await expect.poll(async () => (await changes(service)).length).toBe(before.length + 1);
    expect((await changes(service)).at(-1)).toMatch(/^PUT \/atoms\/\d+ sort_before=\d+$/);

    // Asks the service for the post itself, so that the order is known to be stored and not just
    // shown.
    const id = await page.evaluate(() => ZELTO.postEditView.curPostId);
    const { answer } = (await service.as("peter", "GET", `/posts/${id}`)) as {
      answer: { posts: [{ atom_drafts: { content: { image_name: string } }[] }] };
    };
    expect(answer.posts[0].atom_drafts.map(({ content }) => content.image_name)).toEqual(await namesIn(page));
  });

  test("scrolls on under a picture that is held at its edge", async ({ page }) => {
    await addPictures(page, ...pictures(9));
    await rows(page).first().scrollIntoViewIfNeeded();
    const first = await rows(page).first().boundingBox();
    if (!first) throw new Error("No rows");
    await page.mouse.move(first.x + 250, first.y + 20);
    await page.mouse.down();
    // From here the pointer stays still with the button down. The list has to scroll by itself
    // until the placeholder has passed the last row.
    await page.mouse.move(first.x + 250, 797, { steps: 10 });
    await expect(page.locator("#listItemPlaceholder")).toBeVisible();
    // No row follows the placeholder, which means that it has reached the end. The release then
    // puts p1.png behind p9.png.
    await expect(page.locator("#listItemPlaceholder + .dropListItem")).toHaveCount(0);
    await page.mouse.up();
    await expect.poll(() => namesIn(page)).toEqual([...pictures(9).slice(1), "p1.png"]);
  });

  test("loses a file only when its author means it", async ({ page, service, expectedErrors }) => {
    expectedErrors.push(/status of 400/);
    await addPictures(page, "p1.png");
    const [only] = [rows(page).first()];
    await only.locator(".aeRemove").click();
    await expect(page.locator(".aeUndo")).toContainText("Attachment Removed");
    await expect(only).toBeHidden();
    // A key press while the offer to undo is shown must not make the removal final. After the
    // undo, no change at all has been sent.
    await page.keyboard.press("a");
    await page.locator(".aeUndo").getByText("Undo").click();
    await expect(only).toBeVisible();
    expect(await changes(service)).toEqual([]);

    // A file whose removal is refused comes back, and holds nothing up.
    await service.rule({ method: "DELETE", path: "/atoms/*", status: 400, json: { error: "Not now" } });
    await only.locator(".aEDotDot").click();
    await only.locator(".aeRemove").click();
    // A click elsewhere ends the time for undoing and sends the removal. The service refuses it,
    // so the row has to return.
    await page.locator("#postEditTitle").click();
    await expect(toast(page)).toContainText("Not now");
    await expect(only).toBeVisible();

    await only.locator(".aEDotDot").click();
    await only.locator(".aeRemove").click();
    // This time the removal is still open to undoing when the post is saved, and saving sends it.
    // The log then has two DELETE requests: the refused one and this one.
    await page.locator("#postSave").click();
    await expect(page).toHaveURL(/\/posts\/\d+$/);
    expect(await changes(service)).toEqual([expect.stringMatching(/^DELETE/), expect.stringMatching(/^DELETE/)]);
    await expect(page.locator("#postView")).toContainText("With files");
    await expect(page.locator("#postView .atomImages")).toHaveCount(0);
  });

  test("is published with all its files, but for those that fail", async ({ page, service, expectedErrors }) => {
    expectedErrors.push(/status of 500/);
    // Each picture meets another fate: p1.png gets an error, p2.png gets a web page where data is
    // expected, p3.png is held, and p4.png goes through. Both of the first two must count as
    // failed, whatever the status of the reply.
    await service.rule({ method: "POST", path: "/atoms.json", file: "p1.png", status: 500 });
    await service.rule({ method: "POST", path: "/atoms.json", file: "p2.png", text: "<p>Sign in to this network</p>" });
    await service.rule({ method: "POST", path: "/atoms.json", file: "p3.png", hold: "slow" });
    await drop(page, "#dragNDropReminder", asPictures(pictures(4)));
    await expect(toast(page)).toContainText("There was an error adding an attachment");
    await expect(page.locator("#postAtoms .uploadFailed")).toHaveCount(2);
    // The first picture failed: another one becomes the cover in its place.
    await expect(row(page, "p4.png").locator(".atomIsCover")).toBeVisible();
    await page.locator("#postSave").click();
    await expect(page.locator("#modalText")).toHaveText("Uploading attachments...");
    // While p3.png is on its way, no request may make the post visible. After the release it is
    // published with p3.png and p4.png.
    expect((await service.log("/posts/")).filter(({ body }) => body.includes('"visible"'))).toEqual([]);
    await service.release("slow");
    await expect(page).toHaveURL(/\/posts\/\d+$/);
    await expect(page.locator("#postView .atomImages")).toHaveCount(2);
  });

  test("gets the files that were on their way when it was closed", async ({ page, service }) => {
    await service.rule({ method: "POST", path: "/atoms.json", hold: "files", times: 0 });
    await drop(page, "#dragNDropReminder", asPictures(pictures(8)));
    await expect.poll(() => uploaded(service)).toHaveLength(6);
    // The id is read before the editor closes, because the next post takes its place there.
    const id = await page.evaluate(() => ZELTO.postEditView.curPostId);
    await page.locator("#postEditClose").click();
    await startPost(page, "The next one");
    await service.release("files");
    await expect.poll(() => uploaded(service)).toHaveLength(8);
    // A refusal of this second release is ignored. What matters are the addresses of the eight
    // uploads, which are all in the log by now.
    await service.release("files").catch(() => {});
    const addresses = (await uploaded(service)).map(({ address }) => address);
    // All eight uploads name the post that was closed, including the two that started after the
    // next one was opened. The new post's list stays empty.
    expect(new Set(addresses)).toEqual(new Set([`/atoms.json?visible=1&post_id=${id}`]));
    await expect(rows(page)).toHaveCount(0);
  });

  test("takes what fits, and pictures from the clipboard", async ({ page }) => {
    await page.evaluate(() => {
      const film = new File(["x"], "<b>film</b>.mov", { type: "video/quicktime" });
      // The file really holds one byte. Its size is overridden to one byte more than 1900 MiB,
      // which spares the test from making such a file. The tags in its name must show up as text
      // in the message.
      Object.defineProperty(film, "size", { value: 1900 * 2 ** 20 + 1 });
      ZELTO.DropView.manualDrop(film, "postAtoms");
    });
    await expect(toast(page)).toContainText("<b>film</b>.mov is too big to upload");
    await paste(page.locator("#postEditTitle"), {}, "x.png");
    await expect(rows(page)).toHaveCount(1);
    await page.getByRole("combobox", { name: "Mention a member" }).click();
    // A picture pasted into the member search adds nothing. The count of 2 after the third paste
    // shows it: one from each paste into the title.
    await paste(page.locator("*:focus"), {}, "x.png");
    await page.locator("#postEditTitle").click();
    await paste(page.locator("*:focus"), {}, "x.png");
    await expect(rows(page)).toHaveCount(2);
  });
});

test("a field holds one video, and another one takes its place", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/39/posts");
  await startPost(page, "Sample");
  const films = ["a.mp4", "b.mp4", "c.mp4"].map((name) => ({ name, type: "video/mp4" }));
  const field = page.locator(".videoFieldBox").first();
  // Three films are dropped on a field that holds one. Only the first goes up, as the later total
  // of two uploads includes the film dropped next.
  await drop(page, ".videoEditField >> nth=0", films);
  await expect(field.locator(".upPercent")).toHaveText("✓");
  await expect(field.locator(".videoFieldPicture")).toBeVisible();
  await drop(page, ".videoEditField >> nth=0", films.slice(1, 2));
  await expect.poll(() => uploaded(service)).toHaveLength(2);
  // The group catches the id of an existing attachment. It is undefined for the first film, which
  // is new, and something like "/123" for the second, which is sent to the address of the first
  // and so replaces it.
  const address = /^\/atoms(\/\d+)?\.json\?visible=1&post_id=\d+&field_id=1701$/;
  const parts = (await uploaded(service)).map((request) => [address.exec(request.address)?.[1], request.parts]);
  expect(parts).toEqual([
    [undefined, ["make_cover", "atom"]],
    [expect.stringMatching(/^\/\d+$/), ["make_cover", "atom"]],
  ]);
  // Films of a field do not show up among the post's own attachments.
  await expect(rows(page)).toHaveCount(0);

  await field.getByText("Choose a Thumbnail").click();
  await expect(field.locator(".vidThumbOpt")).toHaveCount(3);
  await field.locator(".vidThumbOpt").last().click();
  await expect.poll(() => changes(service)).toContainEqual(expect.stringMatching(/^PUT \/atoms\/\d+ thumbnail_url=/));
});

test("files of a field go where the form wants them", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/3/posts");
  await startPost(page, "Sample");
  await choose(page, "#postEditToFolder", "Samples");
  await drop(page, "#fieldEdit1819 .uploadButtons", [{ name: "Plan.pdf", type: "application/pdf" }]);
  await drop(page, "#fieldEdit1818 .uploadButtons", asPictures(["p1.png"]));
  await expect(page.locator("#inlineFiles1819")).toContainText("Plan.pdf");
  await expect(page.locator("#inlineFiles1818 .atomEditCaption")).toBeAttached();
  // Ids of five or more digits become "…", since the post's id differs from run to run. The field
  // ids have four digits and remain. The last part of the request tells whether it was sent as an
  // atom or as a file.
  const sent = (await uploaded(service)).map(
    ({ address, parts }) => `${address.replace(/\d{5,}/, "…")} ${parts.at(-1)}`,
  );
  // Sorted, because the two uploads may arrive in either order.
  expect(sent.sort()).toEqual([
    "/atoms.json?visible=1&post_id=…&field_id=1818 atom",
    "/files.json?visible=1&post_id=…&field_id=1819 file",
  ]);
});

test("a field keeps its files while the post has another form", async ({ page, service, signIn }) => {
  await signIn("rosa");
  await openApp(page, "/loops/3/posts");
  await startPost(page, "Sample");
  await choose(page, "#postEditToFolder", "Samples");
  // The two uploads are held under different names, so the film can be released and checked while
  // the document is still on its way.
  await service.rule({ method: "POST", path: "/files.json", hold: "file" });
  await service.rule({ method: "POST", path: "/atoms.json", hold: "film" });
  await drop(page, "#fieldEdit1819 .uploadButtons", [{ name: "Plan.pdf", type: "application/pdf" }]);
  await drop(page, ".videoEditField >> nth=0", [{ name: "a.mp4", type: "video/mp4" }]);
  await expect.poll(() => uploaded(service)).toHaveLength(2);
  // The other form takes the field off the page while both uploads are running. When the first
  // form returns, the field must list its file again, and the film's late reply must still find
  // its place.
  await choose(page, "#postEditToFolder", "Talk");
  await expect(page.locator("#inlineFiles1819")).toHaveCount(0);
  await choose(page, "#postEditToFolder", "Samples");
  await expect(page.locator("#inlineFiles1819")).toContainText("Plan.pdf");
  await service.release("film");
  await expect(page.locator(".videoFieldPicture")).toBeVisible();
  await page.getByLabel("Note").fill("Left mould");
  await page.locator("#postSave").click();
  // Saving waits for the document, although its field was drawn anew after the upload had begun.
  await expect(page.locator("#modalText")).toHaveText("Uploading attachments...");
  await service.release("file");
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  await expect(page.locator("#postView")).toContainText("Plan.pdf");
});

test("a photo is a comment, also without a word", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.locator("#commentAttachShow").click();
  // Expects a rule that holds the photo to be set beforehand. Without it the saving message could
  // be gone before it is seen, and there would be nothing to release.
  const publishPhoto = async () => {
    await chooseFile(page.locator("#commentAttachPhoto"), picture("p1.png"));
    await page.locator("#commentSave").click();
    await expect(page.locator("#modalText")).toHaveText("Saving...");
    await service.release("photo");
  };
  // Without its photo the comment is empty, and is not published.
  await service.rule({ method: "POST", path: "/atoms.json", hold: "photo", status: 500 });
  await publishPhoto();
  await expect(toast(page)).toContainText("there was a problem saving your comment");
  // The failed photo is still attached, and is taken away before another one is chosen.
  await page.locator("#commentAtoms .cancelUpload").click();

  await service.rule({ method: "POST", path: "/atoms.json", hold: "photo" });
  await publishPhoto();
  const comment = page.locator(".commentMain", { hasText: "Peter Plain" });
  await expect(comment.locator(".atomImages")).toBeVisible();
  // Two attempts leave just two requests. The first creates a draft and stops there when its photo
  // fails; the second goes on with that draft and makes it visible once its photo is up.
  const saves = (await service.log("/posts/345/comments")).map(({ method, body }) => [method, JSON.parse(body).status]);
  expect(saves).toEqual([
    ["POST", "draft"],
    ["PATCH", "visible"],
  ]);
  await expect(page.locator("#commentAtoms .dropListItem")).toHaveCount(0);
});

test("the phone's camera waits for the post, and its photo stands in the list", async ({ page, service, signIn }) => {
  await inPhoneShell(page);
  await signIn("peter");
  await openApp(page, "/loops/2/posts");
  await startPost(page, "From the phone");
  // Holds the creation of the post, because the photo's upload needs its id. The camera button has
  // to wait that long.
  await service.rule({ method: "POST", path: "/posts", hold: "post" });
  await page.locator("#attachMobilePhotoButton").click();
  await expect(page.locator("#modalText")).toHaveText("Please wait...");
  await service.release("post");
  await expect(rows(page).locator(".atomEditCaption")).toBeAttached();
  const [photo] = await uploaded(service);
  // The phone uses an address without ".json" and sends the file ahead of the wish for a cover,
  // the reverse of the order in the browser's uploads.
  expect(photo?.address).toMatch(/^\/atoms\?visible=1&post_id=\d+$/);
  expect(photo?.parts).toEqual(["atom", "make_cover"]);
});
