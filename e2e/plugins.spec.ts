/*
 * Drives the client in a browser to check what plug-ins may do: stand in the menu, open in a
 * frame, a dialog, full screen or another window, and ask the app for things by posting messages
 * from their page. Such requests come about in two ways, by pressing buttons on the plug-in's page
 * with `ask`, or as objects built by `message` that a frame posts to its parent. The tests towards
 * the end call the global ZELTO object through `page.evaluate`, in the place of plug-in code. Each
 * test signs a member in before it opens the app.
 */
import type { Page } from "@playwright/test";
import { expect, navigate, openApp, test } from "./harness.ts";

/**
 * Reaches only plug-ins in the wide layout; those in a dialog or full screen need other locators.
 * It is looked up anew at each use, so it stays good when the frame loads another page.
 */
const frame = (page: Page) => page.frameLocator("#wideScreenIFrame");
/**
 * A name given as a string matches any part of the label, whatever its case, so "sales room" need
 * not be the whole text of the button.
 */
const ask = (page: Page, name: string) => frame(page).getByRole("button", { name }).click();

/** Makes a plug-in's link, as its code does while the client starts. */
const addLink = (page: Page, options: object) =>
  page.evaluate((link) => {
    // This function runs in the browser and sees nothing of the test's scope, so the link has to
    // come in as a serialisable argument. The object is made for its effect alone and not kept.
    new ZELTO.PluginNavLink(link);
  }, options);

test("a plug-in has its place in the menu, an address, and a page", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.locator('#navView [data-key="pl7"] a').click();
  await expect(page).toHaveURL("/pl7/Time-Sheets");
  await expect(frame(page).getByRole("heading", { name: "Time Sheets" })).toBeVisible();
  // Comparing the whole list makes a second report of the same visit fail as surely as a missing
  // one.
  expect((await service.log("/pluginlink")).map(({ method, address }) => [method, address])).toEqual([
    ["PUT", "/pluginlink/7/track.json"],
  ]);

  // Of this query only the parameter with a value has to reach the frame's address. The `$` in the
  // pattern below demands that `week=3` ends it, so the bare `flag` may not follow.
  await openApp(page, "/pl7/Time-Sheets?week=3&flag");
  await expect(frame(page).getByText("Week 3")).toBeVisible();
  const address = await page.locator("#wideScreenIFrame").getAttribute("src");
  expect(address).toMatch(/&week=3$/);

  // News about the plug-ins run their code again.
  const entries = page.locator("#navView [data-key^=pl]");
  // The selector counts every entry whose key begins with `pl`. It is counted before and after the
  // news, because code that runs a second time could add its link a second time.
  await expect(entries).toHaveCount(1);
  await service.socket({
    to: "peter",
    event: "pluginUpdateRequest",
    payload: { room_change_action: "plugins_update" },
  });
  // Waiting for this request proves that the news has reached the client. Without it the last
  // count could pass on the menu as it was before.
  await expect.poll(() => service.asked("/plugins")).toHaveLength(1);
  await navigate(page, "/pl7/Time-Sheets");
  await expect(frame(page).getByText("There is nothing to do")).toBeVisible();
  await expect(entries).toHaveCount(1);
});

