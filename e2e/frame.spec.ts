/*
 * Checks the frame around the screens: how the client starts, how menu, list and post share the
 * window, and how screens replace one another. Whatever affects the start is put in place before
 * `openApp`; later steps go through the menu, `navigate` or `ZELTO` itself. Panes slide, so
 * positions are polled with `expectLeft`, while a bare `left` is a single reading for a pane that
 * must not have moved. The positions add up: a menu of 57 or 280 px and a list of 376 px put the
 * post at 433 or 656 px.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, started, test } from "./harness.ts";
import { inPhoneShell } from "./shells.ts";

const left = (page: Page, selector: string) =>
  page.locator(selector).evaluate((element) => element.getBoundingClientRect().left);

/** Waits until the left edge of a pane has stopped at this place. */
const expectLeft = (page: Page, selector: string, x: number) => expect.poll(() => left(page, selector)).toBe(x);

const menuEntry = (page: Page, key: string) => page.locator(`#navView [data-key="${key}"]`);

/** Changes the first answer about the member. */
const withInitialInfo = (page: Page, more: object) =>
  page.route("**/views.json?load_inital_user_information=1", async (route) => {
    // The real answer is fetched first and keeps its status and headers. The merge is shallow and
    // `more` comes last, so a key such as `plugins` replaces the whole value from the service.
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), ...more } });
  });

test("a member's page starts with one question, and stands on the first address", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await expect(page).toHaveTitle("Home - Acme");
  // The address is cut at the question mark, and `home=1` is left aside. What remains must be the
  // single first question, so asking it twice would fail the test.
  const questions = (await service.log("/views.json")).map(({ address }) => address.split("?")[1]);
  expect(questions.filter((question) => question !== "home=1")).toEqual(["load_inital_user_information=1"]);
  const ids = await page.evaluate(() => [...document.querySelectorAll("[id]")].map(({ id }) => id));
  // An id that occurs again has an earlier first index, so the filter keeps the repeats: of a, b,
  // a the last a is left.
  expect(ids.filter((id, i) => ids.indexOf(id) !== i)).toEqual([]);
  await expectAccessible(page);
});

test("an answer that is an error starts nothing, and can be asked for again", async ({ page, service, signIn }) => {
  await signIn("peter");
  await service.rule({ path: "/views.json", json: { error: "Try later" } });
  await page.goto("/loops/12/posts");
  const again = page.getByRole("button", { name: "Reload" });
  await expect(again).toBeVisible();
  expect(await service.log("/menu.json")).toEqual([]);
  expect(await page.evaluate(() => "appRouter" in ZELTO)).toBe(false);
  await again.click();
  await started(page);
});

test.describe("without an answer", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("the member can ask again", async ({ page, service, signIn }) => {
    await signIn("peter");
    await service.rule({ path: "/views.json", status: 429 });
    await page.goto("/loops/12/posts");
    await page.getByRole("button", { name: "Reload" }).click();
    await started(page);
    await expect(page).toHaveURL("/loops/12/posts");
  });
});

