import { decodeURIComponentSafe } from "app/_helpers/y/format";

/**
 * The route of each address. The first pattern that matches counts: ":id" is a number and whatever follows it up to the
 * next slash, "*rest" is any text, the query included. A pattern without a "*" has no place for a query.
 */
export const routes = {
  "": "home",
  menuEditor: "menuEditor",
  "rooms/:loopId/chat": "chatPage",
  "rooms*queryString": "roomCreator",
  radadeTest: "radadeTest",
  "forms/:formId/edit": "editForm",
  "forms/:formId/clone": "cloneForm",
  forms: "formBuilder",
  "collection*queryString": "collection",
  engagementanalytics: "engagementAnalytics",
  trainingPermissions: "trainingPermissions",
  managees: "managees",
  membermanagement: "memberManagementView",
  "membermanagement*queryString": "memberManagementView",
  "events/:loopId/posts": "eventDefaultView",
  "events/:folderId/posts*queryString": "eventListView",
  "tickets/:loopId/posts": "ticketDefaultView",
  "tickets/:folderId/posts*queryString": "ticketListView",
  "loops/:loopId": "loopDetailsView",
  "loops/:loopId/posts": "loopListView",
  "loops/:loopId/posts*queryString": "tabView",
  "private_posts*queryString": "privatePosts",
  realtime: "realtime",
  featured_posts: "featuredPosts",
  training: "training",
  mytraining: "mytraining",
  "platform*queryString": "platform",
  "bookmarks/:userId/posts": "bookmarks",
  "loops/:loopId/posts/:postId": "viewPost",
  "posts/:postId": "viewPost",
  "posts*queryString": "drafts",
  tasks: "tasks",
  "tasks/:loopId/posts*queryString": "tasksDefaultView",
  searchSplash: "searchSplash",
  "search*queryString": "searchResults",
  search: "searchResults",
  "users/0/search*queryString": "usersSearch",
  "users/0/search": "usersSearch",
  "loops/:loopId/search": "searchResults",
  "folders/:folderId/posts": "folderListView",
  "members/:userId/profiles*queryString": "memberProfile",
  "profiles*queryString": "memberProfile",
  "loops/:loopId/members*queryString": "membersList",
  "archived/:loopId*queryString": "archivedList",
  "loops*queryString": "loops",
  "notifications/1/member_settings/:user_id": "notificationSettings",
  subscribed: "subscribeSettings",
  "notifications*queryString": "notifications",
  calendar: "calendarView",
  logout: "logout",
  "su*queryString": "home",
  "error*queryString": "home",
  "*path": "error404",
} as const;

/** Handlers by the name of their route. They get the values in the address, in their order; null for missing ones. */
export type RouteHandlers = {
  [Name in (typeof routes)[keyof typeof routes] | "plugins"]?: (...parts: string[]) => void;
};

/** The address of a plug-in has a name, a number, "plugins" and another number: "/routeLink7/0/plugins/0/report". */
export const pluginRoute = /^([^/]+)\/(\d+)[^/]*\/plugins\/(\d*)[^/]*\/?(.*)$/;

/** Makes a regular expression of a pattern. Parts in parentheses are optional. */
export function toExpression(pattern: string): RegExp {
  const source = pattern
    .replace(/[-{}[\]+?.,\\^$|#\s]/g, "\\$&")
    .replace(/\((.*?)\)/g, "(?:$1)?")
    .replace(/(\(\?)?:\w+/g, (part, optional) => (optional ? part : "(\\d+)[^/]*"))
    .replace(/\*\w+/g, "([^]*?)");
  return new RegExp(`^${source}$`);
}

/** The values of an address for the names in its pattern. The last value stays encoded. */
export function argumentsOf(expression: RegExp, fragment: string): (string | null)[] {
  const [, ...values] = expression.exec(fragment) ?? [];
  return values.map((value, i) => {
    if (!value) return null;
    return i === values.length - 1 ? value : decodeURIComponentSafe(value);
  });
}
