/*
 * Drives the post list in a real browser while the tests steer the service behind it. A test signs
 * in, opens an address, acts on rows, folders or filter fields, and then waits with retrying
 * assertions until the page agrees. Where an in-between state matters, service.rule holds the
 * matching answers before the action that asks for them, the state is checked, and service.release
 * lets them go. Post and folder numbers, texts and row counts such as 75 or 29 depend on the data
 * the service offers, so a change there has to be followed here.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

/**
 * The helpers return locators, which are looked up again at each use. A row kept in a constant
 * therefore follows the list as it is redrawn, and "first" means whichever row is first at that
 * moment.
 */
const rows = (page: Page) => page.locator(".postListItem");
const rowOf = (page: Page, post: number) => page.locator(`#p${post}`);
const list = (page: Page) => page.locator("#postListScroll");
const folders = (page: Page) => page.locator("#curLoopFolder");

/**
 * Returns once at least one row is there, so that a test can read or press rows at once. An
 * address whose list is empty would time out here.
 */
async function open(page: Page, address: string) {
  await openApp(page, address);
  await expect(rows(page)).not.toHaveCount(0);
}

test("on a phone the row of the open post is known the second time, too", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const row = page.locator("#p345 a").first();
  await row.focus();
  // The second round starts from the focus that Escape gave back in the first, as Enter goes to
  // whatever has the focus.
  for (const _ of [1, 2]) {
    await page.keyboard.press("Enter");
    // The title, or the new comment to which the post leads its reader.
    await expect(page.locator("#postView :focus")).toBeVisible();
    await page.keyboard.press("Escape");
    await expect(row).toBeFocused();
  }
});

test("a room's posts stand under their days, each one once, to the last", async ({ page, service, signIn }) => {
  // A Wednesday afternoon in Greenwich, for the service and the browser.
  const now = Date.UTC(2026, 2, 4, 15);
  // Date.UTC counts months from zero, so 2 is March, and gives milliseconds, while the service
  // takes seconds. Both clocks are set before the page opens; otherwise the two sides could
  // disagree on which posts are of today. A Wednesday leaves Tuesday and Monday as days of their
  // own before the rest.
  await service.reset({ now: now / 1000 });
  await page.clock.setFixedTime(now);
  await signIn("peter");
  await open(page, "/loops/12/posts");
  const markers = page.locator(".dayMarker");
  await expect(markers).toHaveText([/^Today\s*Updated \d+:\d\d/, "Tuesday", "Monday", "Before this week"]);
  // One scroll reaches only the end of what is loaded, and the next page then makes the list
  // longer. The scroll is therefore repeated until all 75 rows are there, with a short inner
  // timeout so that a failed try soon leads to the next.
  await expect(async () => {
    await list(page).evaluate((element) => element.scrollTo(0, element.scrollHeight));
    await expect(rows(page)).toHaveCount(75, { timeout: 500 });
  }).toPass();
  // The count alone would also hold if one post came twice and another not at all; 75 different
  // ids rule that out.
  expect(new Set(await rows(page).evaluateAll((all) => all.map(({ id }) => id))).size).toBe(75);
  await expect(markers).toHaveCount(4);
  await expect(page.locator("#lazyDown")).toHaveCSS("opacity", "0");
  // A list that is sorted by title has no days.
  await navigate(page, "/loops/27/posts");
  await expect(page).toHaveTitle("Q&A - Acme");
  await expect(markers).toHaveCount(0);
});