test("the organisation's own style, script and plug-ins come with the client", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  // The author of a plug-in that fails reads why.
  expectedErrors.push(/A plug-in's own business/);
  // The script appends to `window.found`, so the expected pair of false and Acme proves that it
  // ran once, and that it ran after the settings were there but before the router was.
  await service.settings({
    theme_css: '<style id="vex-theme-css">#headerBar { color: red }</style>',
    css_custom: '<style id="vex-custom-css">#client #headerBar { color: rgb(1, 2, 3) }</style>',
    js_custom: 'window.found = [...(window.found ?? []), "appRouter" in ZELTO, ZELTO.appSettings.app_name]',
  });
  // Both listeners are registered before the plug-in throws, and both flags are expected later.
  // The error must therefore neither undo them nor stop the start, and the plug-in has to run
  // before the first route is reported.
  await withInitialInfo(page, {
    plugins: {
      inject_code: '<meta name="plug-in">',
      init_code: `
        ZELTO.appRouter.once("route", () => { window.routeAfterPlugin = true });
        ZELTO.hooks.once("pluginsLoaded:", () => { window.pluginsLoaded = true });
        throw new Error("A plug-in's own business")`,
    },
  });
  await signIn("peter");
  await openApp(page, "/tasks");
  await expect(page).toHaveTitle("Tasks Dashboard - Acme");
  expect(await page.evaluate(() => Object.assign({ found: [], routeAfterPlugin: false }, window).found)).toEqual([
    false,
    "Acme",
  ]);
  expect(
    await page.evaluate(() => ["routeAfterPlugin", "pluginsLoaded"].map((name) => Reflect.get(window, name))),
  ).toEqual([true, true]);

  // Going through several screens and back must leave one of each element: a repeated insertion
  // would give more than three, a cleared head fewer.
  for (const path of ["/", "/loops/12/posts", "/tasks", "/menuEditor", "/"]) await navigate(page, path);
  await expect(page.locator("head > #vex-theme-css, head > #vex-custom-css, head > #vex-js")).toHaveCount(3);
  // Both style sheets colour the header; the custom one wins through its more specific selector,
  // `#client #headerBar`.
  await expect(page.locator("#headerBar")).toHaveCSS("color", "rgb(1, 2, 3)");
});

test.describe("with settings that cannot be read, and a plug-in that fails at each screen", () => {
  test.use({ expectedErrors: [/SyntaxError|Failing plug-in/] });

  test("the member is told, and everything else is there", async ({ page, signIn }) => {
    const fail = '() => { throw new Error("Failing plug-in") }';
    const init_code = `ZELTO.appRouter.on("route:home", ${fail}); ZELTO.appRouter.on("route", ${fail})`;
    await withInitialInfo(page, { client_settings: "{", plugins: { inject_code: "", init_code } });
    await signIn("peter");
    await openApp(page, "/");
    await expect(toast(page)).toContainText("Something went wrong");
    await expect(page.locator("#p345")).toBeVisible();
    await menuEntry(page, "l15").click({ position: { x: 20, y: 20 } });
    await expect(page.locator("#curLoopName")).toHaveText("Support desk");
  });
});

test("the menu opens for a pointer that rests on it, and stays when it is held", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await expectLeft(page, "#mainPanel", 280);
  await page.getByRole("button", { name: "Collapse menu" }).click();
  // The pointer still rests on the menu after the click, so the panel stays at 280 until it moves
  // away.
  expect(await left(page, "#mainPanel")).toBe(280);
  await expect(page.locator(".nestedTreeLine")).toHaveCount(0);
  await page.mouse.move(900, 300);
  await expectLeft(page, "#mainPanel", 57);
  // A pointer that only passes by does not open the menu.
  await page.mouse.move(20, 300);
  await page.mouse.move(900, 300);
  // A movement that must not happen cannot be polled for: the test gives it 400 ms and then reads
  // once.
  await page.waitForTimeout(400);
  expect(await left(page, "#mainPanel")).toBe(57);
  await page.mouse.move(20, 300);
  await expectLeft(page, "#mainPanel", 280);
  await page.mouse.move(900, 300);
  await expectLeft(page, "#mainPanel", 57);

  await page.mouse.move(20, 300);
  await expectLeft(page, "#mainPanel", 280);
  await page.getByRole("button", { name: "Expand menu" }).click();
  await page.setViewportSize({ width: 1100, height: 700 });
  await page.mouse.move(20, 300);
  await page.mouse.move(900, 300);
  // With the menu held open, 280 + 376 = 656 px are taken, and 444 of the 1100 are left for this
  // pane.
  await expect.poll(() => page.locator("#infoView").evaluate((pane: HTMLElement) => pane.offsetWidth)).toBe(1100 - 656);
  await expectLeft(page, "#mainPanel", 280);
  await expect(page.locator("#mainPanel")).toHaveCSS("opacity", "1");
});

