/*
 * Drives the post list through paging, unread and ticket filters, returning to a room, empty
 * places and failed requests. The tests compare the rows on the page with the requests and changes
 * the service sees, often while a second member or window alters the same list. A rule with a hold
 * keeps an answer back until it is released under the same name, which fixes the order of events
 * that would otherwise race. Rules and routes therefore have to be set before the navigation or
 * scroll that sends the request.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";

const rows = (page: Page) => page.locator("#postList a");

const failure = (page: Page) => page.locator("#postListFailure .loadFailed");
const scrollDown = (page: Page) =>
  page.locator("#postListScroll").evaluate((list) => list.scrollTo(0, list.scrollHeight));

/**
 * The function runs in the browser, where variables of the test do not exist, so both values
 * travel as one tuple argument. This starts a list directly, without a change of address.
 */
const start = (page: Page, kind: string, query = "") =>
  page.evaluate(([name, words]) => ZELTO.postList.newList(name, false, words), [kind, query] as const);

test("a room comes page by page, to its end", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/13/posts");
  await expect(rows(page)).toHaveCount(30);
  // A comment takes one of the last posts to the top. The others move down, so that one comes a second time.
  await service.as("ann", "POST", "/posts/13060/comments", { body: "x", status: "visible" });
  // Scrolling is repeated because every page that arrives moves the end further down. The short
  // timeout hands control back to the next scroll instead of waiting long for rows nobody has
  // asked for.
  await expect(async () => {
    await scrollDown(page);
    await expect(rows(page)).toHaveCount(64, { timeout: 500 });
  }).toPass();
  await expect(page.getByText("Nothing here yet")).toBeHidden();
  // After a slow start the first page is asked for once more, for news.
  const pages = async () => new Set((await service.asked("/loops/13/posts")).map((address) => address.split("?")[1]));
  // Neighbouring pages share one place: the first covers 0 to 29, the second 29 to 58, the third
  // starts at 58. The set makes it irrelevant how often the first page was asked for.
  await expect.poll(pages).toEqual(new Set([0, 29, 58, 64].map((offset) => `limit=30&offset=${offset}`)));
  // A count of 64 could still hide one post shown twice and another left out. Distinct addresses
  // rule that out.
  const links = await rows(page).evaluateAll((all) => all.map((row) => row.getAttribute("href")));
  expect(new Set(links).size).toBe(64);
});

test("unread posts are all listed, also while they are read", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/30/posts");
  const unread = async () => {
    // One large request gives the full set of unread ids to compare with, taken before anything is
    // read. It is sent from the page, so it uses the session of the signed-in member.
    const query = "/loops/30/posts?limit=500&offset=0&unread_posts=1";
    const { posts } = await page.evaluate((address) => jQuery.getJSON(address), query);
    return (posts as { post_id: number }[]).map(({ post_id }) => `p${post_id}`);
  };
  const all = await unread();
  await page.locator("#viewUnread").click();
  await expect(rows(page)).toHaveCount(30);
  // Reading shortens the unread list at the service while the page keeps its rows. If the first 15
  // of the list are gone, a request at offset 29 begins at the former place 44, and places 30 to
  // 43 would be skipped.
  for (const id of all.slice(0, 10)) {
    await page.locator(`#${id}`).click();
    await expect(page.locator(`#${id}`)).toHaveClass(/postListSelected/);
  }
  // Others are read in another window.
  for (const id of all.slice(10, 15)) await service.as("peter", "GET", `/posts/${id.slice(1)}`);
  // Waits until the service counts all fifteen as read. Scrolling earlier could fetch the next
  // page from a list that has not moved yet, and the case would go untested.
  await expect.poll(unread).toHaveLength(all.length - 15);
  await expect(async () => {
    await scrollDown(page);
    expect(await page.evaluate(() => ZELTO.postList.allLoaded)).toBe(1);
  }).toPass();
  // Both sides are sorted, so this checks that no post is missing or doubled, not the order. The
  // posts read meanwhile must still be there.
  await expect
    .poll(() => page.locator(".postListItem[data-id]").evaluateAll((list) => list.map(({ id }) => id).toSorted()))
    .toEqual(all.toSorted());
});

