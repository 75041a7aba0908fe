/*
 * The older menu and its editor are brought into the page by the tests themselves: the editor
 * through loadEditor, the menu by putting its markup where the newer component was. What they do
 * is read both from the page and from the state on ZELTO, such as navItems, leftMenuLock and
 * tweens. The last test calls the menu's methods without that markup and compares this state
 * before and after.
 */
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

// The editor's first save is refused on purpose, and the browser logs that answer as an error.
test.use({ expectedErrors: [/Failed to load resource/] });

test("the older menu is arranged by plug-in code that opens its editor", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const editor = page.getByRole("dialog", { name: "Menu Editor" });
  // Gives the names of the visible rows from top to bottom, with categories and their entries in
  // one flat list.
  const titles = () => editor.locator(".navEditRow:visible span").allTextContents();
  const save = editor.getByRole("button", { name: "Save Changes" });
  await page.evaluate(() => ZELTO.navEditorView.loadEditor());
  await expect(editor).toBeVisible();
  // Nothing has been changed yet, so there is nothing to save.
  await expect(save).toBeHidden();
  await expectAccessible(page);

  await editor.getByRole("button", { name: "Create a New Category" }).click();
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  await expect(toast(page)).toContainText("Name is required");
  // The name holds a tag to show that it is treated as text: it must come back from the row letter
  // by letter.
  await editor.getByLabel("Name").fill("Places <b>");
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  // Reading the titles does not wait for the page, so it is repeated until the new category stands
  // first.
  await expect.poll(async () => (await titles())[0]).toBe("Places <b>");

  // A tap beside the dialog leaves what is typed, and the end of a category cannot be chosen.
  await editor.getByRole("button", { name: "Edit Places <b>" }).click();
  await editor.getByLabel("Name").fill("Offices");
  await editor.locator(".navEditRow", { hasText: "Home" }).click({ position: { x: 90, y: 10 } });
  await expect(editor.getByLabel("Name")).toHaveValue("Offices");
  // Drops the new name "Offices". The category is chosen below under its old one.
  await page.keyboard.press("Escape");
  await editor.locator(".dragLock").first().dblclick();
  await expect(editor.getByLabel("Name")).toHaveCount(0);

  await editor.getByRole("button", { name: "Edit Support desk" }).click();
  await editor.getByLabel("Parent Category").selectOption("Places <b>");
  await editor.getByRole("button", { name: "Save", exact: true }).click();
  // An entry that is given a parent moves to the place directly under it.
  await expect.poll(async () => (await titles()).slice(0, 2)).toEqual(["Places <b>", "Support desk"]);

  // The room is dragged out of its category, to below the end of it.
  await editor.locator(".navEditRow", { hasText: "Support desk" }).hover({ position: { x: 90, y: 10 } });
  // Measured before the button goes down, since the row moves once it is dragged.
  const box = await editor.locator(".navEditRow", { hasText: "Support desk" }).boundingBox();
  await page.mouse.down();
  // The pointer goes down in small moves, so that the drag is noticed and followed. With the row's
  // top at 200 it passes 220, 240, 260 and 280.
  for (const step of [10, 30, 50, 70])
    await page.mouse.move((box?.x ?? 0) + 90, (box?.y ?? 0) + 10 + step, { steps: 3 });
  await page.mouse.up();
  // The placeholder is gone once the row has been dropped, and only then may the order be saved.
  await expect(page.locator("#listItemPlaceholder")).toHaveCount(0);

  // Refuses one save only. The editor stays open with the arrangement in it, so the second click
  // can send the same again.
  await service.rule({ path: "/side_menu/0/member_settings", status: 500, json: { error: "Not now" }, times: 1 });
  await save.click();
  await expect(toast(page)).toContainText("Not now");
  await save.click();
  await expect(editor).toBeHidden();
  // "l15" is the entry of the support desk. A parent of "0" means that it lies in no category, so
  // the drag has undone the choice made above.
  const place = () => page.evaluate(() => ZELTO.navItems.get("l15")?.get("parent"));
  await expect.poll(place).toBe("0");
  await page.reload();
  await expect.poll(() => page.evaluate(() => JSON.stringify(ZELTO.userMenuSettings))).toContain("Places <b>");
});