test("a narrow window shows one pane at a time", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1000, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  // The menu is narrow: beside the whole of it there would be no room for a post.
  await expectLeft(page, "#infoView", 433);
  const filter = page.locator("#listHeader input").first();
  await filter.fill("crane");

  // At 800 px there is one pane; at 801 the list and the post stand side by side again, as the end
  // of this test checks.
  await page.setViewportSize({ width: 800, height: 800 });
  await expect(page.locator("#infoView")).toBeHidden();
  expect(await page.locator("#postListView").boundingBox()).toMatchObject({ x: 0, width: 800 });
  // The typed text must survive the change of layout, so the list's header may not be built anew
  // without it.
  await expect(filter).toHaveValue("crane");

  await navigate(page, "/posts/345");
  await expect(page.locator("#postView")).toBeVisible();
  expect(await page.locator("#postView").boundingBox()).toMatchObject({ x: 0, width: 800 });
  await page.getByRole("button", { name: "Back" }).click();
  await expect(page.locator("#postView")).toBeHidden();

  await page.getByRole("button", { name: "Expand menu" }).click();
  // The open menu pushes the panel aside by 86 percent of the window, here 688 px, and leaves 112
  // px of it in view.
  await expectLeft(page, "#mainPanel", 0.86 * 800);
  await menuEntry(page, "l15").click();
  await expectLeft(page, "#mainPanel", 0);

  await page.setViewportSize({ width: 801, height: 800 });
  await expect(page.locator("#infoView")).toBeVisible();
  await expectLeft(page, "#infoView", 433);
  await expectLeft(page, "#postListView", 57);
});

test("a post can be read whole, however narrow the window is", async ({ page, signIn }) => {
  await signIn("peter");
  const right = () => page.locator("#postViewContent").evaluate((post) => post.getBoundingClientRect().right);
  // 1155 and 1156 lie on both sides of a limit: beside the whole menu, 1156 - 656 leaves 500 px
  // for the post. One pixel less, and the menu is narrow, which puts the post at 433. At 801 that
  // leaves 368 px.
  for (const width of [801, 1024, 1155, 1156]) {
    await page.setViewportSize({ width, height: 800 });
    await openApp(page, "/loops/12/posts");
    await page.locator(".postListItem").first().click();
    await expect(page.locator("#postView")).toHaveCSS("opacity", "1");
    await expectLeft(page, "#postView", width < 1156 ? 433 : 656);
    await expect.poll(right).toBeLessThanOrEqual(width);
  }
  // Beside a menu that is held open, the post gets the room that is left.
  await page.setViewportSize({ width: 1024, height: 800 });
  // Waiting for 433 makes sure that the menu has become narrow after the change from 1156 px,
  // before the pointer opens it.
  await expectLeft(page, "#postView", 433);
  await page.mouse.move(20, 300);
  await expectLeft(page, "#mainPanel", 280);
  await page.getByRole("button", { name: "Expand menu" }).click();
  await page.mouse.move(900, 300);
  await expectLeft(page, "#postView", 656);
  await expect.poll(right).toBeLessThanOrEqual(1024);
});

test("a phone may be turned while a post is open", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 760 });
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.setViewportSize({ width: 760, height: 400 });
  await expect.poll(() => page.locator("#postView").boundingBox()).toMatchObject({ x: 0, width: 760 });
});