test("plug-ins open the way they ask for", async ({ page, context, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/pl8/Lunch-Menu");
  // Kept for the comparison further down, where the full screen plug-in must find the same key in
  // its address.
  const shared_key = await page.evaluate(() => localStorage.getItem("shared_key"));
  const dialog = page.getByRole("dialog");
  await expect(dialog.frameLocator("iframe").getByRole("heading", { name: "Lunch Menu" })).toBeVisible();
  // The home page is behind the dialog, whole.
  await expect(page.locator(".postListItem")).not.toHaveCount(0);
  // Playwright takes an element with opacity 0 for visible, so the style itself has to be checked
  // here.
  await expect(page.locator("#postView")).toHaveCSS("opacity", "0");

  await navigate(page, "/pl9/Shift-Plan");
  await expect(dialog).toHaveCount(0);
  const address = await page.locator("#fullScreenIFrame").getAttribute("src");
  expect(new URL(address ?? "").searchParams.get("shared_key")).toBe(shared_key);

  // The wait begins before the step that opens the window, as an event that has already passed
  // would be missed. The promise is awaited only once the navigation is under way.
  const opened = context.waitForEvent("page");
  await navigate(page, "/pl10/Service-Status");
  await expect((await opened).getByRole("heading", { name: "Service Status" })).toBeVisible();

  // A title may have characters with a meaning in addresses and patterns.
  const title = "Nowhere (9:30)?";
  // An external link would open a window, but this one has a script for its address. The count of
  // pages below shows that none is opened for it.
  await addLink(page, { id: "pl12", title, url: "javascript:document.title='run'", screenType: "external" });
  // "Nowhere (9:30)?" is reached with its space as a hyphen and its question mark as %3F, since a
  // bare one would begin the query. The brackets and the colon stay as they are.
  await navigate(page, "/pl12/Nowhere-(9:30)%3F");
  // The request shows that the link was found and followed, and only then does the count below
  // mean something: the app and the Service Status window make 2.
  await expect.poll(() => service.asked("/pluginlink/12")).toHaveLength(1);
  expect(context.pages()).toHaveLength(2);

  await navigate(page, "/pl11/Library");
  await expect(page).toHaveURL("/plugin-page.html?title=Library&plugin=pl11");
});

test("a page can ask the app for a few things", async ({ page, context, signIn }) => {
  await signIn("peter");
  await openApp(page, "/pl7/Time-Sheets");

  await ask(page, "400 pixels");
  await expect(page.locator("#wideScreenIFrame")).toHaveCSS("height", "400px");

  // The length must be the same afterwards, so the new hash replaces the current entry. With an
  // entry added, Back would first lead to the same plug-in without the hash.
  const length = await page.evaluate(() => history.length);
  await ask(page, "second tab");
  await expect(page).toHaveURL("/pl7/Time-Sheets#tab2");
  expect(await page.evaluate(() => history.length)).toBe(length);
  await expect(page.locator("#widePluginView")).toBeVisible();

  await ask(page, "Which device");
  await expect(frame(page).locator("output")).toContainText('"device":"DESKTOP","isNative":false,"isExternal":false');

  // The second button differs from the first in that both keys are added behind the page's own
  // query. `as const` keeps each row a pair of name and pattern; otherwise both would be typed as
  // either.
  for (const [name, address] of [
    ["terms outside", /terms\.html$/],
    ["signed in", /terms\.html\?page=2&shared_key=[\w%]+&session_key=[\w%]+$/],
    ["Open a text", /^blob:/],
  ] as const) {
    const opened = context.waitForEvent("page");
    await ask(page, name);
    await expect(await opened).toHaveURL(address);
  }

  // The page arrives as a download and not in a window as the text did, so another event is
  // awaited, again from before the press.
  const download = page.waitForEvent("download");
  await ask(page, "Open a page");
  expect((await download).suggestedFilename()).toBe("hours.html");

  await ask(page, "title above");
  await expect(page.locator("#altSubHeader")).toHaveText("Time Sheets of this week");

  await ask(page, "Show a post");
  await expect(page.locator("#modalView")).toContainText("Quarterly report");
  await page.locator("#modalX").click();

  // Comes last because it leaves the plug-in's address, and the frame with its buttons belongs to
  // that.
  await ask(page, "sales room");
  await expect(page).toHaveURL("/loops/12/posts");
});

test("a page begins a message, which counts for its reader until it is read", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/pl7/Time-Sheets");
  await ask(page, "Write to Ann");
  const editor = page.locator("#postEditTray");
  await expect(editor.getByText("Ann Lee")).toBeVisible();
  await expect(editor.locator("#postEditTitle")).toHaveValue("My hours");
  await expect(editor.getByText("Could you look at my hours?")).toBeVisible();
  await editor.getByRole("button", { name: "Publish" }).click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();

  await signIn("ann");
  await openApp(page, "/");
  // Read from the store and polled, since the count follows the sign-in and the reading with some
  // delay. It has to go from 1 to 0.
  const unread = () => page.evaluate(() => ZELTO.store.getState().notifications.unreadCounts.pp_count);
  await expect.poll(unread).toBe(1);
  await page.getByText("My hours").click();
  await expect(page.locator("#postView")).toContainText("Could you look at my hours?");
  await expect.poll(unread).toBe(0);
});

/**
 * Every message claims to come from pl7, whoever sends it, so the app cannot go by that name
 * alone. `more` is spread last and would win over `action` and `plugin`, but no caller here passes
 * these.
 */
