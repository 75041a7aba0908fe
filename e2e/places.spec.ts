/*
 * Checks where an address leads in the app: which pane, tab, list and page title it brings up, and
 * what stays when the member goes on or back. Most tests sign in, load the app once with openApp
 * and then move inside it with navigate, so state kept between screens is part of what is tested.
 * Requests are read back from the test service's log, and its rules hold, delay or refuse answers
 * to force a certain order of events. Some checks read the app's own state through the ZELTO
 * global.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";

const activeTab = (page: Page) => page.locator(".barTab.active");
const drawnRoom = (page: Page) => page.locator("#infoViewContent .roomPane h2");
/**
 * Reads the inert flag instead of asking for visibility, because a pane lying behind another one
 * can still count as visible to Playwright.
 */
const isPaneInFront = (page: Page, pane: string) => page.evaluate((id) => !document.getElementById(id)?.inert, pane);

test.describe("a room opens on what it is for", () => {
  test("the help desk, with its figures for administrators only", async ({ page, service, signIn }) => {
    const tickets = "/tickets/15/posts?type=loops&filter=all_open&limit=30&offset=0";
    const figures = "/room_dashboard/15/tickets.json";
    await signIn("peter");
    await openApp(page, "/loops/15/posts");
    await expect(activeTab(page)).toHaveText("Details");
    // The list request may go out after the tab is drawn, hence the poll. It also gives the
    // absence check below some meaning: by then the room has begun to load its content.
    await expect.poll(() => service.asked("/tickets/15/posts")).toContain(tickets);
    expect(await service.log(figures)).toEqual([]);

    await signIn("tina");
    await openApp(page, "/loops/15/posts");
    await expect(activeTab(page)).toHaveText("Help desk");
    await expect(page.locator("#loop-training-mount-node")).toContainText("Summary");
    // Pairs the member with the address, because Peter's visit has already logged the very same
    // address. Looking for the address alone would succeed before Tina's request was made.
    const asked = async () => (await service.log("/tickets/15/posts")).map(({ member, address }) => [member, address]);
    await expect.poll(asked).toContainEqual(["tina", tickets]);
    // Waits until the figures have arrived in the store. The count of requests below is taken
    // once, without retrying, so it has to come after this.
    await expect
      .poll(() => page.evaluate(() => ZELTO.store.getState().loopTicketingDashboard))
      .toMatchObject({ bodyLoader: false, room_id: 15, days_back: "all" });
    expect(await service.log(figures)).toHaveLength(1);
  });

  // Each row gives a room, the tab it should open on and the path its list is loaded from. Every
  // room is opened by its plain /loops address, so room 31 has to find its own way to
  // /events/31/posts.
  for (const [room, tab, list] of [
    [12, "Details", "/loops/12/posts"],
    [28, "Calendar", "/loops/28/posts"],
    [31, "Calendar", "/events/31/posts"],
    [18, "Tasks", "/postlist/18/tasks"],
  ] as const) {
    test(`room ${room} on "${tab}"`, async ({ page, service, signIn }) => {
      await signIn("peter");
      await openApp(page, `/loops/${room}/posts`);
      await expect(activeTab(page)).toHaveText(tab);
      expect(await page.evaluate(() => ZELTO.postList.url())).toContain(list);
      await expect.poll(() => service.log(list)).not.toHaveLength(0);
    });
  }
});

test.describe("in a narrow window", () => {
  test.use({ viewport: { width: 700, height: 800 } });

  test("a room shows its list, and a tab only to those who insist", async ({ page, signIn }) => {
    await signIn("alan");
    const list = page.locator("#postListView");
    for (const address of ["/loops/15/posts", "/loops/5/posts?tab=training"]) {
      await openApp(page, address);
      await expect(list).toBeInViewport();
      await expect(page.locator("#infoView")).toBeHidden();
      await expect(activeTab(page)).toHaveText("Details");
    }
    // The same tab was asked for in the loop above and gave way to the list. With override=1
    // added, the information pane takes the screen instead.
    await openApp(page, "/loops/5/posts?tab=training&override=1");
    await expect(activeTab(page)).toHaveText("Training");
    await expect(page.locator("#loop-training-mount-node")).toContainText("Overall progress");
    await expect(page.locator("#infoView")).toBeInViewport();
    // The list shows all posts, whatever the tab.
    await openApp(page, "/loops/12/posts?tab=events");
    await expect(page.locator("#curLoopFolder")).toHaveValue("0");
    await expect(page.locator("#viewUnread")).toBeVisible();
  });
});