test("a tablet keeps its menu open for the keyboard, and is a phone when it is turned upright", async ({
  page,
  signIn,
}) => {
  await inPhoneShell(page);
  await page.setViewportSize({ width: 1024, height: 768 });
  await signIn("peter");
  await openApp(page, "/");
  await expectLeft(page, "#infoView", 433);
  await page.evaluate(() => ZELTO.tweens.navExpand());
  await expectLeft(page, "#mainPanel", 280);
  // The tablet shows its keyboard for the menu's filter.
  await page.setViewportSize({ width: 1024, height: 400 });
  // The window has become lower but not narrower, so the menu has no reason to close. The pause
  // gives a wrong movement time to show before the single reading.
  await page.waitForTimeout(400);
  expect(await left(page, "#mainPanel")).toBe(280);
  await page.setViewportSize({ width: 768, height: 1024 });
  await expect(page.locator("#infoView")).toBeHidden();
  await navigate(page, "/posts/345");
  await expect.poll(() => page.locator("#postView").boundingBox()).toMatchObject({ x: 0, width: 768 });
  await page.setViewportSize({ width: 1024, height: 768 });
  await expectLeft(page, "#postView", 433);
});

test("a post that opens over a phone's menu closes it", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  await page.getByRole("button", { name: "Expand menu" }).click();
  await expect(page.locator("#postListLoading")).toBeVisible();
  await navigate(page, "/posts/345");
  await page.getByRole("button", { name: "Back" }).click();
  await expect(page.locator("#postView")).toBeHidden();
  // Opening the post has to undo what the open menu did to the list: `#postListLoading` goes, and
  // the search tray shows again.
  await expect(page.locator("#postListLoading")).toBeHidden();
  await expect(page.locator("#searchTray")).toHaveCSS("visibility", "visible");
});

test("a wide screen gives way to the next one", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/tasks");
  // The timeout is given just for the click that must fail; without it, that click would go on
  // waiting for the entry to become usable.
  const goHome = (timeout?: number) => menuEntry(page, "yh").click({ position: { x: 20, y: 20 }, timeout });
  await navigate(page, "/menuEditor");
  await expect(page).toHaveTitle("Menu Editor - Acme");
  await expect(page.locator("#wideScreenViewContent")).toHaveClass("widescreen-dashboard");
  await expect(page.locator("#widePluginView")).toHaveCSS("opacity", "1");
  await expect(page.locator("#navWrapper")).toHaveCSS("opacity", "0.6");
  await expect(goHome(1000)).rejects.toThrow(/element is inert/);
  // The menu is inert here, so the way out goes through the router. The last click then proves
  // that the entry can be used again.
  await navigate(page, "/");
  await expect(page.locator("#widePluginView")).toBeHidden();
  await goHome();
});

test("a screen shows its loader until its code is there", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // The promise's executor runs at once, so `answer` is the real resolver before the route below
  // can wait for it. The empty function satisfies the compiler until then.
  let answer = () => {};
  const asked = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route("**/TaskDashboard*.js", async (route) => {
    await asked;
    await route.continue();
  });
  await navigate(page, "/tasks");
  const screen = page.locator("#wideScreenViewContent");
  await expect(screen.locator(".app-loader")).toBeVisible();
  answer();
  await expect(screen).toContainText("Task dashboard");
});

test("the forms belong to administrators", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/forms");
  await expect(page).toHaveURL("/");
  await expect(toast(page)).toContainText("you do not have access");
  await navigate(page, "/forms/1/clone");
  await expect(page).toHaveURL("/forms/1/clone");
  await navigate(page, "/forms/999/clone");
  await expect(page).toHaveURL("/");
});

test("a phone app opens the address behind its start page, and a link only once", async ({ page, signIn }) => {
  await inPhoneShell(page);
  await signIn("peter");
  // The script runs before the page's own ones, so the client finds this address when it starts.
  // It takes precedence over the one after the hash, and the false read afterwards means that it
  // has been used up.
  await page.addInitScript(() => {
    window.openingUrlCache = "/posts/345";
  });
  await openApp(page, "/#loops/12/posts");
  await expect(page).toHaveURL("/#posts/345");
  expect(await page.evaluate(() => window.openingUrlCache)).toBe(false);
});