const message = (action: string, more: object) => ({ action, plugin: "pl7", ...more });
/** Requests that only the page of a plug-in may send. */
const orders = [
  message("headerUpdate", { hide: [{ selector: "#headerBar" }] }),
  message("openSystemFile", { arraybuffer: new ArrayBuffer(1), type: "text/plain" }),
  message("heightChange", { id: "client", height: 0 }),
  message("changeHash", { value: "tab2" }),
  message("privateMessages.loadInMember", { sendingTo: [], title: "Read this", body: "…" }),
  message("openRoomEditor", {}),
  message("openModalPost", { value: 345 }),
  message("triggerTrainingComplete", {}),
  message("getDeviceInfo", {}),
  message("changeUrl", { url: "/logout" }),
  // The frame of a post may send these two, but only about itself.
  message("size", { id: "client", width: 1, height: 0 }),
  message("ready", { id: "safe2" }),
];

test("other windows and members' code are no plug-ins", async ({ page, context, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const opened = context.waitForEvent("page");
  await page.evaluate(() => {
    // The braces keep the window that `open` returns out of the result, which Playwright would
    // otherwise have to send back to the test.
    window.open("/plugin-page.html?plugin=pl7");
  });
  const other = await opened;
  await other.getByRole("button", { name: "sales room" }).click();
  await other.getByRole("button", { name: "title above" }).click();
  await other.close();

  // Three spellings of the same address with two actions each make 6 orders. A comparison with the
  // plain text "/logout" would catch only the first spelling.
  const signOut = ["/logout", "/#logout", "/%6cogout"].flatMap((href) =>
    ["openLink", "openInAppBrowser"].map((action) => message(action, { href })),
  );
  // The one order that is carried out, but without the keys it asks for: the address must end
  // right after `page=3`. A plug-in's own page does get them, as the test above shows.
  const link = message("openInAppBrowser", { href: "/utils/terms.html?page=3", addAuthParams: true });
  // One press sends 12 orders, 6 sign-outs and this link, 19 messages in all. Messages from one
  // window to another arrive in order, so once the terms open, those before them have been
  // delivered.
  const code = [...orders, ...signOut, link].map((order) => `parent.postMessage(${JSON.stringify(order)}, "*");`);
  const listen = 'addEventListener("message", () => document.body.append("Answered"));';
  // Listening starts with the press, so whatever reaches the frame while it loads is not taken for
  // an answer.
  const press = `document.querySelector("button").onclick = () => { ${listen} ${code.join("")} }`;
  await service.data("posts", 348, { values: { body: `<htmlcode><button>Send</button><script>${press}</script>` } });
  await navigate(page, "/posts/348");
  const pasted = page.frameLocator(".fieldViewSafeIFrame > iframe >> nth=0");
  const send = pasted.getByRole("button", { name: "Send" });
  await expect(send).toBeVisible();
  // A press in the first second of a page would only let the reader in.
  await expect(pasted.owner()).toHaveCSS("pointer-events", "auto");
  const terms = context.waitForEvent("page");
  await send.click();
  await expect(await terms).toHaveURL(/terms\.html\?page=3$/);
  // The first window was closed above, so 2 means the app and the terms, and no sign-out address
  // has opened a third.
  expect(context.pages()).toHaveLength(2);
  await expect(page.locator("#headerBar")).toBeVisible();
  await expect(page.locator("#modalView:visible, #postEditTrayBox:visible")).toHaveCount(0);
  await expect(pasted.getByText("Answered")).toHaveCount(0);
  await expect(page).toHaveURL("/posts/348");
});

test("what a page sends is never script of the app", async ({ page, context, signIn, expectedErrors }) => {
  // Belongs to the last message below, whose selector is markup and no selector.
  expectedErrors.push(/unrecognized expression: <img/);
  await signIn("peter");
  await openApp(page, "/pl7/Time-Sheets");
  await expect(frame(page).getByRole("heading", { name: "Time Sheets" })).toBeVisible();
  // One handler is for success and one for failure, so `run` would be set however the loading of
  // the picture ends. The element itself may stay, only without its handlers taking effect.
  const markup = '<b class="own">Hi</b><img src="/favicon.ico" onerror="run = 1" onload="run = 1">';
  const selector = '<img src=x onerror="run = 1">';
  // Browsers drop tabs and line breaks when they parse an address, so this is still a script, and
  // the one with a tab below still a blob. It sets `run` on the opener because it would run in the
  // new window.
  const script = "java\nscript:opener.run = 1";
  // Index 0 is the main frame. The `?.` would send nothing, and say nothing, if the plug-in's
  // frame were not there yet, which is why its heading is awaited first.
  await page.frames()[1]?.evaluate(
    (messages) => {
      for (const each of messages) parent.postMessage(each, "*");
    },
    [
      message("openInAppBrowser", { href: script }),
      message("openInAppBrowser", { href: `b\tlob:${new URL(page.url()).origin}/1` }),
      message("headerUpdate", { show: [{ selector: "#altSubHeader", html: markup }] }),
      message("headerUpdate", { show: [{ selector }] }),
    ],
  );
  await expect(page.locator("#altSubHeader .own")).toHaveText("Hi");
  await expect(page.locator("#altSubHeader img")).toHaveAttribute("src", "/favicon.ico");
  expect(await page.evaluate(() => "run" in window)).toBe(false);
  expect(context.pages()).toHaveLength(1);
});

test("plug-in code hears once that the member's rooms have changed", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/20/posts");
  await page.evaluate(() => {
    const heard: boolean[] = [];
    // Each call notes whether the room is already among the menu's items. Exactly [true] means one
    // call, made after the room was added; a call too early would put a false first.
    ZELTO.hooks.on("render:leftNav", () => heard.push(ZELTO.navItems.get("l20") !== undefined));
    Object.assign(window, { heard });
  });
  await page.getByRole("dialog").getByRole("button", { name: "Join room" }).click();
  await expect(page.locator("#navView")).toContainText("Open house");
  await expect.poll(() => page.evaluate(() => (window as unknown as { heard: boolean[] }).heard)).toEqual([true]);
});

