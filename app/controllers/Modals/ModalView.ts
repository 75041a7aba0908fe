import { extendScreen, View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import { takeFocus } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import type { ViewOptions } from "backbone";
import jQuery from "jquery";

/** Where the keyboard was before the first of the dialogs that followed each other. */
let giveFocusBack = () => {};
let settle = () => {};

/**
 * The base of the classic dialogs. All of them share one element, and so one is open at a time. Every instance hears the
 * taps there, whoever has drawn what was tapped: each dialog has ids and classes of its own.
 */
export class ModalView extends View {
  static override extend = extendScreen;

  declare body: HTMLElement;

  constructor(options: ViewOptions = {}) {
    super({ ...options, el: "#modalViewGen" });
  }

  /** Dialogs of plug-ins call it from their own. */
  override initialize(..._options: unknown[]): void {
    this.body = this.$("#modalViewGenContent")[0] as HTMLElement;
  }

  /** For `handlers()` of a dialog that a press beside it closes: its `content` is what no other dialog shows. */
  protected closingAtVeil(content: string) {
    return {
      "tap #modalViewGenContainer": ({ target, currentTarget }: JQuery.TriggeredEvent) => {
        if (target === currentTarget && this.$(content).length > 0) this.close();
      },
    };
  }

  /** With `fullHeight` the dialog may be taller than the window. */
  open(markup: string | Markup, width = "400px", fullHeight = false): void {
    const followsAnother = this.$el.hasClass("opened");
    jQuery(this.body).html(String(markup));
    this.$el.addClass("opened").css("overflow-y", fullHeight ? "auto" : "");
    this.$("#modalViewGenBody").css("width", width);
    // The veil reaches as far down as the dialog.
    this.$("#modalViewGenContainer").css("min-height", fullHeight ? "100%" : "");
    const giveBack = takeFocus(this.el, () => this.close());
    if (!followsAnother) giveFocusBack = giveBack;
    settle();
    settle = onLeaving(() => this.leave());
  }

  /** The page below changes: its dialog goes with it. */
  protected leave(): void {
    this.close();
  }

  close(): void {
    settle();
    this.$el.removeClass("opened");
    giveFocusBack();
  }
}

declare global {
  interface Zelto {
    /** For dialogs of plug-ins. */
    modalView: ModalView;
  }
}
