/*
 * Checks the editor with which administrators rearrange the menu of everybody. Edits collect in
 * the page, survive leaving the editor by the browser's history, and are sent as one request once
 * the member has confirmed; cancelling drops them. The tests therefore compare three things: the
 * rows of the editor, the PUT requests in the service's log, and the ordinary menu beside it.
 * Further tests cover failed saving, two administrators working at once, the two separate
 * searches, moves that are refused, and a member who gets no editor.
 */
import type { Page } from "@playwright/test";
import type { MenuUpdate } from "../app/types/menu.ts";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const editor = (page: Page) => page.locator(".menuEditorPanel");
/**
 * The exact name is needed because the text of one row may be contained in that of another.
 */
const row = (page: Page, name: string) => editor(page).getByRole("button", { name, exact: true });
const dialog = (page: Page) => page.getByRole("dialog");
const press = (page: Page, name: string) => dialog(page).getByRole("button", { name }).click();
const choice = (page: Page, name: string) => dialog(page).getByLabel(name).locator("option:checked");
const saveChanges = (page: Page) => page.getByRole("button", { name: "Save changes" });

/** The keys of the rows in their order, with a blank before those that are in a category. */
const rows = (page: Page) =>
  editor(page)
    .locator("[data-key]")
    .evaluateAll((all) =>
      all
        .map((element) => ({
          key: element.getAttribute("data-key"),
          isNested: element.parentElement?.querySelector(".nestedTreeLine") !== null,
          top: element.getBoundingClientRect().top,
        }))
        .sort((one, other) => one.top - other.top)
        .map(({ key, isNested }) => (isNested ? ` ${key}` : String(key))),
    );

/**
 * The same path serves for reading the menu, so the PUT requests are picked out. There is one
 * record per attempt, including those that were refused.
 */
async function saved(service: TestService): Promise<Record<string, MenuUpdate>[]> {
  const requests = (await service.log("/menu.json")).filter(({ method }) => method === "PUT");
  return requests.map(({ body }) => JSON.parse(String(body)).updates);
}

/**
 * Without `after` the field "Place after" is left as the dialog fills it. The dialog has to be
 * gone at the end, or it would lie over the next row to be pressed.
 */
async function move(page: Page, name: string, parent: string, after = ""): Promise<void> {
  await row(page, name).click();
  await dialog(page).getByLabel("Parent category").selectOption({ label: parent });
  if (after) await dialog(page).getByLabel("Place after").selectOption({ label: after });
  await press(page, "Save");
  await expect(dialog(page)).toHaveCount(0);
}

/**
 * The blank tells that a row is nested, not how deep: "l16" lies in "section2", which itself lies
 * in "section1", and both have one. Unlike the member's menu, the editor lists empty and hidden
 * categories too.
 */
const start = [
  ...["favoritesSection", "section1", " l12", " l15", " section2", " l16", "section3", "chatsSection", " l21"],
  ...["directMessagesSection", "hiddenSection", " l17", "loopsUnsorted", "c1", "pluginsUnsorted", "pl7"],
];

