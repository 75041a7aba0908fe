/*
 * Checks the navigation menu as members see it: its order, favourites, categories, search, unread
 * and presence marks, and its behaviour in narrow and wide windows. Most of the comparisons read
 * the row keys from the screen, sorted by position, and hold them against one expected list.
 * Changes are made in the page, in a second window or directly at the service, and the tests then
 * look at the rows, at the requests the service has logged, or at both. Rules that delay or break
 * an answer are set before the page that needs them is opened.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const rows = (page: Page) => page.locator("#navView [data-key]");
const row = (page: Page, key: string) => page.locator(`#navView [data-key="${key}"]`);
/**
 * Rows are ordered by their position on the screen, since their order in the document need not be
 * the same. The read does not wait for anything, so callers poll it unless the menu has already
 * settled.
 */
const keys = (page: Page) =>
  rows(page).evaluateAll((all) =>
    all
      .map((element) => ({ key: element.getAttribute("data-key"), top: element.getBoundingClientRect().top }))
      .sort((one, other) => one.top - other.top)
      .map(({ key }) => key),
  );
const jumpTo = (page: Page) => page.getByRole("textbox", { name: "Jump to" });

/**
 * The untouched menu of peter. Positions matter to the star test: "section1" is at index 6 and
 * "l15" at index 7.
 */
const everything = [
  ...["yh", "ynf", "yu", "yd", "favoritesSection", "l12", "section1", "l15", "section2"],
  ...["chatsSection", "l21", "directMessagesSection", "c1", "pl7", "section4", "l30", "l31", "l32"],
];

test("the menu shows its shape, and then everything in its order", async ({ page, service, signIn }) => {
  await signIn("peter");
  await service.rule({ path: "/menu.json", hold: "menu" });
  await openApp(page, "/");
  // The answer is still held here, so the placeholders cannot be replaced before they are counted.
  await expect(page.locator(".menuPlaceholder > *")).toHaveCount(30);
  await service.release("menu");
  await expect.poll(() => keys(page)).toEqual(everything);
  await expect(row(page, "l12")).toContainText("Sales <North>");
  await expectAccessible(page);
});

test.describe("when the first menu cannot be had", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("it says so, and can be asked for again", async ({ page, service, signIn }) => {
    await signIn("peter");
    await service.rule({ path: "/menu.json", status: 500, json: { error: "Broken" } });
    await openApp(page, "/");
    // The rule has to be spent by the first request, since this second one is expected to bring
    // the full menu.
    await page.locator("#navView").getByRole("button", { name: "Reload" }).click();
    await expect.poll(() => keys(page)).toEqual(everything);
  });
});

test("a star moves a room to the favourites and back", async ({ page, service, signIn }) => {
  await signIn("peter");
  await page.goto("/");
  const star = row(page, "l15").getByRole("button");
  await row(page, "l15").hover();
  await star.click();
  await expect(toast(page)).toContainText("Added to favorites");
  // Taking out index 7 and inserting at index 6 puts "l15" behind "l12" and before "section1",
  // which makes it the last of the favourites.
  const moved = everything.toSpliced(7, 1).toSpliced(6, 0, "l15");
  await expect.poll(() => keys(page)).toEqual(moved);
  // The star sits in a row that is also a link, and pressing it must not open the room.
  await expect(page).toHaveURL("/");
  const sent = () => service.log("/favorites/1/menu.json");
  await expect
    .poll(async () => (await sent()).map(({ method, body }) => [method, body]))
    .toEqual([["PUT", '{"linkKey":"l15"}']]);

  // After a reload the page knows only what the service has stored, so this shows that the
  // favourite was really saved.
  await page.reload();
  await expect.poll(() => keys(page)).toEqual(moved);
  await star.click();
  await expect(toast(page)).toContainText("Removed from favorites");
  await expect.poll(() => keys(page)).toEqual(everything);
});

test("a star that is set in two windows is set", async ({ page, service, signIn, elsewhere }) => {
  await signIn("peter");
  await openApp(page, "/");
  const other = await elsewhere("peter");
  await openApp(other, "/");
  for (const window of [page, other]) {
    await row(window, "l15").hover();
    await row(window, "l15").getByRole("button").click();
    await expect(toast(window)).toContainText("Added to favorites");
    // The log keeps earlier requests, so a count of 1 in the second round means that the second
    // window's press has added none.
    await expect.poll(() => service.log("/favorites/1/menu.json")).toHaveLength(1);
  }
  // A surplus request could still be under way when the count above is right, so the network has
  // to fall quiet before the last count.
  await page.waitForLoadState("networkidle");
  await other.reload();
  await expect.poll(async () => (await keys(other)).slice(0, 8)).toContain("l15");
  expect(await service.log("/favorites/1/menu.json")).toHaveLength(1);
});

