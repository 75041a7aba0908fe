/*
 * Drives the search tray in a browser against the local service, and reads most outcomes from the
 * page's address, since choices in the tray end up as parameters there. The short functions at the
 * top return locators, which look the element up anew at each use, so they stay valid when the
 * tray is closed, reopened or redrawn. Each test starts signed in as the same member with the same
 * settings, opens a page and only then touches the tray. Some tests also change or question the
 * service behind the page's back.
 */
import type { Page } from "@playwright/test";
import type { Form } from "../app/types/forms.ts";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import { offers } from "./selectBoxes.ts";

const tray = (page: Page) => page.locator("#searchTrayContainer");
/**
 * Without `exact`, the label would match any label that contains "type", in either case.
 */
const form = (page: Page) => tray(page).getByLabel("Type", { exact: true });
const words = (page: Page) => tray(page).getByRole("combobox", { name: /keywords/i });
const box = (page: Page, name: string) => tray(page).getByRole("checkbox", { name });
const sideTab = (page: Page) => page.locator(".tray-tab");
/**
 * The anchors shut out buttons that merely contain the word.
 */
const search = (page: Page) => tray(page).locator("button", { hasText: /^Search$/ });
const openTray = (page: Page) => page.locator("#searchIcon").click();

// The settings are in place before the member signs in, and so before a test opens its first page.
test.beforeEach(async ({ service, signIn }) => {
  await service.settings("tray");
  await signIn("peter");
});

test("the tray opens, searches, and opens again beside the results", async ({ page }) => {
  await openApp(page, "/");
  await openTray(page);
  await expect(words(page)).toBeFocused();
  await expect(form(page).locator("option:checked")).toHaveText("All");
  await expectAccessible(page);
  await search(page).click();
  // A string is compared with the whole address, so the order of the parameters counts, and so
  // does the empty `q=`.
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1");
  await expect(search(page)).toBeHidden();
  await expect(page.locator(".search-splash")).toBeVisible();
  await sideTab(page).click();
  await expect(search(page)).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(search(page)).toBeHidden();
});

test("results are sorted as the member likes, until the tray is cleared", async ({ page }) => {
  await openApp(page, "/");
  await openTray(page);
  await tray(page).getByRole("button", { name: "Most recent" }).click();
  // The sorting button searches by itself; nobody pressed Search. The choice then replaces
  // `adv_sort_relevance=1` and survives the next search by words.
  await expect(page).toHaveURL("/search?q=&most_recent=1");
  await words(page).fill("team lunch");
  await words(page).press("Enter");
  await expect(page).toHaveURL("/search?q=team%20lunch&most_recent=1");
  await expect(search(page)).toBeHidden();

  await sideTab(page).click();
  await tray(page).getByRole("button", { name: "Clear", exact: true }).first().click();
  await expect(page).toHaveURL("/search");
  await expect(words(page)).toHaveValue("");
  await words(page).click();
  // Clicking into the emptied box must not unfold a list of suggestions.
  await expect(tray(page).getByRole("combobox", { expanded: true })).toHaveCount(0);
  await tray(page).getByRole("button", { name: "Close" }).first().click();
  // Close takes the side tab away as well, whereas a search only folds the tray and leaves the tab
  // to reopen it.
  await expect(sideTab(page)).toHaveCount(0);
  await expect(search(page)).toBeHidden();
});

test("the results follow the filters of a form", async ({ page, service }) => {
  await openApp(page, "/");
  await openTray(page);
  // A list of texts fixes the number and order of the links too.
  await expect(tray(page).getByRole("link")).toHaveText(["Bookmarks", "Saved searches", "Featured posts"]);
  await words(page).fill("forgotten");
  await form(page).selectOption("Paint order");
  // "forgotten" was typed but never searched for, and choosing a form drops it: `q=` is empty.
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1&form_id_i=9");
  await expect(tray(page).getByRole("link")).toHaveCount(0);

  // Two quick ticks start one search.
  await box(page, "Red").evaluate((red: HTMLElement) => {
    // Both clicks happen within one script run in the page, so no time passes between them. Two
    // separate Playwright clicks would leave a gap in which a search for Red alone could start.
    red.click();
    document.querySelectorAll<HTMLElement>("#searchTray [name=color]")[1]?.click();
  });
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1&color=,Red,Blue&form_id_i=9");
  // The `&` right after Red matters: `color=,Red,Blue&` does not match, so only a search for Red
  // alone would be caught. The address has settled by now, so such a search would be in the log.
  expect((await service.asked("/search")).filter((address) => /color=,Red&/.test(address))).toEqual([]);
  await box(page, "Red").uncheck();
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1&color=,Blue&form_id_i=9");
  await expect(page.locator(".postListInner")).toHaveCount(1);

  const from = tray(page).getByLabel("Ordered On Min");
  await from.fill("03/04/2021");
  // Leaving the field is what applies the date. 03/04/2021 is read month first and becomes
  // 2021-03-04, with `*` as the open end of the range.
  await from.press("Tab");
  await expect(page).toHaveURL(/color=,Blue&ordered_on=\[2021-03-04%20TO%20\*\]&form_id_i=9$/);
  await from.fill("");
  await from.press("Tab");
  // An emptied date removes its parameter altogether instead of leaving an empty range.
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1&color=,Blue&form_id_i=9");
  // The form has a number as the "values" of this field.
  await box(page, "Rush Order").check();
  await expect(page).toHaveURL(/&rush=1&form_id_i=9$/);

  await form(page).selectOption("Ticket");
  await words(page).fill("printer");
  await box(page, "Open").check();
  // The new form drops the old one's color and rush filters. Unlike "forgotten" above, "printer"
  // was typed after the form was chosen, so the search started by ticking Open carries it along.
  await expect(page).toHaveURL("/search?q=printer&urgency=||&adv_sort_relevance=1&ticket_status=Open&form_id_i=7");
});