test("the tab of a typed list stays with its rooms", async ({ page, service, signIn }) => {
  await signIn("tina");
  await openApp(page, "/events/31/posts");
  await expect(activeTab(page)).toHaveText("Calendar");
  // The folder's address names no tab, so Calendar can only be carried over from the list opened
  // before it. The detour through "Sales <North>" below ends that: the same folder, opened again,
  // comes up with Details.
  await navigate(page, "/folders/3201/posts");
  await expect(drawnRoom(page)).toHaveText("Summer party");
  await expect(activeTab(page)).toHaveText("Calendar");
  await navigate(page, "/folders/1201/posts");
  await expect(drawnRoom(page)).toHaveText("Sales <North>");
  await navigate(page, "/folders/3201/posts");
  await expect(drawnRoom(page)).toHaveText("Summer party");
  await expect(activeTab(page)).toHaveText("Details");

  // Pairs an address with the request it should cause. An address without a filter gets a default,
  // so /tasks/18/posts asks for open_tasks_mine, while a filter that is given, such as
  // all_tasks_mine, replaces it. The paging part is the same for all rows and is added in the
  // check.
  for (const [address, list] of [
    ["/tickets/15/posts", "/tickets/15/posts?type=loops&filter=all_open"],
    ["/tickets/1503/posts?type=folders&filter=Closed", "/tickets/1503/posts?type=folders&filter=Closed"],
    ["/tasks/18/posts", "/postlist/18/tasks?type=loops&filter=open_tasks_mine&assigned_to=3"],
    ["/tasks/18/posts?filter=all_tasks_mine", "/postlist/18/tasks?type=loops&filter=all_tasks_mine&assigned_to=3"],
    ["/loops/12/members?q=an", "/loops/12/members?q=an"],
    ["/archived/16", "/search?q=&adv_loops=16&status=archived"],
  ] as const) {
    await navigate(page, address);
    // The log is asked by bare path and gives back full addresses: for the archived room the path
    // is /search. A split yields at least one piece, so the default just satisfies the type
    // checker.
    const [path = ""] = list.split("?");
    await expect.poll(() => service.asked(path)).toContain(`${list}&limit=30&offset=0`);
  }
});

test.describe("a room that does not come", () => {
  // The browser itself logs this message when a request is refused, which these tests bring about
  // on purpose.
  test.use({ expectedErrors: [/Failed to load resource/] });

  for (const address of ["/events/99/posts", "/tickets/99/posts", "/folders/9999/posts"]) {
    test(`leads home from ${address}`, async ({ page, signIn }) => {
      await signIn("peter");
      await openApp(page, address);
      await expect(page).toHaveURL("/");
      await expect(toast(page)).not.toBeEmpty();
    });
  }

  test("leaves nothing behind", async ({ page, service, signIn }) => {
    await signIn("peter");
    const veil = page.locator("#postLoading");
    const info = page.locator("#infoViewContent");
    await openApp(page, "/loops/99/posts");
    await expect(toast(page)).toContainText("no longer available");
    await expect(page).toHaveTitle("Home - Acme");
    await expect(page).toHaveURL("/");

    // Holds the room's answer so that the member can leave while it is pending. The visible veil
    // shows that the room is being waited for; after the release neither the title nor the
    // information pane may change to Marketing.
    await service.rule({ path: "/loops/13", hold: "room" });
    await navigate(page, "/loops/13/posts?tab=details");
    await expect(veil).toBeVisible();
    await navigate(page, "/notifications");
    await service.release("room");
    await expect(veil).toBeHidden();
    await expect(page).toHaveTitle("Inbox - Acme");
    await expect(info).not.toContainText("Marketing");

    // Now the member stays and the answer is a refusal. The veil has to lift on failure as well,
    // or the screen would remain covered.
    await service.rule({ path: "/loops/13", status: 500, json: { error: "x" }, hold: "refusal" });
    await navigate(page, "/loops/13/posts?tab=details");
    await expect(veil).toBeVisible();
    await service.release("refusal");
    await expect(veil).toBeHidden();
  });
});

