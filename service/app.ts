/*
 * Chooses which part of the service answers a request, from its address and from whether it
 * carries the service's header. Three Hono apps are built around one shared service object: the
 * JSON service, the files and the plug-in service; test switches and GraphQL sit beside them. In
 * each of the three, prepare first puts the service and the parsed body into the context, so that
 * routes can rely on both. The JSON app also looks up the session before a route runs and adjusts
 * the response afterwards.
 */
import { Hono, type MiddlewareHandler } from "hono";
import { compress } from "hono/compress";
import { cors } from "hono/cors";
import { HTTPException } from "hono/http-exception";
import { answerGraphql } from "./graphql/http.ts";
import { withHoles } from "./holes.ts";
import { type Answer, type Env, refuse } from "./http.ts";
import { readBody } from "./readBody.ts";
import { acting } from "./routes/acting.ts";
import { answers } from "./routes/answers.ts";
import { attachments } from "./routes/attachments.ts";
import { attendees } from "./routes/attendees.ts";
import { calendar } from "./routes/calendar.ts";
import { calendarFiles } from "./routes/calendarFiles.ts";
import { classicTraining } from "./routes/classicTraining.ts";
import { comments } from "./routes/comments.ts";
import { devices } from "./routes/devices.ts";
import { directories } from "./routes/directories.ts";
import { directorySync } from "./routes/directorySync.ts";
import { emails } from "./routes/emails.ts";
import { engagementMetrics } from "./routes/engagementMetrics.ts";
import { forms } from "./routes/forms.ts";
import { helpDesk } from "./routes/helpDesk.ts";
import { helpDeskMail } from "./routes/helpDeskMail.ts";
import { inbox } from "./routes/inbox.ts";
import { invitations } from "./routes/invitations.ts";
import { lookup } from "./routes/lookup.ts";
import { memberAdministration } from "./routes/memberAdministration.ts";
import { memberPlugins } from "./routes/memberPlugins.ts";
import { menu } from "./routes/menu.ts";
import { newChat } from "./routes/newChat.ts";
import { olderChat } from "./routes/olderChat.ts";
import { pages } from "./routes/pages.ts";
import { pictures } from "./routes/pictures.ts";
import { platform } from "./routes/platform.ts";
import { pluginPage } from "./routes/pluginPage.ts";
import { pluginService } from "./routes/pluginService.ts";
import { policies } from "./routes/policies.ts";
import { postActions, viewerList } from "./routes/postActions.ts";
import { postFrames } from "./routes/postFrames.ts";
import { postLists } from "./routes/postLists.ts";
import { posts } from "./routes/posts.ts";
import { profiles } from "./routes/profiles.ts";
import { readers } from "./routes/readers.ts";
import { roomMetrics } from "./routes/roomMetrics.ts";
import { roomPage } from "./routes/roomPage.ts";
import { roomSaving } from "./routes/roomSaving.ts";
import { rooms } from "./routes/rooms.ts";
import { roomTasks } from "./routes/roomTasks.ts";
import { search } from "./routes/search.ts";
import { session } from "./routes/session.ts";
import { settings } from "./routes/settings.ts";
import { signInPages } from "./routes/signInPages.ts";
import { start } from "./routes/start.ts";
import { subscriptions } from "./routes/subscriptions.ts";
import { supportRequests } from "./routes/supportRequests.ts";
import { taskDashboard } from "./routes/taskDashboard.ts";
import { tasks } from "./routes/tasks.ts";
import { training } from "./routes/training.ts";
import { trainingPermissions } from "./routes/trainingPermissions.ts";
import { trainingPlans } from "./routes/trainingPlans.ts";
import { unreadCounts } from "./routes/unreadCounts.ts";
import { uploads } from "./routes/uploads.ts";
import { views } from "./routes/views.ts";
import { watching } from "./routes/watching.ts";
import { writing } from "./routes/writing.ts";
import type { Service } from "./service.ts";
import { testSwitches } from "./testSwitches.ts";

/**
 * The JSON service, with one file for each subject. A route needs the member's keys unless its own code allows requests
 * without them.
 */
const subjects = [
  session,
  acting,
  settings,
  start,
  menu,
  trainingPermissions,
  trainingPlans,
  rooms,
  roomSaving,
  roomPage,
  calendar,
  directories,
  forms,
  posts,
  postLists,
  helpDesk,
  helpDeskMail,
  supportRequests,
  taskDashboard,
  tasks,
  roomTasks,
  training,
  classicTraining,
  policies,
  answers,
  attendees,
  comments,
  postActions,
  readers,
  attachments,
  watching,
  inbox,
  lookup,
  search,
  profiles,
  memberAdministration,
  directorySync,
  invitations,
  engagementMetrics,
  emails,
  subscriptions,
  devices,
  unreadCounts,
  newChat,
  olderChat,
  writing,
  uploads,
  platform,
];

/** The path without ".json", which is optional at the end of every path. */
const withoutEnding = (request: Request) => new URL(request.url).pathname.replace(/\.json$/, "");

