/*
 * Drives the app in a browser as a signed-in member and checks the top bar, the bar of a room, the
 * stacking of layers, printing and the look of titles. The tests sign in before they open an
 * address, because what the page shows depends on the member. Measurements are taken inside the
 * page and come back as plain values, which are compared at once or polled until the layout has
 * settled. Phone tests set the window size before the app opens, so that it is narrow from the
 * start.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

/** The layer that a finger would touch in the middle of the window. */
const topmost = (page: Page) =>
  page.evaluate(() => {
    // The hit element is usually some inner node, so closest climbs to the nearest of the five
    // listed layers. If the point hits none of them, the result is undefined, and a poll on it
    // simply tries again.
    const element = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
    return element?.closest("#errorMsg, #confirmMsg, #fullscreenView, #modalViewGen, #headerBar")?.id;
  });

test("the member's menu opens under the picture, and closes at the next tap", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const menu = page.locator("#userOptionsMenu");
  const avatar = page.locator("#headerAvatar");
  await avatar.click();
  // Both boxes are read once, without retries, so the menu must be in its final place as soon as
  // it is there. Their right edges have to meet: with a picture at x 1000 and 40 wide, the menu
  // starts at 850, since 850 + 190 = 1040.
  const [picture, list] = [await avatar.boundingBox(), await menu.boundingBox()];
  expect(list).toMatchObject({ y: 50, width: 190 });
  expect((list?.x ?? 0) + 190).toBe((picture?.x ?? 0) + (picture?.width ?? 0));
  await expectAccessible(page);
  // Three ways to close follow: the picture again, another part of the bar, and a choice in the
  // menu. The menu has to leave the document, not just become invisible, and is opened anew before
  // the next way is tried.
  await avatar.click();
  await expect(menu).toHaveCount(0);
  await avatar.click();
  await page.locator("#navAppName").click();
  await expect(menu).toHaveCount(0);
  await avatar.click();
  await page.getByRole("button", { name: "Notifications" }).click();
  await expect(menu).toHaveCount(0);
  await expect(page).toHaveURL("/notifications/?type=priority");
});

test("two quick taps open the editor once", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const button = page.locator("#headerNewPost");
  // The two clicks come almost without a pause. If both of them toggled the tray, the second would
  // close what the first had opened.
  await button.dblclick();
  await expect(page.locator("#postEditTrayBox")).toBeInViewport();
  // A string given to toHaveClass is compared with the whole class attribute, so the button may
  // carry no other class here.
  await expect(button).toHaveClass("openedTab");
  // The pause sets the next click apart from the quick pair. A click on its own does toggle, and
  // closes the editor.
  await page.waitForTimeout(400);
  await button.click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await expect(button).not.toHaveClass("openedTab");
});

test("the bar of a room says what it is and how far the training is", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/5/posts");
  const bar = page.locator("#inLoopSubHeader");
  await expect(bar.getByRole("heading")).toBeVisible();
  await expect(bar.locator("#postsCount")).toHaveText("8");
  // In a wide window nothing is folded away: the button for the rest is hidden, and the members
  // entry is in view to its full extent.
  await expect(bar.locator("#subHeaderMore")).toBeHidden();
  await expect(bar.locator("#subHeaderMembers")).toBeInViewport({ ratio: 1 });
  await expect(page.locator("#headerBarTrainingStatus")).toHaveAttribute("style", /width: 38%/);
  await expectAccessible(page);

  const subscribe = bar.getByRole("button", { name: "Subscribe" });
  // The test knows no class names for the two states. It keeps the whole attribute from before the
  // click and waits until it differs, so any change of class will do.
  const before = await subscribe.getAttribute("class");
  await subscribe.click();
  await expect(subscribe).not.toHaveClass(before ?? "");
  // Polled, because the button may change before the request has reached the service. A length of
  // exactly one also rules out a second request for the same click.
  await expect.poll(() => service.log("/loops/5/subscribed")).toHaveLength(1);

  // The router moves within the running page. With trigger the handler of the route runs as well,
  // and not just the address changes.
  await page.evaluate(() => ZELTO.appRouter.navigate("/loops/27/posts", { trigger: true }));
  // The text is compared as rendered, so a name that was escaped twice would show as "Q&amp;A" and
  // fail.
  await expect(bar.getByRole("heading")).toHaveText("Q&A");
  await expect(page.locator("#headerBarTrainingStatus")).toBeHidden();
  await page.evaluate(() => ZELTO.appRouter.moveToLoop("bookmarks"));
  await expect(bar).toBeHidden();
});