test("members are found by their alias", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await navigate(page, "/profiles?alias=jdoe");
  await expect(page).toHaveURL("/members/7/profiles");
  await expect(page.locator("#postViewContent")).toContainText("John Doe");
  // The toast is compared by its text. Were the alias inserted as markup, <b> would become an
  // element and drop out of the text, and the check would fail.
  await navigate(page, "/profiles?alias=nobody<b>");
  await expect(toast(page)).toContainText("nobody<b>");
  await expect(page).toHaveURL("/");
  await expect(page.locator("#postLoading")).toBeHidden();

  // Repeats both cases with a full page load. No list has been drawn before this time, so the one
  // beside the profile is checked too.
  await page.goto("/profiles?alias=jdoe");
  await expect(page).toHaveURL("/members/7/profiles");
  await expect(page.locator("#postViewContent")).toContainText("John Doe");
  await expect(page.locator("#postList")).toContainText("Ann Lee");
  await page.goto("/profiles?alias=nobody<b>");
  await expect(toast(page)).toContainText("nobody<b>");
  await expect(page).toHaveURL("/");
  await expect(page).toHaveTitle("Home - Acme");
});

test("the settings of subscriptions take the place of their list's address", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/13/posts");
  // Two addresses are passed through, but the history may grow by one entry. If /subscribed were
  // pushed instead of replacing the address before it, the length would be before + 2.
  const before = await page.evaluate(() => history.length);
  await navigate(page, "/notifications?type=subscribed&nav=1");
  await expect(page).toHaveURL("/subscribed");
  expect(await page.evaluate(() => history.length)).toBe(before + 1);
  expect(await isPaneInFront(page, "infoView")).toBe(true);
  await expect.poll(() => service.log("/subscribed")).toHaveLength(1);
  expect(await page.evaluate(() => ZELTO.postList.loopId)).toBe("subscribedList");
  await openApp(page, "/subscribed");
  await expect(page).toHaveTitle("Subscriptions - Acme");
  // One step back has to reach the room. An entry left over from the /notifications address would
  // come up here instead.
  await page.goBack();
  await expect(page).toHaveTitle("Marketing - Acme");
});

test("late settings leave alone what was opened meanwhile", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/private_posts");
  for (const [list, settings] of [
    ["/notifications?type=priority", "/notifications/1/member_settings/0"],
    ["/subscribed", "/subscribed"],
  ] as const) {
    await service.rule({ path: settings, hold: "slow" });
    await navigate(page, list);
    // Makes sure the settings are really under way before the member moves on. Otherwise there
    // might be no late answer to test.
    await expect.poll(() => service.log(settings)).toHaveLength(1);
    await navigate(page, "/loops/12/posts");
    await expect(drawnRoom(page)).toContainText("Sales");
    await service.release("slow");
    // The room is already drawn, so the check after this would pass at once. The pause gives the
    // released settings time to overwrite it, should they do so.
    await page.waitForTimeout(200);
    await expect(drawnRoom(page)).toContainText("Sales");
  }
});

test.describe("on a phone", () => {
  test.use({ viewport: { width: 400, height: 800 } });

  test("a room that comes late leaves alone what was opened meanwhile", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/");
    const profile = page.locator("#postViewContent");
    for (const address of ["/loops/12/posts", "/loops/13/posts?tab=details"]) {
      // Cuts the address down to the room's own path, as the rule needs it:
      // /loops/13/posts?tab=details becomes /loops/13. The dot before "posts" matches the slash.
      await service.rule({ path: address.replace(/.posts.*/, ""), hold: "room" });
      await navigate(page, address);
      await navigate(page, "/members/5/profiles");
      await expect(profile).toContainText("Peter");
      const title = await page.title();
      // A release that is rejected does not fail the test. What counts is the screen afterwards,
      // which must still show the profile under the title noted just before.
      await service.release("room").catch(() => {});
      await page.waitForTimeout(300);
      await expect(profile).toContainText("Peter");
      await expect(page.locator("#postView")).toBeInViewport();
      await expect(page).toHaveTitle(title);
    }
  });

  test("no row is marked as open once the member came back from it", async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/loops/12/members");
    const ann = page.locator(".postListItem", { hasText: "Ann Lee" });
    await ann.click();
    await expect(page).toHaveTitle("Ann Lee - Acme");
    await expect(ann).toHaveClass(/postListSelected/);
    // The locator is looked up afresh at each use, so it finds Ann's row even if going back has
    // drawn the list anew.
    await page.goBack();
    await expect(ann).not.toHaveClass(/postListSelected/);
  });
});

