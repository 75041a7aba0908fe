// @vitest-environment jsdom
import { flags } from "app/_helpers/y/platform";
import { afterEach, beforeEach, expect, it } from "vitest";
import { type ListPlace, listAddress } from "./address";

/**
 * Asks for unread posts by default, so a case without that parameter shows that its kind of list
 * leaves it out.
 */
const address = (place: Partial<ListPlace>, offset = 0) =>
  listAddress({ loopId: 0, folderId: false, urlQuery: "", unreadOnly: 1, pageLimit: 30, ...place }, offset);

// The notifications case reads this address while its query is built. "/" does not contain
// "detailed", so the type becomes "priority".
beforeEach(() => {
  window.ZELTO = { appRouter: { placeAddress: "/" } } as Zelto;
});

// The hash and the flag outlive a test. Left set, they could replace the query given to a later
// search.
afterEach(() => {
  history.replaceState({}, "", "/");
  flags.isNative = false;
});

const page = "limit=30&offset=0";
const unread = "unread_posts=1";

// A named kind is looked up first; otherwise a folder wins over a room, so 12 with 1201 gives
// /folders/1201/posts. Queries are put behind "?" unchanged, hence "?&" where one begins with "&".
it.each<[Partial<ListPlace>, string]>([
  [{ loopId: 0 }, `/posts?${page}&${unread}`],
  [{ loopId: "12" }, `/loops/12/posts?${page}&${unread}`],
  [{ loopId: 12, folderId: 1201 }, `/folders/1201/posts?${page}&${unread}`],
  [{ loopId: false, folderId: 1201 }, `/folders/1201/posts?${page}&${unread}`],
  [{ loopId: "notifications" }, `/notifications?&type=priority&${page}&last_key=0&${unread}`],
  [{ loopId: "subscribedList" }, `/notifications?&type=subscribed&${page}&${unread}`],
  [{ loopId: "drafts" }, `/posts?&status=draft&${page}&${unread}`],
  [{ loopId: "bookmarks" }, `/bookmarks/0/posts?${page}&${unread}`],
  [{ loopId: "searchResults", urlQuery: "&q=budget" }, `/search?&q=budget&${page}`],
  [{ loopId: "members", folderId: 12, urlQuery: "q=an" }, `/loops/12/members?q=an&${page}`],
  [{ loopId: "archived", folderId: 12, urlQuery: "q=" }, `/search?q=&adv_loops=12&status=archived&${page}&${unread}`],
  [{ loopId: "loops", urlQuery: "q=&my=0" }, `/loops?q=&my=0&${page}`],
  [{ loopId: "realtime" }, `/loops/1/chat?q=&my=4&${page}`],
  [{ loopId: "tasks", folderId: 12, urlQuery: "type=loops" }, `/postlist/12/tasks?type=loops&${page}&${unread}`],
])("finds %o at %s", (place, expected) => expect(address(place)).toBe(expected));

// With the native flag set, "#search?q=paint" replaces the given "&q=old" by "&q=paint". A hash
// without a search matches nothing, so the given query stays.
it("follows the address of the list where it says what is listed", () => {
  ZELTO.appRouter.placeAddress = "/notifications/?type=detailed";
  expect(address({ loopId: "notifications", unreadOnly: 0 }, 30)).toBe(
    "/notifications?&type=detailed&limit=30&offset=30&last_key=30",
  );
  history.replaceState({}, "", "/#search?q=paint");
  flags.isNative = true;
  expect(address({ loopId: "searchResults", urlQuery: "&q=old" })).toBe(`/search?&q=paint&${page}`);
  history.replaceState({}, "", "/#loops/12/posts");
  expect(address({ loopId: "searchResults", urlQuery: "&q=old" })).toBe(`/search?&q=old&${page}`);
});