test("an address fills the tray, and its advanced options keep their values when they are shut", async ({ page }) => {
  await openApp(page, "/search?q=budget&adv_members=12&txt_adv_members=Ann&adv_include_archived=1");
  await openTray(page);
  const advanced = tray(page).getByRole("button", { name: "Advanced options" });
  await advanced.click();
  await expect(words(page)).toHaveValue("budget");
  await expect(box(page, "Include archived")).toBeChecked();
  // The item's text is read in one piece, with a letter "A" in front of the name "Ann".
  await expect(tray(page).locator(".ts-wrapper .item")).toHaveText("AAnn");
  await expect(box(page, "Search in all rooms")).toHaveCount(0);

  await tray(page).getByText("Has Attachments").click();
  // A click on the text alone does not tick the box.
  await expect(box(page, "Has Attachments")).not.toBeChecked();
  await box(page, "Has Attachments").check();
  // The label belongs to the tick box and to the select box after it, hence `last()`.
  await tray(page).getByLabel("Has Attachments").last().selectOption("Videos");
  // Shuts the options before searching; their values must still reach the address.
  await advanced.click();
  await search(page).click();
  const address =
    "/search?q=budget&adv_members=12&txt_adv_members=Ann&adv_sort_relevance=1&adv_include_archived=1&adv_has_video=1";
  await expect(page).toHaveURL(address);
  await sideTab(page).click();
  await advanced.click();
  await expect(tray(page).getByLabel("Has Attachments").last()).toHaveValue("adv_has_video");
});

test.describe("while the service fails", () => {
  test.use({ expectedErrors: [/500/] });

  test("what was picked stays, and the reason shows", async ({ page, service }) => {
    await openApp(page, "/");
    await openTray(page);
    await tray(page).getByRole("button", { name: "Advanced options" }).click();
    const rooms = tray(page).getByRole("combobox", { name: "Rooms" });
    await rooms.pressSequentially("R&D");
    await offers(page).filter({ hasText: /^R&D$/ }).click();
    // The rule comes after the first pick, so that the lookup for "R&D" succeeds and the one
    // started by "x" fails.
    await service.rule({ path: "/search.json", status: 500, json: { error: "Nobody is looking" } });
    await rooms.pressSequentially("x");
    await expect(toast(page)).toContainText("Nobody is looking");
    await search(page).click();
    // The room's `&` is written as `%26`; a bare one would end the parameter after "R".
    await expect(page).toHaveURL("/search?q=&adv_loops=2&txt_adv_loops=R%26D&adv_sort_relevance=1");
  });
});

test("a suggestion is opened at once, and the words come back when it is taken away", async ({ page }) => {
  await openApp(page, "/");
  await openTray(page);
  await words(page).fill("quarter");
  await page.getByRole("option", { name: "Quarterly report" }).click();
  await expect(page).toHaveURL(/\/posts\/345/);
  await sideTab(page).click();
  // One Backspace removes the chosen suggestion whole, brings back what was typed before it, and
  // searches for that.
  await words(page).press("Backspace");
  await expect(words(page)).toHaveValue("quarter");
  await expect(page).toHaveURL("/search?q=quarter&adv_sort_relevance=1");
  await tray(page).getByTitle("Clear").click();
  await expect(words(page)).toHaveValue("");
});

test("on a phone the tray gives way to what was found", async ({ page }) => {
  // The size is set before the page opens, so the page is narrow from its first drawing.
  await page.setViewportSize({ width: 400, height: 800 });
  await openApp(page, "/");
  await openTray(page);
  await search(page).click();
  await expect(page).toHaveURL("/search?q=&adv_sort_relevance=1");
  await expect(sideTab(page)).toBeHidden();
  // Being visible is not enough here: the first result must lie within the screen without
  // scrolling.
  await expect(page.locator(".postListInner").first()).toBeInViewport();
  await openTray(page);
  await tray(page).getByRole("link", { name: "Saved searches" }).click();
  await expect(page).toHaveURL("/subscribed");
  await expect(search(page)).toBeHidden();
});

test("the filters follow a form that others change", async ({ page, service }) => {
  await openApp(page, "/");
  await openTray(page);
  await form(page).selectOption("Paint order");
  await box(page, "Red").check();
  await page.keyboard.press("Escape");
  const { answer } = (await service.as("sue", "GET", "/forms/9")) as { answer: { forms: Form[] } };
  const color = answer.forms[0]?.fields.find(({ name }) => name === "color");
  // The field is sent back whole with only its choices changed, so Red is no longer among them.
  await service.as("sue", "PUT", "/forms/9", { fields: [{ ...color, values: "Crimson,Blue" }] });
  await sideTab(page).click();
  await expect(box(page, "Crimson")).toBeVisible();
  // The results are still those for the old choice, until it is taken back.
  await box(page, "Red").click();
  // Red was shown only because it was still chosen. The step before uses `click()`, since
  // `uncheck()` would afterwards verify a box that has gone.
  await expect(box(page, "Red")).toHaveCount(0);
});
