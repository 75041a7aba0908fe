import { sanitize } from "app/_helpers/sanitize";
import { t } from "app/_helpers/translator";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { clearCookies, getCookie } from "app/_helpers/y/session";
import type { RouteHandlers } from "app/router/routes";
import { dashboards } from "./dashboards";
import { lists } from "./lists";
import { members } from "./members";
import { rooms } from "./rooms";
import { signOut } from "./signOut";

const others: RouteHandlers = {
  plugins: (name, _number, _plugin, rest) => {
    const plugin = ZELTO.plugins?.[name] as { load?(rest: string): void } | undefined;
    plugin?.load?.(rest);
  },
  logout: signOut,
  error404: () => ZELTO.appRouter.navigate("/", { trigger: true, replace: true }),
};

const message = "tmp-info_message";

/** Runs after each event of the router, which is more than once for each address. */
function afterEvent(): void {
  const { appRouter } = ZELTO;
  appRouter.initial = false;
  if (appRouter.silentReload) {
    appRouter.silentReload = false;
    modalMsg(t("updating_changes"));
    appRouter.reload();
    return;
  }
  // An earlier page may have left a message for this one.
  const text = getCookie(message);
  if (!text) return;
  clearCookies([message]);
  errorMsg(sanitize(text), 10_000);
}

export function addRouteHandlers(): void {
  const { appRouter } = ZELTO;
  appRouter.on("all", afterEvent);
  for (const [route, handler] of Object.entries({ ...lists, ...rooms, ...members, ...dashboards, ...others }))
    appRouter.on(`route:${route}`, handler);
}
