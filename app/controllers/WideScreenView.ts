import { hooks } from "app/_classes/Hooks";
import { safeAddress } from "app/_helpers/addresses";
import type { Markup } from "app/_helpers/html";
import { whileHere } from "app/_helpers/visit";
import { correctPluginFrameWidth, unmountComponent } from "app/_helpers/y/page";
import { flags, IOS } from "app/_helpers/y/platform";
import jQuery from "jquery";
import { FramedPane } from "./FramedPane";

/**
 * Blocks taps while a plug-in's page opens on iOS. The tap that opened the page would otherwise also reach the element
 * that appears at the same place.
 */
function blockTaps(): void {
  if (!flags.isNative || flags.native !== IOS) return;
  const blocker = jQuery("#iframeMobileClickBlocker").css("z-index", 2000).show();
  setTimeout(() => blocker.css("z-index", 0).hide(), 500);
}

/** Hides the covered panes from the keyboard. It also saves drawing them again whenever the pane changes. */
const hidePanesBelow = (isHidden: boolean) =>
  document.getElementById("mainPanel")?.classList.toggle("covered", isHidden);

/**
 * The pane over the whole main panel, for chats, dashboards and plug-ins. It closes when the member opens another
 * screen.
 */
export class WideScreenView extends FramedPane {
  visible: 0 | 1 = 0;
  /** The address of the page in the frame; empty if the pane shows content of the client. */
  rootUrl = "";
  private closing = 0;
  /** Aborted when the member leaves the screen whose content is in the pane, or is about to be shown there. */
  private stay?: AbortSignal;

  constructor() {
    super("#widePluginView", "#wideScreenIFrame", "#wideScreenViewContent");
  }

  localView(markup?: string | Markup): void {
    this.showContent(markup);
    // Content that is only arranged anew keeps its scroll position.
    const isNew = markup !== undefined || this.stay?.aborted !== false;
    this.stay = whileHere();
    this.rootUrl = "";
    this.afterNavigation(() => {
      this.load();
      this.show();
      if (isNew) this.el.scrollTop = 0;
    });
  }

  openView(address: string): void {
    const page = safeAddress(address);
    if (!page) return;
    this.afterNavigation(() => {
      blockTaps();
      this.showPage(page);
      this.rootUrl = address;
      this.show();
      this.listenToOnce(hooks, "search:render", () => this.closeView(this.rootUrl));
    });
  }

  /**
   * Closes the pane. If it shows a plug-in's page, this needs the page's address, because another page may have
   * replaced it.
   */
  closeView(address = ""): void {
    this.page?.contentWindow?.postMessage("widePluginViewClosing", "*");
    if (!this.visible) return;
    if (this.rootUrl && address !== this.rootUrl) {
      ZELTO.appRouter.onNextChange(() => this.closeView(address));
      return;
    }
    this.visible = 0;
    // The next screen may use the pane as well, and then keeps it open.
    this.closing = window.setTimeout(() => {
      hidePanesBelow(false);
      this.disappear(() => {
        this.$el.css("z-index", 0);
        this.load();
        // A hidden chat would go on marking its messages as read, so it is removed. If the member has already opened
        // another screen in the pane, that one stays.
        if (!this.stay || this.stay.aborted) unmountComponent("#wideScreenViewContent");
      });
    }, 100);
  }

  private show(): void {
    clearTimeout(this.closing);
    this.stopListening(hooks);
    if (ZELTO.tweens.mobileState === "onNav") ZELTO.tweens.onList();
    this.visible = 1;
    this.$el.css("z-index", 100);
    this.appear(() => hidePanesBelow(true));
    correctPluginFrameWidth(ZELTO.tweens.navFreeze);
    const address = this.rootUrl;
    ZELTO.appRouter.onNextChange(() => this.closeView(address), true);
  }
}

declare global {
  interface Zelto {
    wideScreenView: WideScreenView;
  }
}