test("words and folders above the list choose what it shows", async ({ page, service, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  await expectAccessible(page);
  const first = rows(page).first();
  // Kept as the mark of the unfiltered list. It is compared again while folder 1201 is still
  // chosen, which works as long as the room's first post is also the first of that folder.
  const all = await first.textContent();
  // Only the first pages count: the next ones follow by themselves.
  const listsOf = async (path: string) => (await service.asked(path)).filter((address) => address.endsWith("offset=0"));

  await folders(page).selectOption("1201");
  await expect.poll(() => listsOf("/folders/1201/posts")).toHaveLength(1);
  // Typed in one go: after a pause the first letters would be searched for, too.
  await page.locator("#listQuickFilter").evaluate((field: HTMLInputElement) => {
    // All three events are sent within one script run, so no timer of the page can fire between
    // them. Setting the value from a script raises no input event, hence the explicit dispatch.
    for (const typed of ["q", "qu", "quo"]) {
      field.value = typed;
      field.dispatchEvent(new InputEvent("input", { bubbles: true }));
    }
  });
  await expect(first).toContainText("second quote");
  // The whole array is compared: one search for "quo" within the chosen folder, and none for "q"
  // or "qu". The wait for the found row comes first because the requests are read just once here.
  expect(await listsOf("/search")).toEqual(["/search?q=quo&folder_id_i=1201&limit=30&offset=0"]);
  await page.locator("#listQuickFilterClear").click();
  await expect.poll(() => first.textContent()).toBe(all);
  await expect(folders(page)).toHaveValue("1201");
  await expect(page.locator("#listQuickFilterClear")).toBeHidden();

  // Takes the direct children only. A group of options is named by its label attribute, as its
  // text would run its options together; a plain option has no such attribute and falls back to
  // its text.
  const labels = await folders(page)
    .locator("> *")
    .evaluateAll((parts) => parts.map((part) => part.getAttribute("label") ?? part.textContent));
  expect(labels).toEqual([
    ...["All folders", "Upcoming events", "Events I am attending", "My tasks"],
    ...["Discussions", "Customer days", "Follow-ups"],
  ]);
  await folders(page).selectOption("upcomingEvents");
  await expect(rows(page).locator(".postEventDetails")).toHaveCount(2);
  await expect(rows(page)).toHaveCount(2);

  // When the room is opened again, all of it shows, and the controls say so.
  await page.locator("#listQuickFilter").fill("autumn");
  // The events folder and the filter are both set at this point, so the move that follows has two
  // controls to put back.
  await expect(rows(page)).toHaveCount(1);
  await navigate(page, "/loops/12/posts");
  await expect.poll(() => first.textContent()).toBe(all);
  await expect(folders(page)).toHaveValue("0");
  await expect(page.locator("#listQuickFilter")).toHaveValue("");
  await expect(page.locator("#viewAll")).toBeVisible();
});

test("the way back from a row leads to its place, among the same rows", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  const posts = page.locator(".postListItem[data-id]");
  // Without a field the list is scrolled deep and a row far down is opened; with a field the list
  // is narrowed by typing and its first row is opened.
  const cases = [
    ["/search?q=a%20b", undefined],
    ["/loops/1/members", undefined],
    ["/notifications/?type=detailed", undefined],
    ["/loops/12/posts", "#listQuickFilter"],
    ["/", "#listQuickFilter"],
  ] as const;
  for (const [address, field] of cases) {
    await navigate(page, address);
    await expect(page).toHaveURL(address);
    if (field) {
      await page.locator(field).fill("second quote");
      await expect(posts.first()).toContainText("second quote");
    } else {
      // Past the first page.
      await expect(async () => {
        await list(page).evaluate((element) => element.scrollTo(0, element.scrollHeight));
        // A search asks for 30 rows at a time, so more than 60 means that a third page has begun.
        // Index 50, the 51st post, then lies well below the first page.
        expect(await rows(page).count()).toBeGreaterThan(60);
      }).toPass();
    }
    const row = posts.nth(field ? 0 : 50);
    // Read before the row is opened, since the id still names the same row after the way back,
    // whatever position it has then.
    const id = await row.getAttribute("id");
    await row.locator("a").first().press("Enter");
    await expect(page).toHaveURL(/\/(posts|members)\/\d+/);
    await page.goBack();
    await expect(page).toHaveURL(address);
    // Beside a room's members the profile stays open.
    if (!address.endsWith("/members")) await expect(page.locator("#infoView")).toHaveCSS("opacity", "1");
    // Being in the document is not enough: a list that came back scrolled to its top would hold
    // row 50 as well, but out of sight.
    await expect(page.locator(`#${id}`)).toBeInViewport();
    if (field) await expect(page.locator(field)).toHaveValue("second quote");
  }
  // A link to the place shows all of it.
  await posts.first().locator("a").first().press("Enter");
  // The last case left "/" with its field filled, so the list has a filter to lose. Here the place
  // is reached by a link instead of by going back.
  await expect(page).toHaveURL(/\/posts\/\d+/);
  await navigate(page, "/");
  await expect(page.locator("#listQuickFilter")).toHaveValue("");
});