test("an administrator rearranges everybody's menu and saves it at once", async ({ page, service, signIn }) => {
  await signIn("sue");
  await openApp(page, "/");
  await page.getByRole("button", { name: "Edit menu" }).click();
  await expect(page).toHaveURL("/menuEditor");
  await expect(page).toHaveTitle(/Menu Editor - Acme/);
  // The first 16 rows are compared, and whatever follows them is left open.
  await expect.poll(async () => (await rows(page)).slice(0, start.length)).toEqual(start);
  // The ordinary menu stays in sight but must not take clicks, since following one of its links
  // would leave the editor.
  await expect(page.locator("#navWrapper")).toHaveCSS("pointer-events", "none");
  // Nothing has been changed yet, so there is nothing to save.
  await expect(saveChanges(page)).toHaveCount(0);

  await page.getByRole("button", { name: "Create a category" }).click();
  // A category without a name cannot be saved, so the button is missing until one is typed.
  await expect(dialog(page).getByRole("button", { name: "Save" })).toHaveCount(0);
  await dialog(page).getByLabel("Name").fill("Alpha");
  await press(page, "Save");
  await expect(toast(page)).toContainText("Your new category has been created!");
  // The list scrolls by itself, and the button has to stay fully in view in a low window as well
  // as in a high one.
  for (const height of [560, 800]) {
    await page.setViewportSize({ width: 1300, height });
    await expect(saveChanges(page)).toBeInViewport({ ratio: 1 });
  }
  // A new category goes to the top. Its key is made in the page and differs with each run, so it
  // is read here for the comparison with the request at the end.
  const [alpha = ""] = await rows(page);
  expect(alpha).toMatch(/^section\d{13}$/);

  await page.locator(".menuEditorPanel .menuScrollList").evaluate((list) => list.scrollTo(0, 2000));
  await row(page, "Road map").click();
  // The name of a room is not changed here, unlike that of a category; just its place is.
  await expect(dialog(page).getByLabel("Name")).toBeDisabled();
  await dialog(page).getByLabel("Parent category").selectOption({ label: "Projects" });
  await dialog(page).getByLabel("Place after").selectOption({ label: "Support desk" });
  await press(page, "Save");
  await expect(toast(page)).toContainText("The item has been updated!");
  await page.locator(".menuEditorPanel .menuScrollList").evaluate((list) => list.scrollTo(0, 0));
  await row(page, "Road map").click();
  // Opening the dialog again shows that the editor has kept the choices, though nothing has been
  // sent.
  await expect(choice(page, "Parent category")).toHaveText("Projects");
  await expect(choice(page, "Place after")).toHaveText("Support desk");
  // Another parent has other neighbours, and the former place does not come back with the former parent.
  await dialog(page).getByLabel("Parent category").selectOption({ label: "Archive" });
  await expect(dialog(page).getByLabel("Place after").locator("option")).toHaveText(["", "Old R&D #1"]);
  await dialog(page).getByLabel("Parent category").selectOption({ label: "Projects" });
  await expect(choice(page, "Place after")).toHaveText("");
  await press(page, "Close");

  await row(page, "Lunch chat").click();
  await press(page, "Hide From Menu");
  // Hiding is a move to the top of the hidden category, so "l21" comes before "l17", which was
  // there already.
  await expect.poll(async () => (await rows(page)).join()).toContain("hiddenSection, l21, l17");
  await row(page, "Lunch chat").click();
  await expect(choice(page, "Parent category")).toHaveText("Hidden");
  await expect(dialog(page).getByRole("button", { name: "Hide From Menu" })).toHaveCount(0);
  await press(page, "Close");

  // This row is one of the fixed categories, so the dialog offers neither a parent nor a way to
  // delete it.
  await row(page, "Team chat").click();
  await expect(dialog(page)).toContainText("This category cannot be nested or deleted");
  await expect(dialog(page).getByLabel("Parent category")).toHaveCount(0);
  await expect(dialog(page).getByRole("button", { name: "Delete" })).toHaveCount(0);
  await press(page, "Close");

  await row(page, "Projects").click();
  await press(page, "Delete");
  await expect(toast(page)).toContainText("The category has been removed");
  // The row that had the keyboard is gone, so the editor has it.
  await expect(editor(page)).toBeFocused();
  // Index 0 is the new category and is skipped. The entries of the deleted one take its place in
  // their old order, and the missing blanks show that they are now at the top level.
  await expect
    .poll(async () => (await rows(page)).slice(1, 6))
    .toEqual(["favoritesSection", "l12", "l15", "l30", "section2"]);
  await row(page, "Support desk").click();
  // The former parent no longer exists, so the dialog has to show no choice and not the name of a
  // deleted category.
  await expect(choice(page, "Parent category")).toHaveText("");
  await expect(choice(page, "Place after")).toHaveText("");
  await press(page, "Close");

  await saveChanges(page).click();
  await expect(dialog(page)).toContainText("Are You Sure?");
  await expect(dialog(page)).toContainText("This will update the global menu");
  // The first press merely asks. A request at this point would have changed the menu without
  // consent.
  expect(await saved(service)).toEqual([]);
  await press(page, "Confirm");
  await expect(page).toHaveURL("/");
  await expect(dialog(page)).toHaveCount(0);
  // One request carries all the edits. "l30" still names "section1" as its parent although the
  // same request removes that category, and nothing is sent for "l12", "l15" and "section2", which
  // the removal also moved.
  expect(await saved(service)).toEqual([
    {
      [alpha]: {
        ...{ key: alpha, itemType: "category", parent: "main", sortAfter: "top", action: "new" },
        timestamp: expect.any(Number),
        info: { title: "Alpha", sortAfter: "top", parent: "main", expand: 1, key: alpha, type: "category" },
      },
      l30: {
        ...{ key: "l30", itemType: "link", parent: "section1", sortAfter: "l15", action: "updated" },
        timestamp: expect.any(Number),
      },
      l21: {
        ...{ key: "l21", itemType: "link", parent: "hiddenSection", sortAfter: "top", action: "updated" },
        timestamp: expect.any(Number),
      },
      section1: { key: "section1", itemType: "category", action: "removed", timestamp: expect.any(Number) },
    },
  ]);
  // The menu shows what the service has stored, without empty categories and hidden entries.
  const menu = page.locator("#navView");
  await expect(menu.getByRole("button", { name: "Projects" })).toHaveCount(0);
  await expect(menu.getByRole("link", { name: "Lunch chat" })).toHaveCount(0);
  // The room had lain in the deleted category, so seeing it here shows that the removal did not
  // take it along.
  await expect(menu.getByRole("link", { name: "Support desk" })).toBeVisible();
  await expect(menu.getByRole("button", { name: "Archive", exact: true })).toBeVisible();
});