test("lists have their information beside them, also after a wide screen or a post", async ({ page, signIn }) => {
  // Three starting points times five lists make 15 pairs with two navigations each, so the test
  // gets three times the usual timeout.
  test.slow();
  await signIn("peter");
  await openApp(page, "/");
  for (const before of ["/tasks", "/rooms/21/chat", "/posts/380"]) {
    for (const list of ["/private_posts", "/posts", "/search?q=a", "/featured_posts", "/loops/12/members"]) {
      await navigate(page, before);
      // Full opacity means the pane has finished fading in. Going on earlier would test a switch
      // from a half-drawn screen. A post has its own pane; the other two starting points share the
      // wide one.
      await expect(page.locator(before === "/posts/380" ? "#postView" : "#widePluginView")).toHaveCSS("opacity", "1");
      await navigate(page, list);
      await expect(page.locator("#infoView"), list).toHaveCSS("opacity", "1");
    }
  }
});

test("the page is called like the list again after a dashboard", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/notifications");
  const title = await page.title();
  for (const address of ["/subscribed", "/notifications/1/member_settings/5"]) {
    await navigate(page, "/tasks");
    // The dashboard's title must be seen first. Without this wait the check below could pass on
    // the title left from the round before.
    await expect(page).toHaveTitle("Tasks Dashboard - Acme");
    await navigate(page, address);
    await expect(page).toHaveTitle(title);
  }
});

test("the page is called like the chat again after a search over it", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms/21/chat");
  await expect(page).toHaveTitle("Lunch chat - Acme");
  // Names match by substring unless exact is set, so another button with "Search" in its name
  // could make this ambiguous.
  await page.getByRole("button", { name: "Search", exact: true }).click();
  await page.locator("#searchInput").fill("report");
  await page.keyboard.press("Enter");
  await expect(page).toHaveTitle("Search results - Acme");
  await page.goBack();
  await expect(page).toHaveTitle("Lunch chat - Acme");
});

test("settings come back with the way back", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/notifications");
  await navigate(page, "/notifications/1/member_settings/0");
  const settings = page.locator("#infoViewContent").getByText("Notification settings");
  await expect(settings).toBeVisible();
  await navigate(page, "/loops/12/posts");
  await expect(drawnRoom(page)).toContainText("Sales");
  await page.goBack();
  await expect(settings).toBeVisible();
  // The settings and a room's heading are drawn in the same container, so the settings must have
  // replaced the room, not joined it.
  await expect(drawnRoom(page)).toHaveCount(0);
  await expect(page).toHaveTitle("Inbox - Acme");
});

test("what a page before had to say is said once, and cannot run", async ({ page, context, signIn }) => {
  await signIn("peter");
  // Carries one harmless tag and one with a script handler. The first has to survive as an
  // element, the handler has to be gone from the toast's markup. Encoding keeps spaces and quotes
  // out of the raw cookie value.
  const value = encodeURIComponent("<b>Saved</b><img src=x onerror=alert(1)>");
  await context.addCookies([{ name: "tmp-info_message", value, domain: "localhost", path: "/" }]);
  // Answers the image's address, which ends in /x, with a real picture. It then loads without an
  // error, and the test rests on the markup rather than on whether an alert appears.
  await page.route("**/x", (route) =>
    route.fulfill({ contentType: "image/svg+xml", body: "<svg xmlns='http://www.w3.org/2000/svg'/>" }),
  );
  await openApp(page, "/");
  await expect(toast(page).locator("b")).toHaveText("Saved");
  expect(await toast(page).innerHTML()).not.toContain("onerror");
  // Dismisses the message, so that its showing up again after the next navigation would mean it
  // had been kept.
  await toast(page).click();
  await navigate(page, "/loops/12/posts");
  await expect(page).toHaveTitle("Sales <North> - Acme");
  await expect(toast(page)).toBeHidden();
});

test("a new language comes with the next address", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // Puts a counter in place of the reload, since a real one would wipe the page and the count with
  // it. The first call finds no value, starts from 0 and stores 1. Reflect.get reads a property
  // that the window type does not declare.
  await page.evaluate(() => {
    ZELTO.appRouter.silentReload = 1;
    ZELTO.appRouter.reload = () => Object.assign(window, { reloads: (Reflect.get(window, "reloads") ?? 0) + 1 });
  });
  await navigate(page, "/loops/12/posts");
  await expect(page.locator("#modalBlackout")).toContainText("Applying your changes...");
  expect(await page.evaluate(() => Reflect.get(window, "reloads"))).toBe(1);
});