test("a room that was left before it came shows its own list when one goes there again", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  await rows(page).first().locator("a").first().press("Enter");
  await expect(page).toHaveURL(/\/posts\/\d+/);
  // Set before the move, so that the room's answers are still held when the reader goes back. They
  // are released while the post is open, and only then does the way lead forward to the room.
  await service.rule({ path: "/loops/13*", hold: "room" });
  await navigate(page, "/loops/13/posts");
  await page.goBack();
  await expect(page).toHaveURL(/\/posts\/\d+/);
  await service.release("room");
  await page.goForward();
  await expect(page).toHaveTitle("Marketing - Acme");
  await expect(rows(page).first()).toContainText("Marketing");
});

test("a folder of events is chosen above its list, and searched alone", async ({ page, service, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  for (const [folder, name] of [
    [1202, "All events - Customer days"],
    [1501, "All tickets - Printers"],
  ]) {
    await navigate(page, `/folders/${folder}/posts`);
    // The pairs mix numbers and strings and are not declared constant, so the name has the type of
    // either and is turned into a string for the assertion.
    await expect(folders(page).locator("option:checked")).toHaveText(String(name));
  }
  await page.locator("#listQuickFilter").fill("jam");
  // The loop ended in folder 1501, so the search has to go to that folder's own address. The word
  // is filled in at one stroke, which makes for a single request.
  await expect.poll(() => service.log("/tickets/1501/posts")).toHaveLength(1);
});

test("passages show again in a search that does not hide them", async ({ page, signIn }) => {
  await signIn("peter");
  const search = "/search?q=hand%20tools";
  const passages = page.locator(".searchHighlightItem");
  const toggle = page.locator("#highlightToggle");
  await open(page, search);
  await expect(passages).toHaveCount(1);
  await toggle.click();
  await expect(toggle).toHaveText("Show highlights");
  await expect(passages).toHaveCount(0);
  // The address is the same as before, so hiding the passages must not outlast the view in which
  // it was chosen.
  await navigate(page, search);
  await expect(toggle).toHaveText("Hide highlights");
  await expect(passages).toHaveCount(1);
});

test("a task's status is changed in its row", async ({ page, service, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/18/posts");
  // Held so that the blackout can be seen for certain; a quick answer could take it away before
  // the assertion looks.
  await service.rule({ path: "/tasks/400.json", hold: "saving" });
  const status = rowOf(page, 400).locator("select");
  await status.click();
  await status.selectOption("completed");
  await expect(page.locator("#modalBlackout")).toBeVisible();
  await service.release("saving");
  await expect(page.locator("#modalBlackout")).toBeHidden();
  // The match minds upper and lower case: "Overdue" contains "due" but not "Due", so the old label
  // cannot satisfy this line.
  await expect(rowOf(page, 400)).toContainText("Due");
  await expect(rowOf(page, 400)).not.toContainText("Overdue");
  await expect(status).toHaveValue("completed");
  // The select sits in a row that leads to the task, and using it must not open the task.
  await expect(page).toHaveURL("/loops/18/posts");
  await rowOf(page, 400).getByRole("link").click();
  const onItsPage = page.locator("#postFormBox");
  await expect(onItsPage).toContainText(/completed/i);
  // The task is now open beside its row, and a change made in the row has to reach the open page
  // too.
  await status.selectOption("in progress");
  await expect(onItsPage).toContainText(/in progress/i);
  await status.selectOption("completed");
  await expect(onItsPage).toContainText(/completed/i);
  // Loads the document anew, so the status seen afterwards comes from the service and not from
  // what the page remembered.
  await page.goto("/loops/18/posts");
  // The room opens with its open tasks.
  await folders(page).selectOption("0");
  await expect(status).toHaveValue("completed");
});

test("members answer group tasks, and see all others only", async ({ page, service, signIn }) => {
  await signIn("ann");
  await open(page, "/loops/14/posts");
  const status = rowOf(page, 461).locator("select");
  await expect(status).toHaveValue("Not Started");
  await status.selectOption("In Progress");
  // Counts the writes among all requests: one choice makes exactly one PUT.
  await expect.poll(async () => (await service.questions()).filter(({ method }) => method === "PUT").length).toBe(1);
  await expect(page.locator("#modalBlackout")).toBeHidden();
  await expect(status).toHaveValue("In Progress");
  await signIn("peter");
  await page.goto("/loops/14/posts");
  await folders(page).selectOption("0");
  // An element that does not exist counts as hidden as well, so the row must be there before the
  // lack of its select says anything.
  await expect(rowOf(page, 461)).toBeVisible();
  await expect(status).toBeHidden();
});

test.describe("a refused status", () => {
  // The browser itself writes this line to the console when a request is answered with 400, so it
  // is named as expected.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("is said, and the row shows the old one", async ({ page, service, signIn }) => {
    await signIn("peter");
    await open(page, "/loops/18/posts");
    const errors = [{ message: "Refused", zelto_message: "<i>Closed</i>" }];
    await service.rule({ path: "/tasks/401.json", status: 400, json: { errors } });
    const status = rowOf(page, 401).locator("select");
    // Read before the choice, as the select shows the new value until the refusal puts the old one
    // back.
    const before = await status.inputValue();
    await status.selectOption("completed");
    // Both messages are joined by a dash, and the tags are expected as characters. Rendered as
    // markup, they would be gone from the text.
    await expect(toast(page)).toHaveText("Errors: Refused - <i>Closed</i>");
    await expect(status).toHaveValue(before);
  });
});