test("open tickets are all listed, also while they are closed here and elsewhere", async ({
  page,
  service,
  signIn,
}) => {
  // The ids run from p500 to p539. They have equal length, so sorting them as text later gives
  // this same order.
  const all = Array.from({ length: 40 }, (_, index) => `p${500 + index}`);
  const set = (id: string, ticket_status: string) =>
    service.as("tina", "PUT", `/posts/${id.slice(1)}`, { status: "visible", ticket_status });
  for (const id of all) await set(id, "Open");
  await signIn("tina");
  await openApp(page, "/tickets/15/posts?type=loops&filter=all_open");
  await expect(rows(page)).toHaveCount(30);
  const listed = () =>
    page.locator("#postListScroll .postListItem[data-id]").evaluateAll((list) => list.map(({ id }) => id));
  // The first two are closed in this window, ten of the others by a direct request. The empty
  // defaults only satisfy the type checker, as 30 rows have just been seen.
  const [first = "", second = "", ...others] = await listed();
  for (const id of [first, second]) {
    await page.locator(`#${id}`).click();
    await expect(page).toHaveURL(new RegExp(`/posts/${id.slice(1)}`));
    await page.locator('#postView .dropdownInlineEdit[data-value="Closed"]').click();
    // The new status has to show before the next ticket is opened, or the loop could move on while
    // the change is under way.
    await expect(page.locator("#postView .pvCur[data-value=Closed]")).toBeVisible();
  }
  // Twelve of the forty are closed after this, which leaves 28 open. An offset of 29 counted in
  // the shortened list would return nothing, yet all forty are expected in the end.
  for (const id of others.slice(0, 10)) await set(id, "Closed");
  await expect(async () => {
    await scrollDown(page);
    expect(await page.evaluate(() => ZELTO.postList.allLoaded)).toBe(1);
  }).toPass();
  await expect.poll(async () => (await listed()).toSorted()).toEqual(all);
});

test("a room that is opened again shows at once, and is drawn anew only after news", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await expect(rows(page)).not.toHaveCount(0);
  // Leaves for an empty room, so no rows of the old list remain on the page, then returns while
  // the answer is held. The 30 rows must therefore come from what the client kept. The mark on the
  // first row lasts as long as that element is not replaced.
  const comeBack = async () => {
    await navigate(page, "/loops/8/posts");
    await expect(page.getByText("Nothing here yet")).toBeVisible();
    await service.rule({ path: "/loops/12/posts", hold: "list" });
    await navigate(page, "/loops/12/posts");
    await expect(rows(page)).toHaveCount(30);
    await rows(page)
      .first()
      .evaluate((row) => row.setAttribute("data-before", ""));
    await service.release("list");
  };
  const before = page.locator("[data-before]");

  await comeBack();
  // The mark is looked for after curPage has become 1. Right after the release it could still be
  // there merely because the answer had not arrived.
  await expect.poll(() => page.evaluate(() => ZELTO.postList.curPage)).toBe(1);
  await expect(before).toHaveCount(1);

  // The comment lifts post 12010 to the top, so the kept rows are out of date. The missing mark
  // shows that they were drawn anew.
  await service.as("ann", "POST", "/posts/12010/comments", { body: "x", status: "visible" });
  await comeBack();
  await expect(before).toHaveCount(0);
  await expect(rows(page).first()).toHaveAttribute("href", /^\/posts\/12010-/);
});

test("a slow page of one list never comes into the next", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await service.rule({ path: "/loops/12/posts", hold: "slow" });
  await navigate(page, "/loops/12/posts");
  // The service must have received the request before the test moves on, otherwise there might be
  // no late answer to release.
  await expect.poll(async () => (await service.log("/loops/12/posts")).length).toBe(1);
  await navigate(page, "/loops/1/posts");
  await expect(rows(page)).toHaveCount(12);
  await service.release("slow");
  // A fixed pause is needed, because the 12 rows are already there and the check would pass before
  // the late answer had a chance to do harm.
  await page.waitForTimeout(200);
  await expect(rows(page)).toHaveCount(12);
  await expect(toast(page)).toBeHidden();
});

test("an empty place says so, and asks for a post where the member may write", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/8/posts");
  const create = page.locator("#addContent");
  await expect(page.getByText("Nothing here yet")).toBeVisible();
  await expect(create).toHaveText("Create a post");
  await navigate(page, "/loops/11/posts");
  // The text for an empty place is already visible from the room before. The title proves that the
  // new room has arrived.
  await expect(page).toHaveTitle("Watchtower - Acme");
  await expect(page.getByText("Nothing here yet")).toBeVisible();
  await expect(create).toBeHidden();
  await navigate(page, "/search?q=xyzzy");
  await expect(page.getByText("No results")).toBeVisible();
  await expect(page.getByText("Nothing here yet")).toBeHidden();
});

