/*
 * Checks the home feed, what stands above and beside it, and how it takes news from others. Other
 * members act through the service while the page stays open, so the page has to learn of their
 * posts by itself. Tests about the first load set their rules or window size before the app opens,
 * and those about later visits move away from home and back.
 */
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

/**
 * The posts go to room 12, the one whose unread bubble the first test watches.
 */
const post = (title: string) => ({ loop_id: 12, form_id: 1, folder_id: 1201, title, status: "visible" });

test("news of others are announced above the list, and a tap shows them", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const unread = page.locator('#navView [data-key="l12"] .unreadCountBubble');
  const notice = page.getByText("New updates");
  // Read before anyone writes, so that the later counts are relative: one more after the first
  // post, three more after the third.
  const before = Number(await unread.textContent());
  // At the top, a page that has only just connected would show the post at once.
  await page.locator("#postListScroll").evaluate((list) => list.scrollTo(0, 1500));
  await service.as("ann", "POST", "/posts", post("The north gate is open again"));
  // The count shows that the news has arrived before the notice is tapped.
  await expect(unread).toHaveText(String(before + 1));
  await notice.click();
  await expect(notice).toBeHidden();
  await expect(page.locator(".postListItem", { hasText: "The north gate is open again" })).toBeInViewport({ ratio: 1 });

  // In its room, the bar above the list counts it.
  await navigate(page, "/loops/12/posts");
  await expect(page).toHaveTitle(/^Sales/);
  // The title was awaited first, so this number belongs to the room and not to the screen before.
  const posts = Number(await page.locator("#postsCount").textContent());
  await service.as("ann", "POST", "/posts", post("The south gate is open, too"));
  await notice.click();
  await expect(page.locator("#postsCount")).toHaveText(String(posts + 1));

  // The new post is not for the list of this room, so nothing is announced.
  await navigate(page, "/loops/13/posts");
  await service.as("ann", "POST", "/posts", post("It is closed again"));
  // The third post raises the count of room 12 while room 13 is open. Waiting for it proves that
  // the news has come in, so a hidden notice means that it was held back and is not merely late.
  await expect(unread).toHaveText(String(before + 3));
  await expect(notice).toBeHidden();
});

test("beside the home feed stand featured posts and what the member has to do", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await expect(page.locator("#homeFeatured .loopTaskList")).toHaveCount(3);
  await expect(page.locator("#homeTasks .loopTaskList")).toHaveCount(4);
  await expectAccessible(page);
  await page.locator("#homeFeatured .loopTaskList").first().click();
  await expect(page).toHaveURL(/\/posts\/\d+/);

  // An organisation may copy its form for tasks, and all of them are the member's.
  await navigate(page, "/");
  // The form is added after the page was drawn, so the link has to gather the forms when it is
  // clicked. The new id then ends the list, as in form_id_i=4,8,999.
  await page.evaluate(() => ZELTO.forms.add({ form_id: 999, form_type_name: "task", name: "Errand" }));
  await page.locator("#viewAllMyTasks").click();
  await expect(page).toHaveURL(/form_id_i=[\d,]+,999/);
  await expect(page.locator(".postListItem").first()).toBeVisible();
  // A word narrows the search, which stays one among all these forms.
  await page.locator("#searchIcon").click();
  await page.locator("#searchInput").fill("oil");
  await page.keyboard.press("Enter");
  await expect(page).toHaveURL(/q=oil.*form_id_i=[\d,]+,999/);
  await signIn("nina");
  await openApp(page, "/");
  // Awaited first, because a count of zero would also hold before anything is drawn.
  await expect(page.getByRole("button", { name: "Join a room" })).toBeVisible();
  await expect(page.locator(".loopTaskList")).toHaveCount(0);
});

test("members in no room are led to the rooms when they want to write a post", async ({ page, signIn }) => {
  await signIn("nina");
  await openApp(page, "/");
  await page.keyboard.press("Escape");
  await page.locator("#headerNewPost").click();
  const editor = page.locator("#postEditTray");
  await editor.getByRole("button", { name: "Join a room" }).click();
  // The button leads to the public rooms, and the editor it stood in has to give way.
  await expect(page).toHaveURL("/loops?public=1");
  await expect(editor.getByRole("button", { name: "Join a room" })).toBeHidden();
});

test("a home page that comes late leaves the next screen alone", async ({ page, service, signIn }) => {
  // The answer for the home page is held back until release, so the member is already in a room
  // when it comes.
  await service.rule({ path: "/views.json", query: "home=1", hold: "home" });
  await signIn("peter");
  await openApp(page, "/");
  await navigate(page, "/loops/12/posts");
  const pane = page.locator("#infoViewContent");
  await expect(pane).toContainText("Sales <North>");
  await service.release("home");
  // The late answer gets time to do its harm. Without the pause the next check would pass at once,
  // on the text that is still there.
  await page.waitForTimeout(500);
  await expect(pane).toContainText("Sales <North>");
});

test("cards above the posts lead to what waits for the member", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // Cards share their class with ordinary posts; the totals inside tell them apart.
  const cards = page.locator("#postList .postListItem:has(.itemTotals)");
  const texts = [
    ...["Training to complete 2 recommended", "Policies to accept 1 not accepted", "Tasks to complete 45 incomplete"],
    ...["Overdue tasks 5 overdue", "Unread mentions 3 unread", "Upcoming events 2 upcoming"],
  ];
  await expect(cards).toHaveText(texts);
  // Counted from 0, this is the fifth card, "Unread mentions 3 unread", which fits the address
  // below.
  await cards.nth(4).click();
  await expect(page).toHaveURL("/notifications/?type=priority&unread_posts=1");
  // The cards are back at once, before the answer: nothing moves under the pointer.
  await page.goBack();
  await expect(cards).toHaveText(texts);
});

test("phones ask for no home page", async ({ page, service, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/");
  // The cards show that the feed has loaded, so an empty list of requests is more than a look
  // taken too early.
  await expect(page.getByText("Training to complete")).toBeVisible();
  expect(await service.asked("/views.json?home")).toEqual([]);
});

test("a plug-in's home page takes the place of ours, and knows who comes", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const frame = page.locator("#homeIFrame");
  // Set in the running page, so it takes effect at the next visit to home.
  await page.evaluate(() => Object.assign(ZELTO.y, { home_url: "/plugin-page.html?for=plugincore" }));
  // Home is visited twice on purpose. The pattern allows nothing after the key, so a second visit
  // must not append another one to the address.
  for (const address of ["/loops/12/posts", "/", "/loops/12/posts", "/"]) await navigate(page, address);
  await expect(frame).toHaveAttribute("src", /^\/plugin-page\.html\?for=plugincore&shared_key=[^&]+$/);
});
