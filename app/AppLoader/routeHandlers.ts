/*
 * Connects the router's events to what each address shows: classic views through `moveToLoop`,
 * newer screens through `mountLazyScreen`. The keys of `handlers` are route names, and a handler
 * gets the parts of the address as text. `addRouteHandlers` needs `ZELTO.appRouter`, and has to
 * run before the history starts, or the first route finds no handler.
 */
import { mountLazyScreen } from "app/_components/mountLazyScreen";
import { clearCookies, reload } from "app/_helpers/y/session";
import jQuery from "jquery";
import { renderFormBuilder } from "./formBuilderGate";
import { LazyMenuEditor, LazyTaskDashboard, mountChat } from "./lazyScreens";

function signOut(): void {
  jQuery.ajax({
    url: "/login.json",
    method: "DELETE",
    data: { no_redirect: "1" },
    success: () => {
      // The cookies go before the reload, or the page would come up with the old session's keys. A
      // failed request leaves both steps undone.
      clearCookies(["shared_key", "session_key"]);
      reload();
    },
  });
}

/** The frame stays as it was until the room is there; for good, when it cannot be had or the member does not wait. */
function openRoom(id: string): void {
  const room = ZELTO.loops.get(id) ?? ZELTO.loops.add({ id, loop_id: Number(id) });
  const request = room.fetch({ success: () => ZELTO.appRouter.moveToLoop(id, false, true) });
  // Leaving the list aborts the request, so a late answer cannot pull the member back into this
  // room.
  ZELTO.hooks.once("leave:loopListView", () => request.abort());
}

/** What each address shows. */
const handlers: Record<string, (...parts: string[]) => void> = {
  home: () => ZELTO.appRouter.moveToLoop(0),
  loopListView: openRoom,
  tabView: (room) => {
    ZELTO.routes.infoUp();
    ZELTO.appRouter.moveToLoop(room, false, true);
  },
  searchResults: () => ZELTO.appRouter.moveToLoop("searchResults"),
  viewPost: (post) => {
    if (ZELTO.appRouter.initial) ZELTO.appRouter.moveToLoop(0);
    ZELTO.posts.loadPost(post);
  },
  chatPage: (room) => {
    ZELTO.appRouter.currentLoop = room;
    mountChat(room);
  },
  tasks: () => mountLazyScreen("wideScreenViewContent", LazyTaskDashboard),
  menuEditor: () => mountLazyScreen("wideScreenViewContent", LazyMenuEditor),
  plugins: (name, _number, _plugin, rest) => {
    const plugin = ZELTO.plugins?.[name] as { load?(rest: string): void } | undefined;
    plugin?.load?.(rest);
  },
  formBuilder: () => renderFormBuilder("forms"),
  editForm: (form) => renderFormBuilder("edit", form),
  cloneForm: (form) => renderFormBuilder("clone", form),
  logout: signOut,
  // `replace` takes the unknown address out of the history, so Back does not return to it.
  error404: () => ZELTO.appRouter.navigate("/", { trigger: true, replace: true }),
};

export function addRouteHandlers(): void {
  const { appRouter } = ZELTO;
  // Listeners to `all` run after those of the event itself, so the first route's handler still
  // finds `initial` as it was.
  appRouter.on("all", () => {
    appRouter.initial = false;
  });
  for (const [route, handler] of Object.entries(handlers)) appRouter.on(`route:${route}`, handler);
}
