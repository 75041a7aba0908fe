/*
 * Walks through the app by keyboard, on narrow and wide windows, and checks where the focus goes
 * when menus and editors open, close or are left; the last tests check that what lies over a page
 * goes away with it. Tests that depend on a width set it before the app opens. Keys go to whatever
 * has the focus, so the checks between them also keep the steps in order.
 */
import type { Page } from "@playwright/test";
import { expect, navigate, openApp, test } from "./harness.ts";

const focused = (page: Page) =>
  page.evaluate(() => {
    const element = document.activeElement as HTMLElement;
    const { x, y, width, height } = element.getBoundingClientRect();
    // Finds what is on top at the middle of the focused element. A point outside the window gives
    // null, which would count as covered, so y is kept above the lower edge: a box 2000 px high
    // from y 0 in a window of 800 is probed at 799 and not at 1000.
    const shown = document.elementFromPoint(x + width / 2, Math.min(y + height / 2, innerHeight - 1));
    // Behind its last control some browsers take the keyboard themselves.
    const isCovered = document.hasFocus() && !element.contains(shown);
    return { name: element.textContent || element.getAttribute("aria-label"), isCovered };
  });

for (const width of [400, 1300]) {
  test(`a member signs out by keyboard alone, ${width} px wide`, async ({ page, signIn }) => {
    // Some browsers take half a second for each press.
    test.slow();
    await page.setViewportSize({ width, height: 800 });
    await signIn("peter");
    await openApp(page, "/");
    const avatar = page.getByRole("button", { name: "My settings" });
    const isThere = () => avatar.evaluate((button) => button === document.activeElement);
    // How many controls come before the avatar is left open, up to 100. If the loop runs out
    // nothing fails here, but the menu below does not open.
    for (let step = 0; step < 100 && !(await isThere()); step++) await page.keyboard.press("Tab");
    await page.keyboard.press("Enter");
    const menu = page.locator("#userOptionsMenu");
    await expect(menu.getByRole("button").first()).toBeFocused();
    await page.keyboard.press("Escape");
    await expect(menu).toHaveCount(0);
    await expect(avatar).toBeFocused();
    await page.keyboard.press("Enter");
    // From the first entry, where the focus lands on opening, the arrow wraps round to Log out.
    await page.keyboard.press("ArrowUp");
    await expect(page.getByRole("button", { name: "Log out" })).toBeFocused();
    await page.keyboard.press("Enter");
    await expect(page.getByPlaceholder("Email or Username")).toBeVisible();
  });
}

for (const width of [400, 900]) {
  test(`the keyboard reaches what is shown, and nothing under it, ${width} px wide`, async ({ page, signIn }) => {
    await page.setViewportSize({ width, height: 800 });
    await signIn("peter");
    await openApp(page, "/");
    // Post 350 has no new comments: posts that have some scroll to them.
    for (const address of ["/", "/posts/350"]) {
      await navigate(page, address);
      await page.waitForTimeout(300);
      for (let step = 0; step < 12; step++) {
        await page.keyboard.press("Tab");
        // Polled, so that a page that is still moving after the key gets time to settle.
        await expect.poll(() => focused(page)).toMatchObject({ isCovered: false });
      }
    }
  });
}

test("from a list of actions Tab leads on, and not back into the list that closes", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, "/posts/345");
  await page.locator("#postActionOpen").press("Enter");
  await expect(page.locator("#postActionHistory")).toBeFocused();
  await page.keyboard.press("Tab");
  await expect(page.locator("#postAuthor")).toBeFocused();
});

test("a phone's menu takes the keyboard, and Escape gives it back", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  const toggle = page.getByRole("button", { name: "Expand menu" });
  const home = page.locator('#navView [data-key="yh"] a');
  await expect(home).toBeAttached();
  await toggle.press("Enter");
  await expect(home).toBeFocused();
  // One step back from the first link lies the field that takes the typed text. That is why two
  // Escapes are needed: one for the field, one for the menu.
  await page.keyboard.press("Shift+Tab");
  await page.keyboard.type("road");
  // The first Escape only empties the field.
  await page.keyboard.press("Escape");
  await expect(page.getByRole("textbox", { name: "Jump to" })).toHaveValue("");
  await expect(page.locator("#menuShade")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(page.locator("#menuShade")).toBeHidden();
  await expect(toggle).toBeFocused();
});

test("a post editor that covers a phone's panes keeps the keyboard", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/2/posts");
  await page.locator("#headerNewPost").click();
  await expect(page.locator("#postEditTrayBox")).toBeFocused();
  await expect(page.locator("#postSave")).toBeVisible();
  await page.keyboard.press("Shift+Tab");
  // The focus goes round inside the editor: back from its box to the save button, and on from
  // there to the tab, without touching the panes underneath.
  await expect(page.locator("#postSave")).toBeFocused();
  await page.keyboard.press("Tab");
  await expect(page.locator("#postTab")).toBeFocused();
});

test("a phone's open menu shows all of itself when the phone is turned", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  await page.getByRole("button", { name: "Expand menu" }).click();
  await expect(page.locator("#menuShade")).toBeVisible();
  await page.setViewportSize({ width: 700, height: 400 });
  // In a window 700 px wide the panel starts at 602, which leaves 98 px of it beside the menu, so
  // its place has to be worked out anew after the turn.
  await expect.poll(() => page.locator("#mainPanel").evaluate((panel) => panel.getBoundingClientRect().left)).toBe(602);
});

test("beside a phone's open menu a tap only closes it", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/tasks");
  await page.getByRole("button", { name: "Expand menu" }).click();
  await expect(page.locator("#menuShade")).toBeVisible();
  await page.waitForTimeout(300);
  // The point lies 15 px from the right edge, beside the menu. The pause before it lets the menu
  // finish opening, or the tap could land on something else.
  await page.mouse.click(385, 400);
  await expect(page.locator("#menuShade")).toBeHidden();
  await expect(page).toHaveURL("/tasks");
});

test("a question about a place goes with it", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await navigate(page, "/loops/12/posts");
  // The answer leaves a mark on `window`, so that the end of the test can tell a question that was
  // merely closed from one that was taken as a Yes.
  await page.evaluate(() =>
    ZELTO.y.confirmMsg("Delete the post?", "", "Yes", () => Object.assign(window, { gone: 1 })),
  );
  await expect(page.locator("#confirmMsg")).toBeVisible();
  await page.goBack();
  await expect(page.locator("#confirmMsg")).toBeHidden();
  expect(await page.evaluate(() => "gone" in window)).toBe(false);
});

test("a list of actions goes with the place where it was opened", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await navigate(page, "/loops/12/posts");
  await page.getByRole("button", { name: "My settings" }).click();
  await expect(page.locator("#userOptionsMenu")).toBeVisible();
  await page.goBack();
  // Asks for no element at all and not for a hidden one: the list has to be gone from the
  // document.
  await expect(page.locator("#userOptionsMenu")).toHaveCount(0);
});