test("what could not be saved is still there to be saved", async ({ page, service, signIn, expectedErrors }) => {
  // The refused and aborted requests below leave errors behind that name this path, and these are
  // part of the test.
  expectedErrors.push(/menu\.json/);
  await signIn("alan");
  await openApp(page, "/menuEditor");
  await move(page, "Support desk", "Archive", "Old R&D #1");
  await saveChanges(page).click();
  const refuse = () => service.rule({ method: "PUT", path: "/menu.json", status: 500, json: { error: "no" } });
  // The present menu cannot be read, either.
  const cutOff = () => page.route("/menu.json", (route) => route.abort(), { times: 2 });
  // The same edit has to outlive two different failures in a row: an answer with an error, and a
  // connection that breaks.
  for (const spoil of [refuse, cutOff]) {
    await spoil();
    // The message of the first round may still be showing. Overwriting it makes sure that the
    // second round waits for a message of its own.
    await page.evaluate(() => ZELTO.y.errorMsg("Nothing yet"));
    await press(page, "Confirm");
    await expect(toast(page)).toContainText("We've encountered an issue saving your menu");
    // The question stays open after a failure, so the member can confirm again without repeating
    // the edit.
    await expect(dialog(page)).toContainText("This will update the global menu");
  }
  // Holding the answer keeps the first press busy while the second one arrives.
  await service.rule({ method: "PUT", path: "/menu.json", hold: "saving" });
  await dialog(page).getByRole("button", { name: "Confirm" }).dblclick();
  await service.release("saving");
  await expect(page).toHaveURL("/");
  // One request was refused, and one saved the menu: the second press of the double click sends nothing.
  expect(await saved(service)).toHaveLength(2);
  await page.locator("#navView").getByRole("button", { name: "Archive", exact: true }).click();
  // The move made before the failures is the one that finally reached the menu.
  await expect(page.locator('#navView [data-key="l15"]')).toHaveAttribute("data-parent", "section2");
});

test("edits wait until their administrator drops them", async ({ page, service, signIn }) => {
  await signIn("alan");
  // The start page is opened first so that going back from the editor has a place to lead to.
  await openApp(page, "/");
  await navigate(page, "/menuEditor");
  await row(page, "Empty").click();
  await dialog(page).getByLabel("Name").fill("Full");
  await press(page, "Save");
  // Both the ordinary menu and the editor have a field of this name, and the last one belongs to
  // the editor.
  await page.getByRole("textbox", { name: "Jump to" }).last().fill(" ROOM");
  await expect.poll(() => rows(page)).toEqual(["l17"]);
  await row(page, "Secret room").click();
  await expect(choice(page, "Parent category")).toHaveText("Hidden");
  await press(page, "Close");
  await page.goBack();
  await expect(page).toHaveURL("/");

  // The menu is changed in another window meanwhile, and loaded anew.
  await service.as("alan", "PUT", "/menu.json", {
    updates: { l12: { key: "l12", itemType: "link", parent: "section3", action: "updated", timestamp: 1 } },
  });
  // Waiting for the new parent makes sure that the page has loaded the changed menu before the
  // editor returns. The unsaved name must then survive that loading.
  await expect(page.locator('#navView [data-key="l12"]')).toHaveAttribute("data-parent", "section3");
  await page.goForward();
  await expect(row(page, "Full")).toBeVisible();
  // Edits are kept when the editor is left, but its search is not; an old filter would hide most
  // of the rows.
  await expect(page.getByRole("textbox", { name: "Jump to" }).last()).toHaveValue("");
  await page.getByRole("button", { name: "Cancel" }).click();
  await expect(page).toHaveURL("/");
  await navigate(page, "/menuEditor");
  // Opening the editor again after cancelling shows the stored name, so the edit is really gone
  // and not just out of sight.
  await expect(row(page, "Empty")).toBeVisible();
  await expect(saveChanges(page)).toHaveCount(0);
  // The change made directly at the service above does not appear in the log, so an empty list
  // means that the page itself has saved nothing.
  expect(await saved(service)).toEqual([]);
});