test("rows say how things stand for the member", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/31/posts");
  await folders(page).selectOption("0");
  for (const [post, text] of [
    [357, "At Capacity"],
    [359, "Past Event"],
    [360, "Prereq Not Fulfilled"],
  ] as const) {
    await expect(rowOf(page, post)).toContainText(text);
  }
  await navigate(page, "/loops/5/posts");
  await expect(rowOf(page, 371)).toContainText("Pending Approval");
  await navigate(page, "/loops/15/posts");
  await expect(rows(page).filter({ hasText: "In Review" })).not.toHaveCount(0);
  // A title with markup is text, and so is a room's name.
  await navigate(page, "/loops/12/posts");
  // A title inserted as markup would create this image element; shown as text it creates none.
  await expect(rowOf(page, 347).locator("img[src=x]")).toHaveCount(0);
  await expect(rowOf(page, 347)).toContainText("Sales <North>");
});

test("unread posts alone, until all are read", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  const read = page.locator(".postListRead");
  await page.locator("#viewUnread").click();
  await expect(read).toHaveCount(0);
  // An empty list has no read rows either, so this makes sure that unread ones are really shown.
  await expect(rows(page)).not.toHaveCount(0);
  await page.locator("#markAsRead").click();
  await expect(page.locator(".postListItem:not(.postListRead)")).toHaveCount(0);
  // The row of the button goes once the service has marked the posts.
  await expect(page.locator("#listFilterFirstRow")).toBeHidden();
  // The wait before this matters: a reload that overtook the marking could bring unread posts
  // back. Afterwards the list shows read rows again, until the unread view is chosen once more.
  await page.reload();
  await expect(read).not.toHaveCount(0);
  await page.locator("#viewUnread").click();
  await expect(page.getByText("You have read everything here")).toBeVisible();
  await page.locator("#emptyShowAllPosts").click();
  await expect(rows(page)).not.toHaveCount(0);
  await expect(page.getByText("You have read everything here")).toBeHidden();
});

test("arrows go on from the open post, also to the next page", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  await list(page).evaluate((element) => element.scrollTo(0, element.scrollHeight));
  // Each fetched page has a container of its own. The second one must be filled before the arrows
  // are used, as the step tried here goes from the last row of one container to the first of the
  // next.
  await expect(page.locator("#listPage1 .postListItem")).toHaveCount(29);
  const selected = page.locator(".postListSelected");
  const last = page.locator("#listPage0 .postListItem").last();
  await last.click();
  await expect(selected).toHaveId((await last.getAttribute("id")) ?? "");
  await expect(page.locator("#postView")).toContainText((await last.locator(".postListTitle").textContent()) ?? "");
  const next = page.locator("#listPage1 .postListItem").first();
  await page.keyboard.press("ArrowDown");
  await expect(next).toHaveClass(/postListSelected/);
  // The hyphen ends the number in the address; without it, post 34 would also match "/posts/345-".
  await expect(page).toHaveURL(new RegExp(`/posts/${(await next.getAttribute("data-id")) ?? ""}-`));
  await page.keyboard.press("ArrowUp");
  await expect(last).toHaveClass(/postListSelected/);
  await expect(selected).toHaveCount(1);
});

