/*
 * Drives the editor's boxes for hashtags, members, rooms, addresses and records in a real browser,
 * and compares what is typed with what the form holds and what the service receives. The helpers
 * find a box by its label, read the form field behind it and open the editor in a given room. The
 * tests then type or paste, take an offer, and check the choices shown, the field's
 * comma-separated value and, after saving, the logged request. Each test begins signed in as
 * peter; some sign in again as another member before they open the app.
 */
import type { Locator, Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { choose, chosen, offers, selectBox } from "./selectBoxes.ts";
import { paste } from "./transfer.ts";

/**
 * Looks only inside the editor's tray, so a box with the same label elsewhere on the page can't be
 * taken by mistake.
 */
const box = (page: Page, label: string) => page.locator("#postEditTray").getByRole("combobox", { name: label });
/**
 * Returns a poll, not a value: nothing is checked until a matcher such as toBe is called on it and
 * awaited. The input is read again until it matches, because it may be filled a moment after the
 * key.
 */
const value = (page: Page, input: string) =>
  expect.poll(() => page.locator(input).evaluate((element: HTMLInputElement) => element.value));

async function startPostIn(page: Page, room: number): Promise<void> {
  await openApp(page, `/loops/${room}/posts`);
  await startPost(page);
}

/** Adds an input that asks for suggestions, as any input of a page can. */
async function inputWithSuggestions(page: Page): Promise<Locator> {
  await page.evaluate(() => {
    const input = document.createElement("input");
    input.className = "autoComplete";
    input.setAttribute("aria-label", "Words");
    // Fixed above the page's own content, so that the editor neither moves it nor covers it.
    input.style.cssText = "position: fixed; top: 60px; left: 300px; z-index: 99";
    document.body.append(input);
  });
  return page.getByRole("textbox", { name: "Words" });
}

test.beforeEach(({ signIn }) => signIn("peter"));

test("hashtags are found, made and taken from what is typed elsewhere", async ({ page }) => {
  await startPostIn(page, 2);
  const hashtags = box(page, "Add a hashtag");
  await expect(hashtags).toHaveAttribute("placeholder", "Type a hashtag");
  // Typed key by key, because the closing space is what ends a hashtag and has it checked.
  await hashtags.pressSequentially("ab ");
  await expect(page.getByText("ab is not a valid hashtag")).toBeVisible();
  await hashtags.fill("#bud");
  await expect(offers(page)).toHaveText("#budget");
  await page.keyboard.press("Enter");
  // This goes to whatever has the focus, so it also shows that the box keeps the keyboard after
  // Enter has taken an offer.
  await page.keyboard.type("new-tag ");
  await value(page, "#postHashtags").toBe("budget,new-tag");
  await expect(page.locator(".ts-dropdown").filter({ visible: true })).toHaveCount(0);

  const words = await inputWithSuggestions(page);
  await words.pressSequentially("see #plan-a1 ");
  // The hashtag ended by a space in an unrelated input is added behind the two that were chosen in
  // the box.
  await value(page, "#postHashtags").toBe("budget,new-tag,plan-a1");
  // Another form redraws the boxes.
  await page.evaluate(() => ZELTO.postEditView.loadEditorForm(4));
  await expect(chosen(page, "#postHashtags")).toHaveCount(3);
  await expectAccessible(page);
});

test("plain inputs complete members, and take a choice back", async ({ page }) => {
  await startPostIn(page, 2);
  const words = await inputWithSuggestions(page);
  await words.pressSequentially("for @anna");
  await expect(page.locator(".autoItem")).toHaveCount(2);
  await page.keyboard.press("Enter");
  await expect(words).toHaveValue("for @anna ");
  await expect(chosen(page, "#postMentions")).toHaveText(/Anna Berg/);
  // One Backspace takes back the whole completion: the text loses its added space and is again
  // what was typed.
  await page.keyboard.press("Backspace");
  await expect(words).toHaveValue("for @anna");

  // Enter takes a member at once, but a hashtag only after an arrow key.
  await words.fill("");
  await words.pressSequentially("#bud");
  await expect(page.locator(".autoItem")).toHaveText("#budget");
  await page.keyboard.press("Enter");
  await expect(words).toHaveValue("#bud");
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("Enter");
  await expect(words).toHaveValue("#budget ");
  await expect(page.locator("#autoDropDown")).toBeHidden();
});

test("after another room was chosen its own members are looked up", async ({ page, service }) => {
  await startPostIn(page, 2);
  const mentions = box(page, "Mention a member");
  // Gives the room of each logged search in the order of the log, or null where an address has no
  // such parameter.
  const asked = async () =>
    (await service.asked("/search.json")).map((address) => new URLSearchParams(address).get("loop_id"));
  for (const [room, id] of [
    ["Quality", "3"],
    ["Peter's desk", "24"],
  ] as const) {
    await choose(page, "#postEditToLoops", room);
    await mentions.fill("kim");
    // Only the last request counts, since the log keeps those of the round before: in the second
    // round it still holds a 3 from the first.
    await expect.poll(async () => (await asked()).at(-1)).toBe(id);
    await expect(page.getByRole("option", { name: "Kim Forty" })).toBeVisible();
  }
});

test("a private message goes to members and addresses, and to somebody at least", async ({ page, service }) => {
  await startPostIn(page, 2);
  await page.locator("#pmTab").click();
  await page.locator("#postEditTitle").fill("Just for you");
  // Saved with a title but no recipient, so the missing recipient is what has to be marked.
  await page.locator("#postSave").click();
  await expect(toast(page)).toHaveText("Please fill in all required fields.");
  await expect(selectBox(page, "#postPMTo")).toHaveClass(/requiredField/);
  const recipients = page.locator("#pmPostStuff .ts-control input");
  // A semicolon ends an entry. The address becomes a choice and "nobody" doesn't: the check below
  // needs exactly one chosen element.
  await recipients.pressSequentially("x@y.zz;nobody;");
  await expect(chosen(page, "#postPMTo")).toHaveText(/x@y.zz/);
  await recipients.fill("anna");
  await expect(offers(page).first()).toHaveText("Anna Berg");
  await page.keyboard.press("Enter");
  // The field mixes both kinds of recipient: an address stands as it was typed, a member as an id,
  // here 14 for Anna Berg.
  await value(page, "#postPMTo").toBe("x@y.zz,14");
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  // The log can hold other requests to this path, so the one that carries the form is picked by a
  // field in its body.
  const [sent] = (await service.log("/private_posts")).filter(({ body }) => body.includes('"visible"'));
  // If nothing was sent, parsing the empty text throws and the test fails here.
  expect(JSON.parse(sent?.body ?? "")).toMatchObject({ users: "x@y.zz,14" });
});

test("the author sees who will hear of the post", async ({ page, signIn }) => {
  await signIn("alan");
  await startPostIn(page, 3);
  const message = page.locator("#notifyConditionalMessage");
  await expect(message).toHaveText(/^This post may notify \d+ (person|people) in this room$/);
  await page.getByLabel("Notify everyone in this room").check();
  await expect(message).toHaveText(/^This post may notify all/);
  await page.getByLabel("Do not notify anyone").check();
  await expect(message).toHaveText("This post will not notify anyone in this room");

  // Peter may not notify everyone in either room: this is the only choice, and it stays.
  await signIn("peter");
  await startPostIn(page, 2);
  const silence = page.getByLabel("Do not notify anyone");
  await silence.check();
  await choose(page, "#postEditToLoops", "Quality");
  // Waits until the other room's details are shown. The choice was checked before the change too,
  // so looking earlier would prove nothing.
  await expect(page.locator("#roomInfo")).toContainText("Quality");
  await expect(silence).toBeChecked();
  await expect(message).toHaveText("This post will not notify anyone in this room");
});

test("members, contacts, records and other posts are chosen by typing", async ({ page, signIn, service }) => {
  await signIn("alan");
  await openApp(page, "/folders/302/posts");
  await startPost(page, "Everything");
  const makers = box(page, "Makers");
  await makers.fill("@sales");
  await expect(offers(page).first()).toHaveText("Sales, East");
  await page.keyboard.press("Enter");
  const addresses = Array.from({ length: 10 }, (_, index) => `somebody.${index}@example.test`);
  // The group is already chosen, and the box ends up with ten choices: 1 group + 9 addresses. The
  // tenth address, somebody.9, finds no place and stays behind as text.
  await paste(makers, { "text/plain": addresses.join(" ") });
  await expect(chosen(page, ".fieldEditMention")).toHaveCount(10);
  await expect(makers).toHaveValue("somebody.9@example.test");
  // Clears the address that was left over, so that it can't get into the post.
  await makers.fill("");

  await box(page, "Contact").fill("ann");
  await offers(page).filter({ hasText: "Ann Lee" }).first().click();
  await page.getByLabel("Text of the button").fill("Ask Ann");
  await box(page, "Suppliers").fill("müller");
  await offers(page).first().click();
  await box(page, "Unique id").fill("all-of-it");
  await page.keyboard.press("Enter");
  await box(page, "To be completed first").fill("sample");
  await offers(page).first().click();

  await page.getByLabel("Note").fill("x");
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  // Takes the latest matching request, as earlier ones to the same path may be in the log.
  const sent = (await service.log("/posts")).findLast(({ body }) => body.includes('"visible"'));
  const values = JSON.parse(sent?.body ?? "");
  // The makers are in the order in which they were chosen, the group first, and without the tenth
  // address.
  expect(values).toMatchObject({
    makers: ["groups-2", ...addresses.slice(0, 9)].join(","),
    suppliers: "S01",
    alt_post_id: "all-of-it",
    prereq_ids: expect.stringMatching(/^sample-/),
  });
  // The contact is JSON text inside the JSON body, so it has to be parsed a second time.
  expect(JSON.parse(values.contact)).toMatchObject({ button_label: "Ask Ann", id: 12, type: "users", name: "Ann Lee" });

  // When the post is opened again, everything is still chosen.
  const id = Number(/\d+$/.exec(page.url())?.[0]);
  await page.evaluate((post) => ZELTO.postEditView.loadEditorExisting(post), id);
  await expect(chosen(page, ".fieldEditMention").first()).toHaveText(/Sales, East/);
  await expect(chosen(page, ".fieldEditContact")).toHaveText(/Ann Lee/);
  await expect(chosen(page, ".fieldEditDataset")).toHaveText(/Müller & Co/);
  await expect(chosen(page, ".fieldEditPrereqId")).toHaveText(/sample-/);
});
