import { View as FrameworkView } from "backbone";
import type { ListenTo } from "./HookEvents";

export type Handler = (event: JQuery.TriggeredEvent, ...details: never[]) => void;
export type Handlers = Record<string, Handler>;

/**
 * The base of every classic screen. The framework runs `initialize` and reads `events` before a subclass's fields
 * exist; here a screen sets itself up in its constructor, after `super()`, and names its methods in `handlers()`:
 *
 *     override handlers() {
 *       return { ...super.handlers(), "tap .more": this.toggleMenu };
 *     }
 *
 * Screens listen to "tap", never to "click". A handler runs with the screen as `this`. If it returns `false`, neither
 * the browser nor the screens around get the event: with `(event) => isEnter(event) && this.send()` nobody could type.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the framework has both methods already, for any name
export class View extends FrameworkView {
  handlers(): Handlers {
    return {};
  }

  /** Looks each handler up when its event happens, because a plug-in may have put a method of its own before ours. */
  override delegateEvents(given?: object): this {
    const current = () => (given ?? this.handlers()) as Record<string, Handler | string>;
    const entries = Object.keys(current()).map((name) => {
      const hear = (...details: Parameters<Handler>) => {
        const handler = current()[name];
        const method = typeof handler === "string" ? (this as unknown as Record<string, Handler>)[handler] : handler;
        return method?.apply(this, details);
      };
      return [name, hear];
    });
    return super.delegateEvents(Object.fromEntries(entries));
  }
}

/** Screens that listen to the event bus have to name events that `HookEvents` lists. */
export interface View {
  listenTo: ListenTo<this>;
  listenToOnce: ListenTo<this>;
}

interface Members {
  /** Methods by their names, or functions. */
  events?: Record<string, string | Handler>;
  [member: string]: unknown;
}

/**
 * The `extend` of screens, by which plug-in code derives its own ones. The framework's own `extend` cannot derive from
 * a class. The screen also hears the events of its parents; where both name the same event, its own handler counts.
 */
export function extendScreen<Parent extends typeof View>(
  this: Parent,
  { events, ...members }: Members = {},
  classMembers: object = {},
): Parent {
  class Screen extends (this as typeof View) {
    override handlers(): Handlers {
      return { ...super.handlers(), ...(events as Handlers) };
    }
  }
  Object.assign(Screen.prototype, members);
  return Object.assign(Screen, classMembers) as unknown as Parent;
}
