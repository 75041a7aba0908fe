import { View } from "app/_classes/View";
import { errorMsg } from "app/_helpers/y/feedback";
import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { debounce } from "es-toolkit";
import jQuery from "jquery";
import { NavView } from "./unbuilt";

/** Below this window width there is one pane at a time. */
const phoneWidth = 800;

const isPhone = () => flags.device === MOBILE;

/** The window: its size, the menu that opens under the pointer, and taps that can come from any part of the page. */
export class AppView extends View {
  /** The window's at the last look. */
  width = 300;
  height?: number;
  readonly navView = new NavView();

  private lastWidth = 0;
  private pointer?: { x: number; y: number };
  /** How far the pointer last moved over the folded menu, in pixels. */
  private pointerStep = 0;
  private expandTimer = 0;
  private readonly initMenu = debounce(() => ZELTO.tweens.navInit(), 100);

  constructor() {
    super({ el: document.body });
    ZELTO.tweens.init();
    window.addEventListener(
      "resize",
      debounce(() => this.checkWindowSize(), 100),
    );
    window.addEventListener("orientationchange", () => this.checkWindowSize());
    this.checkWindowSize();
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .appLink": this.openLink,
      "tap .sigToggle": this.toggleSignature,
      "tap #errorMsg": () => errorMsg(),
      "mouseenter #navWrapper": this.waitForPointer,
      "mouseleave #navWrapper": this.foldMenu,
      "mousemove #navWrapper": this.followPointer,
    };
  }

  /** Only a new width changes the arrangement: a phone's keyboard changes the height. */
  checkWindowSize(): void {
    this.width = innerWidth;
    const isNarrow = this.width < phoneWidth;
    // Style sheets count a window of just this width among the phones, as the phone shell does.
    jQuery("#client").toggleClass("wide", !flags.isNative && !isNarrow);
    if (!flags.isNative && this.width !== this.lastWidth) {
      if (isNarrow !== isPhone()) {
        if (isNarrow) ZELTO.tweens.toMobile();
        else ZELTO.tweens.toDesktop();
        ZELTO.postEditView?.fixPostEditor(isNarrow ? 0 : 1);
      }
      this.lastWidth = this.width;
    }
    if (jQuery("#widePluginView").is(":visible")) correctPluginFrameWidth(ZELTO.tweens.navFreeze);
    this.initMenu();
    this.height = innerHeight;
  }

  /** The menu opens for a pointer that rests on it, not for one that passes by. */
  private waitForPointer(): void {
    clearTimeout(this.expandTimer);
    this.expandTimer = window.setTimeout(() => {
      if (this.pointerStep >= 100) this.waitForPointer();
      else if (!isPhone()) ZELTO.tweens.navExpand();
    }, 300);
  }

  private followPointer({ pageX: x = 0, pageY: y = 0 }: JQuery.TriggeredEvent): void {
    if (!ZELTO.tweens.navCollapsed) return;
    this.pointerStep = this.pointer ? Math.hypot(x - this.pointer.x, y - this.pointer.y) : 0;
    this.pointer = { x, y };
  }

  private foldMenu(): void {
    if (!isPhone()) ZELTO.tweens.navCollapse(false);
    this.pointer = undefined;
    clearTimeout(this.expandTimer);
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

declare global {
  interface Zelto {
    appView: AppView;
  }
}