test.describe("in the page of an organisation", () => {
  /** The older menu as it is in the frame's template, where the newer menu takes its place. */
  const markup = `<div id="navViewContent">
    <div id="navLinkApp">
      <div id="menuLock" class="unlocked">
        <i id="mLLocked" class="fa fa-lock"></i><i id="mLUnlocked" class="fa fa-unlock"></i>
        <div id="menuLockToggle" class="toggleSwitch"><div class="toggleSwitchKnob"></div></div>
      </div>
      <i id="appSettingsLink" class="fa fa-pencil"></i>
    </div>
    <form id="leftNavQuickBox">
      <div id="searchMenuIconContainer"><i id="searchMenuIcon" class="fa fa-search"></i></div>
      <input id="leftNavAuto" type="text" placeholder="Jump to">
      <i id="leftNavX" class="fa fa-times"></i>
    </form>
    <div id="leftNavAutoSearch"></div>
    <div id="leftNavLinks"></div>
  </div>`;

  // The order matters: the newer menu is taken out first, then the older markup is put in, and
  // only then can render find its elements. The markup is passed as an argument because the
  // function runs in the browser.
  test.beforeEach(async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/");
    await page.evaluate((older) => {
      ZELTO.y.unmountComponent("#navView");
      document.getElementById("navView")?.insertAdjacentHTML("afterbegin", older);
      ZELTO.appView.navView.render();
    }, markup);
    // Ends the preparation only when the entries are drawn, so the tests can use them straight
    // away.
    await expect(page.locator("#navLinkl12")).toBeVisible();
  });

  test("the older menu leads to rooms, folds its sections and says what is new", async ({ page, service }) => {
    const room = page.locator("#navLinkl12");
    const bubble = page.locator("#navLinkl12Bubble");
    const rooms = page.locator("#loopsNavHeader");
    await expect(bubble.locator(".crossFade")).toHaveText("4");
    await expect(rooms).toHaveClass(/ updates/);
    // Sent from outside the page, so the bubble has to go without a click or a reload.
    await service.as("peter", "POST", "/tracking_read_posts.json?read_type=mark_all_viewed_in_loop&loop_id=12");
    await expect(bubble).toBeHidden();
    await room.click();
    await expect(page).toHaveURL("/tasks/12/posts?tab=tasks");
    await expect(room).toHaveClass(/navSelected/);
    await expect(page.locator("#postListLoading")).toBeHidden();

    const dot = page.locator("#navLinkl21OnlineBubble");
    await expect(dot).toBeHidden();
    // Peter, who is user 5, is told that user 12 is online. The loop_id "21" leads to the dot at
    // the entry "l21".
    const payload = { user_id: 12, current_socket_id: "phone", loop_id: "21" };
    await service.socket({ to: 5, event: "online_checkin", payload });
    await expect(dot).toBeVisible();

    // The child selectors keep to the section's own title and pass over headers deeper inside.
    const title = rooms.locator("> .navSectionHeader > .navHeaderTitle");
    await title.click();
    await expect(room).toBeHidden();
    await expect(title).toHaveAttribute("aria-expanded", "false");
    await expectAccessible(page);
    // The title has to work from the keyboard as well, here to unfold what the click has folded.
    await title.press("Enter");
    await expect(room).toBeVisible();
    await rooms.getByTitle("Create New Room").click();
    await expect(page).toHaveURL("/rooms");
    // The button lies in the section's header, but a click on it must not fold the section.
    await expect(room).toBeVisible();
  });

  test("the older menu is searched, and held open by its lock", async ({ page }) => {
    const filter = page.getByPlaceholder("Jump to");
    const found = page.locator("#leftNavAutoSearch .navLink");
    // Capitals and half a word are enough: "SUPPORT D" finds "Support desk".
    await filter.fill("SUPPORT D");
    await expect(found).toHaveCount(1);
    await found.click();
    await expect(page).toHaveURL(/\/15\/posts/);
    // The entry of what is shown is marked, wherever the member came from.
    await filter.fill("");
    // Looks only in the menu proper, not among the search results, which are in a box of their
    // own.
    const marked = page.locator("#leftNavLinks .navSelected");
    await expect(marked).toContainText("Support desk");
    await navigate(page, "/rooms/21/chat");
    await expect(marked).toContainText("Lunch chat");
    await navigate(page, "/calendar");
    await expect(marked).toHaveText("Calendar");
    await filter.fill("<b>No");
    await expect(page.locator("#leftNavNo")).toContainText("No matches found for “<b>No”");
    await page.getByRole("link", { name: "Search in posts" }).click();
    // The search takes over the text in small letters and encoded: "<b>No" becomes "%3Cb%3Eno".
    await expect(page).toHaveURL("/search?q=%3Cb%3Eno");
    await expect(page.locator("#navLinkl12")).toBeVisible();

    // The lock and the freeze of the menu have to change together, so they are read as a pair.
    const state = () => page.evaluate(() => [ZELTO.leftMenuLock.locked, ZELTO.tweens.navFreeze]);
    const lock = page.locator("#menuLock");
    await lock.click();
    await expect(lock).toHaveClass("locked");
    expect(await state()).toEqual([1, 1]);
    // Lets the movement begun by the first click finish before the second. toggleState is either
    // false or a running tween, and false counts as not finished.
    await page.waitForFunction(() => {
      const { toggleState } = ZELTO.tweens;
      return toggleState !== false && toggleState.completed;
    });
    await lock.click();
    await expect(lock).toHaveClass("unlocked");
    expect(await state()).toEqual([0, 0]);

    // A phone's menu covers the list, and cannot be held open.
    await page.setViewportSize({ width: 400, height: 800 });
    await page.locator("#headerNavToggle").click();
    await expect(page.locator("#leftNavLinks")).toBeInViewport();
    await expect(lock).toBeHidden();
  });
});

test("without an element for it the older menu changes nothing", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const state = () =>
    page.evaluate(() => [ZELTO.tweens.navFreeze, ZELTO.tweens.navCollapsed, ZELTO.leftMenuLock.locked]);
  // Only compared with itself later, so the test does not depend on the starting values.
  const before = await state();
  await page.evaluate(async () => {
    const { appView, hooks, leftMenuLock, leftQuickNav } = ZELTO;
    ZELTO.settings.set("client.mlock", 1);
    // The listener has to be there before buildNavigation is called, or the event could pass
    // unheard and the wait would never end.
    const isDrawn = new Promise((done) => hooks.once("render:leftNav", done));
    appView.navView.buildNavigation();
    await isDrawn;
    // None of the elements named from here on exist. Each call has to return without an error and
    // without touching the state.
    appView.navView.navBubbleUpdate("#navLinkl12", 3);
    appView.navView.navOnlineUpdate("#navLinkl21", 3);
    appView.navView.applyCollapsedStyle();
    leftMenuLock.toggleSlider();
    leftQuickNav.doFilter();
  });
  // There is no sign to wait for when nothing should happen, so a short pause gives delayed work
  // the time to show itself.
  await page.waitForTimeout(200);
  expect(await state()).toEqual(before);
  await expect(page.locator(".navLink")).toHaveCount(0);
});