test("the twenty-first favourite is refused", async ({ page, service, signIn }) => {
  // The loop sets nineteen favourites, x1 to x19. With "l12", which is there from the start, that
  // makes twenty, so "l15" would be the twenty-first.
  for (let i = 1; i < 20; i += 1) await service.as("peter", "PUT", "/favorites/1/menu.json", { linkKey: `x${i}` });
  await signIn("peter");
  await page.goto("/");
  await row(page, "l15").getByRole("button").click();
  await expect(page.getByRole("dialog")).toContainText("Too many favorites");
  expect(await service.log("/favorites")).toEqual([]);
});

test("a category stays as the member left it", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.getByRole("button", { name: "Archive", exact: true }).click();
  await expect(row(page, "l16")).toContainText("Old R&D #1");
  await expect(page.locator(".nestedTreeLine")).toHaveCount(5);
  await expect
    .poll(async () => (await service.log("/category")).map(({ body }) => body))
    .toEqual(['{"categoryKey":"section2","update":{"expand":1}}']);
  // Opening the page anew shows that the open category was stored and not just drawn.
  await openApp(page, "/");
  await expect(row(page, "l16")).toBeVisible();

  // In another window the member closes the category, and leaves a room.
  await service.as("peter", "PUT", "/category/1/menu.json", { categoryKey: "section2", update: { expand: 0 } });
  await service.as("peter", "DELETE", "/loops/15/members/5");
  // The room is left after the category was closed at the service. Once its row has gone, the page
  // has taken in a later change, and the open category below has withstood the update.
  await expect(row(page, "l15")).toHaveCount(0);
  await expect(row(page, "l16")).toBeVisible();
});

test("members jump to an entry by typing its name", async ({ page, signIn }) => {
  await signIn("peter");
  await page.goto("/");
  await expect(row(page, "yh")).toBeVisible();
  // Measures inside the page how long the filter takes to follow the typing, so that delays of the
  // test's own connection do not count.
  await jumpTo(page).evaluate((field) => {
    field.addEventListener("input", ({ timeStamp }) => {
      const stop = ZELTO.store.subscribe(() => {
        if (!ZELTO.store.getState().menu.filterView) return;
        stop();
        // The time stamp of the event and `performance.now()` count from the same origin, so their
        // difference is the waiting time in milliseconds.
        field.dataset.waited = String(performance.now() - timeStamp);
      });
    });
  });
  // Blanks around the word and capitals make no difference. The match "l17" is missing from
  // `everything`, so the search also finds entries that the menu does not show.
  await jumpTo(page).fill(" ROOM ");
  await expect.poll(() => keys(page)).toEqual(["l17"]);
  // The filter has to hold back for about half a second after typing; 490 leaves a little room for
  // rounding.
  expect(Number(await jumpTo(page).getAttribute("data-waited"))).toBeGreaterThan(490);
  await page.getByRole("button", { name: "Show all" }).click();
  await expect.poll(() => keys(page)).toEqual(everything);
  await expect(jumpTo(page)).toHaveValue("");

  await jumpTo(page).fill("zzz");
  await expect.poll(() => keys(page)).toEqual([]);
  // Words that were typed just before do not filter the menu after it was cleared.
  await jumpTo(page).fill("room");
  await page.getByRole("button", { name: "Clear" }).click();
  // This is longer than the delay of the filter, so a leftover one would have struck by now.
  await page.waitForTimeout(700);
  expect(await keys(page)).toEqual(everything);
});

test("marks say what is unread and who is there", async ({ page, service, signIn, elsewhere }) => {
  await signIn("peter");
  await openApp(page, "/");
  const unread = row(page, "l30").locator(".unreadCountBubble");
  await expect(unread).toHaveText("99+");
  // The request does not come from the page, so the bubble can only vanish if the page is told
  // about the change.
  await service.as("peter", "POST", "/tracking_read_posts.json?read_type=mark_all_viewed_in_loop&loop_id=30");
  await expect(unread).toHaveCount(0);

  const dot = row(page, "l21").locator(".presenceBubble");
  // Without this check, the dot seen below might have been there before ann came.
  await expect(dot).toHaveCount(0);
  const other = await elsewhere("ann");
  await openApp(other, "/");
  await expect(dot).toBeVisible();
  // Members who come later also see who is there, and who leaves.
  await openApp(page, "/");
  await expect(dot).toBeVisible();
  // The page tells who it is a moment after it is connected, and hears of nobody before.
  await page.waitForTimeout(500);
  await other.close();
  await expect(dot).toHaveCount(0);
});