test("the inbox follows its key, and searches know no unread posts", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await expect(rows(page)).not.toHaveCount(0);
  await start(page, "notifications");
  await expect
    .poll(() => service.asked("/notifications"))
    .toEqual(["/notifications?&type=priority&limit=30&offset=0&last_key=0"]);
  for (const [kind, query] of [
    ["30", ""],
    ["searchResults", "&q=budget"],
  ] as const) {
    // The unread filter is switched on before both lists. The room passes it on as unread_posts=1,
    // while the search address must come without it.
    await page.evaluate(() => {
      ZELTO.postList.unreadOnly = 1;
    });
    await page.evaluate(([name, words]) => ZELTO.postList.newList(name, false, words, 1), [kind, query] as const);
  }
  await expect
    .poll(() => service.asked("/loops/30/posts"))
    .toContain("/loops/30/posts?limit=30&offset=0&unread_posts=1");
  await expect.poll(() => service.asked("/search")).toContain("/search?&q=budget&limit=30&offset=0");
});

test.describe("when a request fails", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("what was there stays", async ({ page, service, signIn }) => {
    await signIn("sue");
    // The rule fits offset 29 alone, so the first page loads and the second fails with 30 rows in
    // place.
    await service.rule({ path: "/loops/13/posts", query: "offset=29", status: 500, json: { error: "x" } });
    await openApp(page, "/loops/13/posts");
    await expect(rows(page)).toHaveCount(30);
    await scrollDown(page);
    await expect(failure(page)).toBeVisible();
    await expect(rows(page)).toHaveCount(30);

    const cover = page.locator("#modalBlackout");
    // Holding the failing answer keeps the cover up long enough to be seen. After the release it
    // has to go although the request failed.
    await service.rule({ path: "/posts/350/featured_posts", status: 500, json: { error: "x" }, hold: "saving" });
    await page.evaluate(() => ZELTO.posts.featurePost(350, "DELETE"));
    await expect(cover).toContainText("Saving...");
    await expect(cover).toBeVisible();
    await service.release("saving");
    await expect(cover).toBeHidden();
  });
});

test.describe("without a connection", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("a list says so, and goes on when it is back", async ({ page, signIn }) => {
    await signIn("peter");
    const again = failure(page).getByRole("button");
    // The page aborts these requests, not the service: browsers repeat a request whose connection was dropped.
    await page.route(/\/loops\/12\/posts\?.*offset=0/, (route) => route.abort(), { times: 1 });
    await openApp(page, "/loops/12/posts");
    await expect(failure(page)).toBeVisible();
    await expect(page.getByText("Nothing here yet")).toBeHidden();
    // The two aborts are used up by the scroll and by the press of Enter, so the third request for
    // this page gets through. The route is set before the first retry, because the next page can
    // be asked for as soon as the first is there.
    await page.route(/\/loops\/12\/posts\?.*offset=29/, (route) => route.abort(), { times: 2 });
    await again.click();
    await expect(rows(page)).toHaveCount(30);
    await scrollDown(page);
    await expect(failure(page)).toBeVisible();
    await again.press("Enter");
    await expect(failure(page)).toBeVisible();
    await expect(async () => {
      // At the very end another scroll down would move nothing and raise no scroll event. Going up
      // 100 pixels first makes it a real movement.
      await page.locator("#postListScroll").evaluate((list) => list.scrollBy(0, -100));
      await scrollDown(page);
      await expect(rows(page)).toHaveCount(75, { timeout: 300 });
    }).toPass();
    await expect(failure(page)).toHaveCount(0);
  });

  test("a room that cannot be had leaves the place as it was, and its address", async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/bookmarks/0/posts");
    // Starts from bookmarks, the home page and another room, since the place to be kept differs.
    // The folder line belongs to rooms, so it is expected for the last start only.
    for (const address of ["/bookmarks/0/posts", "/", "/loops/1/posts"]) {
      await navigate(page, address);
      await expect(rows(page)).not.toHaveCount(0);
      const title = await page.title();
      // The pattern has no wildcard and catches the request for the room itself, not the one for
      // its posts. It serves once, so each round sets it again.
      await page.route("/loops/13", (route) => route.abort(), { times: 1 });
      await navigate(page, "/loops/13/posts");
      await expect(toast(page)).toBeVisible();
      await expect(page).toHaveURL(address);
      await expect(page).toHaveTitle(title);
      await expect(page.locator("#curLoopFolder")).toBeVisible({ visible: address.startsWith("/loops") });
    }
  });
});

test("a member's page is fetched anew at each visit", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // The number of the visit is also the number of requests expected so far. A profile shown from
  // memory the second time would leave the log at 1.
  for (const visits of [1, 2]) {
    await page.evaluate(() => ZELTO.profiles.displayMember(12));
    await expect(page.locator("#postViewContent")).toContainText("Ann Lee");
    await expect.poll(async () => (await service.log("/members/12/profiles")).length).toBe(visits);
  }
});
