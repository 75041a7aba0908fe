import { extendScreen, View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import { takeFocus } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import type { ViewOptions } from "backbone";
import jQuery from "jquery";

/** Gives the focus back to where it was before the first of several dialogs that followed each other. */
let giveFocusBack = () => {};
let settle = () => {};

/**
 * The base of the classic dialogs. They share one element, so only one is open at a time. Every instance listens to all
 * taps in this element, so each dialog needs its own ids and classes.
 */
export class ModalView extends View {
  static override extend = extendScreen;

  declare body: HTMLElement;

  constructor(options: ViewOptions = {}) {
    super({ ...options, el: "#modalViewGen" });
  }

  /** Dialogs of plug-ins override this method and call it from their own. */
  override initialize(..._options: unknown[]): void {
    this.body = this.$("#modalViewGenContent")[0] as HTMLElement;
  }

  /**
   * Handlers for a dialog that is closed by a tap beside it. `content` is a selector that matches only in this dialog.
   */
  protected closingAtVeil(content: string) {
    return {
      "tap #modalViewGenContainer": ({ target, currentTarget }: JQuery.TriggeredEvent) => {
        if (target === currentTarget && this.$(content).length > 0) this.close();
      },
    };
  }

  /** Opens the dialog. With `fullHeight` it may be taller than the window. */
  open(markup: string | Markup, width = "400px", fullHeight = false): void {
    const followsAnother = this.$el.hasClass("opened");
    jQuery(this.body).html(String(markup));
    this.$el.addClass("opened").css("overflow-y", fullHeight ? "auto" : "");
    this.$("#modalViewGenBody").css("width", width);
    // The backdrop must be as high as the dialog.
    this.$("#modalViewGenContainer").css("min-height", fullHeight ? "100%" : "");
    const giveBack = takeFocus(this.el, () => this.close());
    if (!followsAnother) giveFocusBack = giveBack;
    settle();
    settle = onLeaving(() => this.leave());
  }

  /** Called when the page below changes: the dialog is closed as well. */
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
    /** The base for dialogs of plug-ins. */
    modalView: ModalView;
  }
}