test("members of a question box count who answers, and themselves", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/22/posts");
  // A room that is not loaded, or has no list of admins, counts as 0.
  const admins = () => page.evaluate(() => ZELTO.loops.get(22)?.attributes.admins?.length ?? 0);
  // The expected number below is worked out once, before the retries begin. Waiting for a digit
  // first makes sure that the room's data is there; with three admins, "4" is then expected.
  await expect(page.locator("#membersCount")).toHaveText(/\d/);
  await expect(page.locator("#membersCount")).toHaveText(String((await admins()) + 1));
});

test("on a phone the rest of a room is behind one button", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/5/posts");
  const more = page.locator("#subHeaderMore");
  const items = page.locator("#subHeaderDropdown .subHeaderItem");
  await more.click();
  await expect(items.first()).toBeVisible();
  // Read once, as the yardstick for the second opening. allInnerTexts does not wait, which is why
  // the first item must be visible beforehand.
  const entries = await items.allInnerTexts();
  expect(entries.slice(0, 4)).toEqual(["Posts", "Members", "Details", "Archived"]);
  expect(entries).toContain("Training");
  const box = await page.locator("#subHeaderDropdown").boundingBox();
  // The right edge of the list has to stay within the 400 pixels of the window.
  expect((box?.x ?? 0) + (box?.width ?? 0)).toBeLessThanOrEqual(400);
  await page.locator("#headerBar").click({ position: { x: 100, y: 20 } });
  await expect(items.first()).toBeHidden();
  await more.click();
  // An array compares number, order and texts, so opening the list again may neither double nor
  // drop an entry.
  await expect(items).toHaveText(entries);
  await page.getByRole("button", { name: "Archived" }).click();
  await expect(page).toHaveURL("/archived/5");
  await expect(items.first()).toBeHidden();
});

test("messages lie above questions, questions above everything else", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.evaluate(() => {
    // From 40vh, 20vh high: the boxes reach from 40 to 60 and cover the middle at 50, where
    // topmost looks. Placed elsewhere, they would not be hit, whatever their order.
    const middle = { top: "40vh", height: "20vh" };
    $("#modalViewGen").addClass("opened");
    ZELTO.fullScreenView.openView("/__test/outbox");
    $("#confirmMsg").css(middle);
    $("#errorMsg").css(middle);
  });
  // The layers are opened from the bottom up and none is closed in between, so each step shows
  // that the new one covers those before it. Here the view already has to win over the opened
  // modal.
  await expect.poll(() => topmost(page)).toBe("fullscreenView");
  await page.evaluate(() => ZELTO.y.confirmMsg("Sure?", "", "Yes"));
  await expect.poll(() => topmost(page)).toBe("confirmMsg");
  await page.evaluate(() => ZELTO.y.errorMsg("Refused"));
  await expect.poll(() => topmost(page)).toBe("errorMsg");
});

test("a printed post is the post alone", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/345");
  await expect(page.locator("#postView")).toContainText("Quarterly report");
  // This switches the page to its print styles without printing, and they stay in force for the
  // checks below.
  await page.emulateMedia({ media: "print" });
  for (const id of ["navWrapper", "headerBar", "headerBarSection", "postListView", "infoView"]) {
    await expect(page.locator(`#${id}`)).toBeHidden();
  }
  // Without a position of its own the post flows like ordinary text, and starts at the left edge,
  // where other panes stand on the screen.
  await expect(page.locator("#postView")).toHaveCSS("position", "static");
  expect(await page.locator("#postView").boundingBox()).toMatchObject({ x: 0 });
});