test("old rows stay until the new ones are there, whatever was given up on the way", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  await folders(page).selectOption("upcomingEvents");
  await expect(rows(page)).toHaveCount(2);
  // Set only after the two events are shown, so that the first fetch goes through and the two
  // refreshes are held.
  await service.rule({ path: "/events/12/posts", hold: "list", times: 2 });
  // The second call aborts the first.
  await page.evaluate(() => ZELTO.postList.refreshList());
  await page.evaluate(() => ZELTO.postList.refreshList());
  // Nothing is expected to change, so there is no assertion to wait on: the count of two would
  // pass at once, before a wrong clearing had time to happen.
  await page.waitForTimeout(300);
  await expect(rows(page)).toHaveCount(2);
  await expect(page.locator("#postListViewEmpty")).toBeHidden();
  await service.release("list");
  // Rows of both calls added together would make four, and new rows added to the old ones would
  // also exceed two.
  await expect(rows(page)).toHaveCount(2);
  // An empty list takes the old rows away as well.
  await page.locator("#listQuickFilter").fill("xyzzy");
  await expect(rows(page)).toHaveCount(0);
  await expect(page.locator("#postListViewEmpty")).toBeVisible();
});

test("who searches in vain is told so", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/loops/12/posts");
  for (const [address, field] of [
    ["/loops/12/members", "#memberAutoField"],
    ["/loops", "#loopAutoField"],
  ] as const) {
    // Both addresses use the same element for an empty result, but each has its own field to
    // search in.
    await navigate(page, address);
    await page.locator(field).fill("xyzzy");
    await expect(page.locator("#postListViewEmpty")).toHaveText("No results");
  }
});

test.describe("on a phone", () => {
  test.use({ viewport: { width: 400, height: 800 }, hasTouch: true });

  test("the list is pulled down to fetch it anew", async ({ page, service, signIn }) => {
    await signIn("peter");
    await open(page, "/loops/12/posts");
    // Playwright's own touch call only taps, so the drag is sent as raw events over the DevTools
    // protocol, which ties this test to Chromium.
    const touch = await page.context().newCDPSession(page);
    const pull = async (distance: number) => {
      // Before each pull another member comments on post 12010. A list fetched anew then starts
      // with that post, and this is how a refresh is told from none.
      await service.as("ann", "POST", "/posts/12010/comments", { body: "x", status: "visible" });
      const move = (type: "touchStart" | "touchMove" | "touchEnd", y = 0) =>
        touch.send("Input.dispatchTouchEvent", { type, touchPoints: type === "touchEnd" ? [] : [{ x: 200, y }] });
      await move("touchStart", 300);
      // The finger moves in steps of 15 pixels from y 300: a pull of 60 makes four moves and ends
      // at 360, one of 150 makes ten and ends at 450.
      for (let way = 15; way <= distance; way += 15) await move("touchMove", 300 + way);
      await move("touchEnd");
    };
    const first = rows(page).first();
    await pull(60);
    // Gives a refresh that should not come the time to show itself; the next check would otherwise
    // pass before any answer.
    await page.waitForTimeout(300);
    await expect(first).not.toHaveId("p12010");
    const indicator = page.locator("#postRefreshList");
    await pull(150);
    await expect(first).toHaveId("p12010");
    // At -20px the sign is at rest, at 8px it shows that a refresh is still under way.
    await expect(indicator).toHaveCSS("top", "-20px");
    // Pulled again while the second page is on its way, the sign stays until the new first page is there.
    await service.rule({ path: "/loops/12/posts", hold: "slow", times: 2 });
    // The rule holds two answers: this call takes the first, the pull after it the second.
    await page.evaluate(() => ZELTO.postList.fetchPage());
    await pull(150);
    // Long enough for the sign to have left if giving up the page fetch took it away, since the
    // check after it would also pass on a brief glimpse.
    await page.waitForTimeout(500);
    await expect(indicator).toHaveCSS("top", "8px");
    await service.release("slow");
    await expect(indicator).toHaveCSS("top", "-20px");
    await first.tap();
    await expect(page).toHaveURL(/\/posts\/12010-/);
  });
});
