import { hooks } from "app/_classes/Hooks";
import { safeAddress } from "app/_helpers/addresses";
import type { Markup } from "app/_helpers/html";
import jQuery from "jquery";
import { FramedPane } from "./FramedPane";

/** Covers the whole window with a plug-in's page. A tap on its header leads back to the app. */
export class FullScreenView extends FramedPane {
  constructor() {
    super("#fullscreenView", "#fullScreenIFrame", "#fullscreenViewContent");
  }

  override handlers() {
    return { ...super.handlers(), "tap #fullscreenHeader": this.closeView };
  }

  /** Draws the content without opening the pane. */
  localView(markup: string | Markup): void {
    this.showContent(markup);
  }

  openView(address: string, withoutHeader: boolean | 0 | 1 = false): void {
    const page = safeAddress(address);
    if (!page) return;
    this.afterNavigation(() => {
      this.showPage(page);
      jQuery("#fullscreenHeader").toggle(!withoutHeader);
      jQuery("#fullscreenBox").css("top", withoutHeader ? 0 : "");
      this.appear();
      const close = () => this.closeView();
      ZELTO.appRouter.onNextChange(close);
      this.stopListening(hooks);
      this.listenToOnce(hooks, "search:render", close);
    });
  }

  closeView(): void {
    this.disappear(() => this.load());
  }
}

declare global {
  interface Zelto {
    fullScreenView: FullScreenView;
  }
}