test("entries lead to their places", async ({ page, signIn }) => {
  await signIn("peter");
  await page.goto("/");
  for (const [key, path] of [
    ["l21", "/rooms/21/chat"],
    ["l30", "/loops/30/posts"],
    ["pl7", "/pl7/Time-Sheets"],
  ] as const) {
    await row(page, key).click({ position: { x: 150, y: 5 } });
    await expect(page).toHaveURL(path);
    await expect(row(page, key)).toHaveCSS("background-color", "rgb(38, 143, 206)");
    // One marked entry means that the mark has also left the entry visited before.
    await expect(page.locator("#navView [aria-current]")).toHaveCount(1);
  }
  await expect(row(page, "favoritesSection").getByRole("button")).toHaveCount(1);
  await row(page, "directMessagesSection").getByRole("button", { name: "New direct message" }).click();
  await expect(page.getByRole("dialog")).toContainText("New direct message");
  await page.getByRole("dialog").getByRole("button", { name: "Close" }).click();
  await row(page, "section1").getByRole("button", { name: "Create a room" }).click();
  await expect(page).toHaveURL("/rooms");
  // The button sits in the heading of a category. Its press must not fold the category, so the
  // room inside is still there.
  await expect(row(page, "l15")).toBeVisible();
});

test("the buttons of a row stay in reach, however long its name is", async ({ page, service, signIn }) => {
  // Eight times ten characters make a name of 80, too long for the row.
  await service.data("rooms", 15, { name: "Wide room ".repeat(8) });
  await signIn("peter");
  for (const width of [400, 1300]) {
    await page.setViewportSize({ width, height: 800 });
    await page.goto("/");
    if (width === 400) await page.getByRole("button", { name: "Expand menu" }).click();
    // The click fails if the long name has pushed the button out of reach or covers it.
    await row(page, "l15").getByRole("button").click();
    // The favourite set in the first round is still set in the second, so the message is first
    // about adding and then about removing. The word they share fits both.
    await expect(toast(page)).toContainText("favorites");
    await toast(page).click();
  }
});

test("on a phone the menu has no lock, and its stars always show", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("alan");
  await page.goto("/");
  await page.getByRole("button", { name: "Expand menu" }).click();
  // Nothing hovers over the row here, so the star has to be visible by itself.
  await expect(row(page, "l30").getByRole("button")).toHaveCSS("opacity", "0.7");
  for (const name of ["Collapse menu", "Edit menu"]) await expect(page.getByRole("button", { name })).toHaveCount(0);
  // The same page in a wide window finds its menu held open.
  await page.setViewportSize({ width: 1300, height: 800 });
  await expect(page.getByRole("button", { name: "Edit menu" })).toBeVisible();
  // The left edge of the main panel at 280 pixels shows that the open menu pushes the content
  // aside and does not cover it.
  await expect.poll(() => page.locator("#mainPanel").evaluate((pane) => pane.getBoundingClientRect().left)).toBe(280);
});

test("an entry opens in another tab for whoever holds Ctrl", async ({ page, context, signIn }) => {
  await signIn("peter");
  await page.goto("/");
  // The listener has to be there before the click, or a quickly opened tab would be missed.
  const opened = context.waitForEvent("page");
  await row(page, "l15")
    .getByRole("link")
    .click({ modifiers: ["Control"] });
  await expect(await opened).toHaveURL("/loops/15/posts");
  await expect(page).toHaveURL("/");
  // The rows of a list do so as well: a room's row by the address of the room.
  await page.evaluate(() => ZELTO.appRouter.navigate("/loops", { trigger: true }));
  const rows = page.locator("#postList .postListItem");
  const another = context.waitForEvent("page");
  await rows.filter({ hasText: "Support desk" }).click({ modifiers: ["Shift"] });
  await expect(await another).toHaveURL("/loops/15/posts");
  const third = context.waitForEvent("page");
  await rows.filter({ hasText: "Support desk" }).click({ button: "middle" });
  await expect(await third).toHaveURL("/loops/15/posts");
  await expect(page).toHaveURL("/loops");
});

test("a member's settings can hold the menu open from the start", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // Waiting starts before the saving, since a fast answer could otherwise slip by. Reopening the
  // page before that answer could cut the request off.
  const saved = page.waitForResponse("**/client/1/member_settings.json");
  await page.evaluate(() => ZELTO.settings.set("client.mlock", 1).save());
  await saved;
  await openApp(page, "/");
  expect(await page.evaluate(() => [ZELTO.tweens.navFreeze, ZELTO.leftMenuLock.locked])).toEqual([1, true]);
});