test("what is moved into a category that somebody else deletes stays in the menu", async ({
  page,
  service,
  signIn,
  elsewhere,
}) => {
  await signIn("alan");
  await openApp(page, "/menuEditor");
  // This edit stays unsaved in the first window while the second one deletes its target. The first
  // administrator then saves a move into a category that no longer exists.
  await move(page, "Projects", "Empty");
  const other = await elsewhere("sue");
  await openApp(other, "/menuEditor");
  await row(other, "Empty").click();
  await press(other, "Delete");
  await saveChanges(other).click();
  await press(other, "Confirm");
  await expect(other).toHaveURL("/");
  await expect(page.locator('#navView [data-key="section3"]')).toHaveCount(0);
  await saveChanges(page).click();
  await press(page, "Confirm");
  await expect(page).toHaveURL("/");
  // One request from each administrator: neither save was dropped or repeated because of the
  // other.
  expect(await saved(service)).toHaveLength(2);
  // "Archive" lies inside "Projects", so both would be lost if the moved category vanished
  // together with its new parent.
  for (const name of ["Projects", "Archive"]) {
    await expect(other.locator("#navView").getByRole("button", { name, exact: true })).toBeVisible();
  }
  await navigate(page, "/menuEditor");
  await expect(row(page, "Archive")).toBeVisible();
});

test("the editor's search leaves the member's own as it was", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/");
  const entries = page.locator("#navView [data-key]");
  await page.getByRole("textbox", { name: "Jump to" }).fill("desk");
  // One match here is the state that has to be found again after the editor has been used and
  // closed.
  await expect(entries).toHaveCount(1);
  await page.getByRole("button", { name: "Edit menu" }).click();
  // Looking inside the main area picks the editor's field, since the ordinary menu has one with
  // the same label.
  await page.getByRole("main").getByRole("textbox", { name: "Jump to" }).fill("hall");
  await expect.poll(() => rows(page)).toEqual(["l31"]);
  await page.getByRole("button", { name: "Cancel" }).click();
  await expect(entries).toHaveCount(1);
  await expect(entries).toContainText("Support desk");
});

test("a category does not go into itself", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/menuEditor");
  await expect(row(page, "Projects")).toBeVisible();
  await expectAccessible(page);
  await row(page, "Projects").click();
  // "Archive" lies within "Projects", so the first round tries a descendant and the second the
  // category itself. Either would cut the branch off from the rest of the menu.
  for (const parent of ["Archive", "Projects"]) {
    await dialog(page).getByLabel("Parent category").selectOption({ label: parent });
    // In the second round the alert of the first is still in the dialog until another parent is
    // chosen; the new choice has to clear it before anything is saved.
    await expect(dialog(page).getByRole("alert")).toHaveCount(0);
    await press(page, "Save");
    await expect(dialog(page).getByRole("alert")).toHaveText("A category cannot be placed inside itself");
  }
  await expectAccessible(page);
  await press(page, "Close");
  // Refused moves must not count as edits, so there is still nothing to save.
  await expect(saveChanges(page)).toHaveCount(0);
});

test("administrators of a team leave the menu as it is", async ({ page, signIn }) => {
  await signIn("tina");
  await openApp(page, "/");
  // Waiting for this button shows that the menu's controls are drawn. Without it, the missing
  // "Edit menu" below could simply mean that the page was not ready.
  await expect(page.getByRole("button", { name: "Collapse" })).toBeVisible();
  await expect(page.getByRole("button", { name: "Edit menu" })).toHaveCount(0);
});
