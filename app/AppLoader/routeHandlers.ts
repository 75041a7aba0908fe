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
      clearCookies(["shared_key", "session_key"]);
      reload();
    },
  });
}

/** What each address shows. */
const handlers: Record<string, (...parts: string[]) => void> = {
  home: () => ZELTO.appRouter.moveToLoop(0),
  loopListView: (room) => ZELTO.appRouter.moveToLoop(room, false, true),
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
  formBuilder: () => renderFormBuilder("forms"),
  editForm: (form) => renderFormBuilder("edit", form),
  cloneForm: (form) => renderFormBuilder("clone", form),
  logout: signOut,
  error404: () => ZELTO.appRouter.navigate("/", { trigger: true, replace: true }),
};

export function addRouteHandlers(): void {
  const { appRouter } = ZELTO;
  appRouter.on("all", () => {
    appRouter.initial = false;
  });
  for (const [route, handler] of Object.entries(handlers)) appRouter.on(`route:${route}`, handler);
}