test.describe("with a search tray that crashes", () => {
  test.use({ expectedErrors: [/Crash/] });

  test("the rest of the client lives on", async ({ page, service, signIn }) => {
    await service.settings("tray");
    // The replaced module still loads properly and throws when its component is drawn, which makes
    // it a crash of the component and not a failed download.
    await page.route("**/SearchTray*.js", (route) =>
      route.fulfill({
        contentType: "text/javascript",
        body: 'export default function Crashing() { throw new Error("Crash") }',
      }),
    );
    await signIn("peter");
    await page.goto("/");
    const reload = page.locator("#searchTray").getByText("Reload", { exact: true });
    // The tray is closed, so the button is in the document but not visible until the search icon
    // opens the tray.
    await expect(reload).toBeAttached({ timeout: 15_000 });
    await expect(reload).toBeHidden();
    await page.locator("#searchIcon").click();
    await expect(reload).toBeInViewport();
    // Two quick taps count as one.
    await page.waitForTimeout(450);
    await page.locator("#searchIcon").click();
    await expect(reload).toBeHidden();
    await menuEntry(page, "l15").click({ position: { x: 20, y: 20 } });
    await expect(page).toHaveURL("/loops/15/posts");
  });
});

test("loaders turn once at a time, and switches say how they stand", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const veil = page.locator("#postLoading");
  // Counts the loader's animations that carry no id; those with an id are left out.
  const turning = () =>
    page.locator("#commentsLoading").evaluate((loader) => loader.getAnimations().filter(({ id }) => !id).length);
  await page.evaluate(() => ZELTO.tweens.doneInfoLoading());
  await expect(veil).toBeHidden();
  await page.evaluate(() => {
    ZELTO.tweens.infoLoading();
    ZELTO.tweens.infoLoading();
  });
  await expect(veil).toHaveCSS("opacity", "1");
  expect(await turning()).toBe(1);
  await page.evaluate(() => ZELTO.tweens.doneInfoLoading());
  await expect(veil).toBeHidden();
  expect(await turning()).toBe(0);

  // The loading sign of one list fades out while the next list begins to load.
  const signs = await page.evaluate(async () => {
    const { postListView, tweens } = ZELTO;
    const dots = [0, 1].map(() => $("<div>").appendTo(document.body));
    for (const dot of dots) {
      tweens.postListStopLoad();
      postListView.loadDot = dot;
      tweens.postListLoad();
    }
    await new Promise((resolve) => setTimeout(resolve, 700));
    return dots.map(([dot]) => dot?.getAnimations().length);
  });
  expect(signs).toEqual([0, 1]);

  await page.evaluate(() => {
    const markup = '<div id="trial" class="toggleSwitch"><div class="toggleSwitchKnob"></div></div>';
    document.body.insertAdjacentHTML("beforeend", markup);
  });
  const turnOver = () => page.evaluate(() => ZELTO.tweens.toggleSwitch($("#trial")));
  // `toggleSwitch` returns the new state, which must agree with the class: true with `on`, false
  // without.
  expect(await turnOver()).toBe(true);
  await expect(page.locator("#trial")).toHaveClass("toggleSwitch on");
  expect(await turnOver()).toBe(false);
  await expect(page.locator("#trial")).toHaveClass("toggleSwitch");
});

test("signing out leaves neither the session nor the messages on the phone", async ({ page, service, signIn }) => {
  await inPhoneShell(page, { bundleId: "com.acme" });
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#headerAvatar").click();
  await page.getByRole("button", { name: "Log out" }).click();
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible();
  expect(await page.evaluate(() => ZELTO.y.isLoggedIn())).toBe(false);
  // Matching an array also compares its length, so exactly one request may have gone to this
  // address.
  expect(await service.log("/login.json")).toMatchObject([{ method: "DELETE", member: "peter" }]);
  // Both requests are sent at the same time: the session may have ended when this one arrives.
  expect(await service.log("/unregister/1/user_devices/1")).toMatchObject([{ method: "DELETE" }]);
});