test("a plug-in may put a method of its own before the editor's", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.evaluate(() => {
    const { postEditView } = ZELTO;
    const { loadEditorNew, publishPost } = postEditView;
    const calls: string[] = [];
    Object.assign(window, { calls });
    // A `function` and not an arrow, so that `this` is the editor and can be handed on. The
    // original was taken out beforehand; looked up here, it would be the replacement calling
    // itself.
    postEditView.loadEditorNew = function (...options) {
      calls.push("open");
      return loadEditorNew.apply(this, options);
    };
    postEditView.publishPost = function () {
      calls.push("publish");
      return publishPost.call(this);
    };
  });
  const calls = () => page.evaluate(() => Reflect.get(window, "calls"));
  const title = page.locator("#postEditTitle");
  await page.locator("#headerNewPost").click();
  await expect(title).toBeVisible();
  expect(await calls()).toEqual(["open"]);
  await page.evaluate(() => ZELTO.postEditView.closeEditor());
  await expect(title).toBeHidden();
  // Two quick taps count as one.
  await page.waitForTimeout(450);
  await page.locator("#headerNewPost").click();
  await page.locator("#postSave").click();
  await expect(page.getByText("Please fill in all required fields.")).toBeVisible();
  // The second opening and the refused publishing are both counted, so the replacements are in use
  // for as long as the page lives, and also when nothing gets published.
  expect(await calls()).toEqual(["open", "open", "publish"]);
});

test("plug-in code loads announced posts where nobody loses their place", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const notice = page.getByText("New updates");
  const news = { loop_id: 12, form_id: 1, folder_id: 1201, title: "The north gate is open again", status: "visible" };
  // At the top, a page that has only just connected would show the post at once.
  await page.locator("#postListScroll").evaluate((list) => list.scrollTo(0, 500));
  await service.as("ann", "POST", "/posts", news);
  await expect(notice).toBeVisible();
  // All of this runs in one go, so nothing can load in between. The first `appFocus` finds the
  // list scrolled down, and `updateNeeded` read at the top still stands, so that call loaded
  // nothing. The second call, made at the top, brings the post.
  const isStillAnnounced = await page.evaluate(() => {
    const list = document.querySelector("#postListScroll");
    ZELTO.postListView.appFocus();
    list?.scrollTo(0, 0);
    return ZELTO.postListView.updateNeeded;
  });
  expect(isStillAnnounced).toBe(1);
  await page.evaluate(() => ZELTO.postListView.appFocus());
  await expect(page.locator(".postListItem", { hasText: news.title })).toBeVisible();
  await expect(notice).toBeHidden();
});