test.describe("signing out", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  const signOut = async (page: Page) => {
    await page.locator("#headerAvatar").click();
    await page.getByRole("button", { name: "Log out" }).click();
  };
  // Returns the names of the keys found in either storage, so a signed-in member gives two and a
  // signed-out one an empty list.
  const keys = (page: Page) =>
    page.evaluate(() => ["shared_key", "session_key"].filter((key) => localStorage[key] ?? sessionStorage[key]));

  test("goes on to the service's own page, and leaves no key", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/");
    await service.rule({ path: "/login.json", status: 500, json: { error: "x" } });
    await navigate(page, "/tasks");
    await expect(page.locator("#widePluginView")).toHaveCSS("opacity", "1");
    await signOut(page);
    await expect.poll(() => service.log("/login.json")).toHaveLength(1);
    await expect(toast(page)).toContainText("Something went wrong");
    // After a refusal the member is still signed in, and on the same screen.
    await page.waitForTimeout(400);
    await expect(page.locator("#widePluginView")).toHaveCSS("opacity", "1");
    await navigate(page, "/loops/12/posts");
    await expect(page).toHaveTitle("Sales <North> - Acme");
    expect(await keys(page)).toHaveLength(2);

    // The delay keeps the first sign-out pending while the second is triggered, both within one
    // evaluate call. The log then holds two requests in all, the refused one and this one, so the
    // second trigger sent nothing.
    await service.rule({ path: "/login.json", json: { logoutUrl: "/__test/outbox?bye" }, delay: 300 });
    await page.evaluate(() => {
      ZELTO.appRouter.trigger("route:logout");
      ZELTO.appRouter.trigger("route:logout");
    });
    await expect(page).toHaveURL("/__test/outbox?bye");
    expect(await keys(page)).toEqual([]);
    expect(await service.log("/login.json")).toHaveLength(2);
  });

  test("an address that signs out does it once, also when the service refuses at first", async ({
    page,
    service,
    signIn,
    expectedErrors,
  }) => {
    // Adds to the list for this test alone, on top of the message that the whole group expects.
    expectedErrors.push(/login\.json/);
    await signIn("peter");
    await service.rule({ path: "/login.json", status: 500, json: { error: "x" } });
    await openApp(page, "/logout");
    await expect(page.locator("#homepage")).toBeVisible();
    await expect(page).toHaveURL("/");
    expect(await keys(page)).toHaveLength(2);

    await navigate(page, "/logout");
    // The login form can be filled in only if the second visit to /logout really signed the member
    // out.
    await page.getByPlaceholder("Email or Username").fill("peter");
    await page.getByPlaceholder("Password", { exact: true }).fill("test");
    await page.getByRole("button", { name: "Log In" }).click();
    await expect(page.locator("#homepage")).toBeVisible();
    expect(await keys(page)).toHaveLength(2);
    // The three are the refused sign-out, the accepted one and the sign-in through the form. A
    // sign-out repeated by itself would make it four.
    expect(await service.log("/login.json")).toHaveLength(3);
  });
});

test("after a chat the place is again the one whose list is shown", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await expect(page.locator("#curLoopName")).toHaveText("Sales <North>");
  await navigate(page, "/rooms/21/chat");
  await navigate(page, "/posts/123");
  // The chat in between has number 21, but the list beside the post is still that of room 12, and
  // the marked entry in the navigation has to agree with it.
  expect(await page.evaluate(() => ZELTO.appRouter.currentLoop)).toBe("12");
  await expect(page.locator("#navView [aria-current]")).toHaveAttribute("title", "Sales <North>");
});

test("a post has a list beside it, also where the page began in a chat", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms/21/chat");
  await navigate(page, "/posts/123");
  // The chat was the first screen, so no earlier list can be reused here and one has to be loaded
  // for the post.
  await expect(page.locator("#postList .postListItem").first()).toBeVisible();
  await expect(page).toHaveTitle(/Acme/);
});

test("the folder of a room that one is not in has its room around it", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/folders/2001/posts");
  // Asks just for some name and some heading, so the test does not depend on what the room is
  // called.
  await expect(page.locator("#curLoopName")).not.toBeEmpty();
  await expect(page.locator("#infoViewContent h2").first()).toBeVisible();
});
