import { View as FrameworkView } from "backbone";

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
 * Screens listen to "tap", never to "click". A handler runs with the screen as `this`.
 */
export class View extends FrameworkView {
  handlers(): Handlers {
    return {};
  }

  override delegateEvents(handlers: object = this.handlers()): this {
    return super.delegateEvents(handlers as never);
  }
}
