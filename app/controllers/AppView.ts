import { View } from "app/_classes/View";
import jQuery from "jquery";

/** Answers taps that can come from any part of the page. */
export class AppView extends View {
  constructor() {
    super({ el: document.body });
  }

  override handlers() {
    return { ...super.handlers(), "tap .appLink": this.openLink, "tap .sigToggle": this.toggleSignature };
  }

  private openLink(event: JQuery.TriggeredEvent): false {
    const address = event.currentTarget.getAttribute("href");
    if (address) ZELTO.appRouter.navigate(address, { trigger: true });
    return false;
  }

  private toggleSignature(event: JQuery.TriggeredEvent): void {
    jQuery(event.currentTarget).next(".sigHide").slideToggle();
  }
}
