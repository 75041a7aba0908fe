import { flags, isDesktopApp, isIE9 } from "app/_helpers/y/platform";

export type Id = number | string;

/** The content of a list. */
export interface ListPlace {
  /** A room's id, 0 for the home feed, the name of another kind of list, or false for a single folder. */
  loopId: Id | false;
  /** The folder, or the room for kinds of lists that belong to a room. */
  folderId: Id | false;
  /** The query without "?"; it may begin with "&". */
  urlQuery: string;
  unreadOnly: 0 | 1;
  pageLimit: number;
}

interface Source {
  /** The path of the address, with "*" in place of the room or folder. */
  path: string;
  /** Makes the query of the address. Without it the caller's query is used. */
  query?: (given: string, room: Id | false) => string;
  /** False for lists in which the service does not distinguish unread posts. */
  hasUnread?: false;
}

/** The query of a search. In the shells it is only in the part of the address behind "#". */
function searchQuery(given: string): string {
  const isBehindHash = flags.isNative || isDesktopApp() || isIE9;
  const [, query] = /search.*\?(.*)/.exec(location.hash) ?? [];
  return isBehindHash && query !== undefined ? `&${query}` : given;
}

const sources: Record<string, Source> = {
  notifications: {
    path: "/notifications",
    query: () => `&type=${ZELTO.appRouter.placeAddress.includes("detailed") ? "detailed" : "priority"}`,
  },
  subscribedList: { path: "/notifications", query: () => "&type=subscribed" },
  training: { path: "/training" },
  featuredPosts: { path: "/featured_posts" },
  privatePosts: { path: "/private_posts" },
  bookmarks: { path: "/bookmarks/0/posts" },
  drafts: { path: "/posts", query: () => "&status=draft" },
  searchResults: { path: "/search", query: searchQuery, hasUnread: false },
  members: { path: "/loops/*/members", hasUnread: false },
  archived: { path: "/search", query: (given, room) => `${given}&adv_loops=${room}&status=archived` },
  loops: { path: "/loops", hasUnread: false },
  realtime: { path: "/loops/1/chat", query: () => "q=&my=4", hasUnread: false },
  tasks: { path: "/postlist/*/tasks" },
  events: { path: "/events/*/posts" },
  tickets: { path: "/tickets/*/posts" },
  targeted: { path: "/targeted/*/posts" },
  prereqs: { path: "/posts" },
};

function roomSource(loopId: Id | false, folderId: Id | false): Source {
  if (folderId) return { path: "/folders/*/posts" };
  return { path: Number(loopId) > 0 ? `/loops/${loopId}/posts` : "/posts" };
}

/** The service's address for the page of a list that begins at `offset`. */
export function listAddress(list: ListPlace, offset: Id): string {
  const { loopId, folderId, urlQuery, unreadOnly, pageLimit } = list;
  const { path, query, hasUnread = true } = sources[String(loopId)] ?? roomSource(loopId, folderId);
  const parts = [
    query ? query(urlQuery, folderId) : urlQuery,
    `limit=${pageLimit}&offset=${offset}`,
    loopId === "notifications" && `last_key=${offset}`,
    unreadOnly && hasUnread && "unread_posts=1",
  ];
  return `${path.replace("*", String(folderId))}?${parts.filter(Boolean).join("&")}`;
}
