import { endVisit } from "app/_helpers/visit";
import { Events } from "backbone";
import type { HookBus } from "./HookEvents";

/** The framework's own list of who listens. */
interface Listened {
  _events?: Record<string, { callback: (...values: unknown[]) => void; ctx: unknown }[]>;
}

/** A listener that fails, such as a plug-in's, keeps neither the others nor the screen from going on. */
function runAlone(listener: () => void): void {
  try {
    listener();
  } catch (failure) {
    reportError(failure);
  }
}

/** Tells those who listen to an event of a bus, each by itself, and then those who listen to all events. */
export function tellListeners(bus: object, event: string, values: unknown[]): void {
  const { [event]: own = [], all = [] } = (bus as Listened)._events ?? {};
  for (const { callback, ctx } of [...own]) runAlone(() => callback.apply(ctx, values));
  for (const { callback, ctx } of [...all]) runAlone(() => callback.call(ctx, event, ...values));
}

/**
 * The event bus of the classic screens. An event has a name and a suffix, by default the current route: "fetched:post",
 * "enter:finishedRun". `HookEvents` lists them with their values.
 */
const framework = { ...Events } as Omit<typeof Events, "trigger">;

export const hooks: HookBus = Object.assign(framework, {
  /** Name of the current route. */
  lastRoute: "",
  _bbTrigger: Events.trigger,

  /** Called by the router before each route's handler. */
  route(name: string): void {
    if (hooks.lastRoute) hooks.trigger("leave");
    endVisit();
    hooks.lastRoute = name;
    hooks.trigger("enter");
  },

  trigger(name: string, suffix?: unknown, ...further: unknown[]): void {
    const fullName = `${name}:${suffix || hooks.lastRoute}`;
    const given = suffix === undefined && further.length === 0 ? [] : [suffix, ...further];
    // Listeners get equal values only once, at their first place, and never the event's own name.
    const [, ...values] = new Set([fullName, ...given]);
    tellListeners(hooks, fullName, values);
  },
});

declare global {
  interface Zelto {
    hooks: typeof hooks;
  }
}