/** Adds the values that routes use beside the request. */
const prepare =
  (service: Service): MiddlewareHandler<Env> =>
  async (c, next) => {
    c.set("service", service);
    try {
      c.set("body", await readBody(c.req.raw));
    } catch {
      refuse(400, "The request could not be read.");
    }
    // This stands outside the try, so that only a failure to read the body leads to the 400.
    await next();
  };

/**
 * The middleware is registered before the subjects because Hono runs handlers in the order of
 * registration: a subject mounted earlier would answer without a body or a session in its context.
 */
function jsonService(service: Service): Hono<Env> {
  // Routes are matched against the shortened path, so /posts/77.json and /posts/77 reach the same
  // one. Only an ending goes: /a.json/b stays as it is.
  const app = new Hono<Env>({ getPath: withoutEnding });
  // Compression is the outermost layer, so it handles the response after the code below has read
  // it as JSON and perhaps replaced it. Further in, that code could meet compressed bytes.
  app.use(compress(), prepare(service), async (c, next) => {
    const keys = ["x-zelto-shared-key", "x-zelto-session-key"].map((name) => c.req.header(name));
    const found = service.sessions.find(keys[0], keys[1]);
    // Keys of an ended session are refused everywhere, even where no keys are needed. The only exception is the phone
    // of a member who is signing out: it removes its registration at the same time.
    const isLeaving = c.req.path.startsWith("/unregister/");
    // A request with neither key passes with an undefined session, and the route decides. If
    // either key is sent and no session is found, the answer is 401.
    if (!found && (keys[0] || keys[1]) && !isLeaving) refuse(401, "Your session has ended.");
    c.set("session", found);
    await next();
    // A response's body can be read only once, so the changed JSON needs a new response. Refusals,
    // other methods and paths containing "settings" keep theirs. The pattern cuts off scheme and
    // host, which leaves the path with its query, such as /posts/77?a=1.
    if (service.holes && c.req.method === "GET" && c.res.ok && !c.req.path.includes("settings"))
      c.res = Response.json(withHoles(await c.res.json(), service.holes, c.req.url.replace(/^.*?\/\/[^/]*/, "")));
    // Pages and answers share their addresses: the browser would show a cached answer instead of the page.
    c.header("Cache-Control", "no-store");
    c.header("Vary", "yv");
  });
  for (const subject of subjects) app.route("/", subject);
  // An address that no subject answers gives 405 to a member with a session and 401 to everybody
  // else; the middleware has already set the session by then.
  app.notFound((c) => (c.get("session") ? refuse(405, "Not available.") : refuse(401, "Please sign in.")));
  app.onError((error) => {
    if (error instanceof HTTPException) return error.getResponse();
    // Errors that carry their own response have returned above. For the rest, the console gets the
    // details and the caller only a general text.
    console.error(error);
    return Response.json({ error: "The local service failed; its console says why." }, { status: 500 });
  });
  return app;
}

/** Pages and files of the service itself; the client asks for them without its header. */
const filePaths = [
  "/cdn/",
  "/utils/",
  "/fullIcon/",
  "/favicon.ico",
  "/error",
  "/login",
  "/plugin-page.html",
  "/4711/views/",
  "/views?",
  "/views/?",
  "/csv_of_analytics/",
  "/ics_for_post/",
  "/all/0/who_viewed/",
  /^\/loops\/\d+\/calendars\.ics/,
];

/**
 * Addresses are compared together with their query, which is why /views? can be listed:
 * /views?page=2 is a file address, while /views/12 is not. Strings match as prefixes, so
 * /login?x=1 counts as well.
 */
const isFileAddress = (address: string) =>
  filePaths.some((path) => (typeof path === "string" ? address.startsWith(path) : path.test(address)));

/** Finds the part that answers a request. It is undefined for the page and its files. */
export function createAnswers(service: Service): (address: string, hasServiceHeader: boolean) => Answer | undefined {
  const json = jsonService(service);
  const files = new Hono<Env>().use(prepare(service));
  for (const subject of [pages, pluginPage, signInPages, postFrames, views, calendarFiles, viewerList, pictures])
    files.route("/", subject);
  // Cross-origin handling comes first, so a browser's preflight request is answered before prepare
  // tries to read a body.
  const maker = new Hono<Env>({ getPath: withoutEnding })
    .use(cors(), prepare(service))
    .route("/", pluginService)
    .route("/", roomMetrics)
    .route("/", memberPlugins);
  const switches = testSwitches(service, async (request) => json.fetch(request));
  // The order of the checks matters: /__test/, /graphql and /plugincore/ are settled before the
  // header counts, so they are answered with or without it.
  return (address, hasServiceHeader) => {
    if (address.startsWith("/__test/")) return async (request) => switches.fetch(request);
    if (/^\/graphql(\?|$)/.test(address)) return (request) => answerGraphql(service, request);
    if (address.startsWith("/plugincore/")) return async (request) => maker.fetch(request);
    // Only the header distinguishes a request to the service from one for a page: both have the same addresses.
    if (hasServiceHeader) return async (request) => json.fetch(request);
    if (isFileAddress(address)) return async (request) => files.fetch(request);
    return undefined;
  };
}
