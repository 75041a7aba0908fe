import { hooks } from "app/_classes/Hooks";
import { safeAddress } from "app/_helpers/addresses";
import type { Markup } from "app/_helpers/html";
import { whileHere } from "app/_helpers/visit";
import { correctPluginFrameWidth, unmountComponent } from "app/_helpers/y/page";
import { flags, IOS } from "app/_helpers/y/platform";
import jQuery from "jquery";
import { FramedPane } from "./FramedPane";

/** While a plug-in's page comes up, the tap that opened it must not reach what lies under the finger there. */
function blockTaps(): void {
  if (!flags.isNative || flags.native !== IOS) return;
  const blocker = jQuery("#iframeMobileClickBlocker").css("z-index", 2000).show();
  setTimeout(() => blocker.css("z-index", 0).hide(), 500);
}

/** What lies under the pane is not drawn again whenever something in the pane changes, and the keyboard does not find it. */
const hidePanesBelow = (isHidden: boolean) =>
  document.getElementById("mainPanel")?.classList.toggle("covered", isHidden);

/** The pane over the whole main panel: chats, dashboards, plug-ins. It closes when the member goes elsewhere. */
export class WideScreenView extends FramedPane {
  visible: 0 | 1 = 0;
  /** The page in the frame; empty while the client draws itself. */
  rootUrl = "";
  private closing = 0;
  /** Ends when the member leaves the place whose screen stands in the pane, shown or about to be. */
  private stay?: AbortSignal;

  constructor() {
    super("#widePluginView", "#wideScreenIFrame", "#wideScreenViewContent");
  }

  localView(markup?: string | Markup): void {
    this.showContent(markup);
    // What is only arranged anew stays where it was read.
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

  /** A plug-in's page closes by its own address: another one may have taken its place. */
  closeView(address = ""): void {
    this.page?.contentWindow?.postMessage("widePluginViewClosing", "*");
    if (!this.visible) return;
    if (this.rootUrl && address !== this.rootUrl) {
      ZELTO.appRouter.onNextChange(() => this.closeView(address));
      return;
    }
    this.visible = 0;
    // The next screen may want the pane as well: then it stays.
    this.closing = window.setTimeout(() => {
      hidePanesBelow(false);
      this.disappear(() => {
        this.$el.css("z-index", 0);
        this.load();
        // A chat that nobody sees would go on reading its messages. The next screen may stand there already, though.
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
