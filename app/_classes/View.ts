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
 * Screens listen to "tap", never to "click". A handler runs with the screen as `this`. One that gives `false` takes the event
 * from the browser and from the screens around: `(event) => isEnter(event) && this.send()` lets nobody type.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the framework has both methods already, for any name
export class View extends FrameworkView {
  handlers(): Handlers {
    return {};
  }

  override delegateEvents(handlers: object = this.handlers()): this {
    return super.delegateEvents(handlers as never);
  }
}

/** Whoever listens to the event bus names an event that `HookEvents` lists. */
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
 * The `extend` of screens that plug-in code makes its own kinds of. The framework's own cannot extend a class. All events
 * up the line are heard; where two name the same one, the younger counts.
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