test("on a phone the pane in front is printed", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/31/posts");
  const row = page.locator("#postList").getByText("Fire drill for helpers");
  await expect(row).toBeVisible();
  await page.emulateMedia({ media: "print" });
  await expect(row).toBeVisible();
  await expect(page.locator("#headerBar")).toBeHidden();
  // The print styles are still on while the app moves from list to post. What is printed must
  // follow the pane in front, so the row visible a moment ago has to go.
  await navigate(page, "/posts/345");
  await expect(page.locator("#postTitle")).toBeVisible();
  await expect(row).toBeHidden();
});

test("a page over the whole window is printed alone", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/pl9/Shift-Plan");
  await expect(page.locator("#fullScreenIFrame")).toBeVisible();
  await page.emulateMedia({ media: "print" });
  await expect(page.locator("#fullScreenIFrame")).toBeVisible();
  for (const id of ["mainPanel", "fullscreenHeader"]) await expect(page.locator(`#${id}`)).toBeHidden();
});

test("a link can open a post in the dialog, and pictures are pasted where files may go", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const calls = await page.evaluate(() => {
    const heard: unknown[] = [];
    // Both functions are replaced by recorders, so no dialog opens and no file is taken in. The
    // calls are gathered in heard and returned from the page in the order they came.
    ZELTO.modalPostView.start = (id) => heard.push(id);
    ZELTO.DropView.manualDrop = (item, settings, variant) => {
      const { name, type } = item as File;
      heard.push([name, type, settings, variant]);
    };
    $("#infoViewContent").html(
      '<a class="appLink openModal" data-id="345" href="/posts/1">x</a><p class="dropZone" data-drop-zone-settings-name="comments"></p><i></i>',
    );
    // The link carries 345 as its data-id but /posts/1 as its address, so the recorded "345" shows
    // which of the two counts. It stays a string.
    $("#infoViewContent a").trigger("tap");
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File(["x"], "x.png", { type: "image/png" }));
    clipboardData.items.add("text", "text/plain");
    // The same clipboard, a picture and a text, is pasted into the drop zone and beside it. One
    // record is expected: the text is passed over, and so is the paste outside the zone.
    for (const target of document.querySelectorAll("#infoViewContent :is(p, i)")) {
      target.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true }));
    }
    return heard;
  });
  expect(calls).toEqual(["345", ["from clipboard", "image/png", "comments", "images"]]);
  await expect(page).toHaveURL("/");
});

/** How a title looks, and where it and its bar are. */
const lookOf = (title: Locator) =>
  title.evaluate((heading) => {
    // A title without a bar stands in for its own bar. Height, top and background come from the
    // bar, but the left edge from the heading, since that is where the words begin.
    const bar = heading.closest(".titleBar") ?? heading;
    const { fontSize, fontWeight, color } = getComputedStyle(heading);
    const { top, height } = bar.getBoundingClientRect();
    const { backgroundColor } = getComputedStyle(bar);
    return { left: heading.getBoundingClientRect().left, fontSize, fontWeight, color, top, height, backgroundColor };
  });

test("the titles of all screens look alike", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/");
  const title = (name: string) => page.getByRole("heading", { level: 1, name, exact: true });
  // Home is the yardstick, measured once. The others must equal it in every value, so even a shift
  // by a fraction of a pixel fails.
  const home = await lookOf(title("Home"));
  for (const [address, name] of [
    ["/loops/12/posts", "Sales <North>"],
    ["/tasks", "Task dashboard"],
    ["/forms", "Form builder"],
    ["/rooms", "Room creator"],
    ["/engagementanalytics", "Engagement Analytics"],
    ["/rooms/21/chat", "Lunch chat"],
  ] as const) {
    await navigate(page, address);
    // The locator waits for the heading, the poll for its final place and style. The address is
    // passed as the message, to tell which screen of the loop failed.
    await expect.poll(() => lookOf(title(name)), address).toEqual(home);
  }
});
