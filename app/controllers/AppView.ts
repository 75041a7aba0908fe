import { focusTitle, stepUp } from "app/_classes/keyboardPath";
import { View } from "app/_classes/View";
import { tween } from "app/_helpers/tween";
import { errorMsg } from "app/_helpers/y/feedback";
import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { ANDROID, DESKTOP, flags, hasPhoneWidth, MOBILE } from "app/_helpers/y/platform";
import { debounce } from "es-toolkit";
import jQuery from "jquery";
import { NavView } from "./NavView";

const isPhone = () => flags.device === MOBILE;

/** The window: its size, the menu that opens under the pointer, and taps that can come from any part of the page. */
export class AppView extends View {
  /** The window's size when it was last checked. */
  width = 300;
  height?: number;
  readonly navView = new NavView();

  private lastWidth = 0;
  private pointer?: { x: number; y: number };
  /** The distance of the pointer's last move over the folded menu, in pixels. */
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
      "focusin #navWrapper": this.followKeyboard,
      "focusout #navWrapper": this.leaveByKeyboard,
      "keydown #navWrapper": this.closeByEscape,
      "keydown #mainPanel": this.stepUpByEscape,
      "tap #toContent": () => focusTitle(),
      "focusin textarea, input": this.showAboveKeyboard,
      "pinch #client": this.reloadWhileDeveloping,
      keydown: this.suggestMentions,
      keyup: this.suggestMentions,
      paste: this.pasteImages,
    };
  }

  /** Only a new width changes the layout: the keyboard of a phone changes the height. */
  checkWindowSize(): void {
    this.width = innerWidth;
    const isNarrow = hasPhoneWidth();
    if (!flags.isNative && this.width !== this.lastWidth) {
      if (isNarrow !== isPhone()) {
        if (isNarrow) ZELTO.tweens.toMobile();
        else ZELTO.tweens.toDesktop();
        ZELTO.postEditView?.fixPostEditor(isNarrow ? 0 : 1);
      }
      this.lastWidth = this.width;
    }
    if (jQuery("#widePluginView, #memberManagementContainer").is(":visible"))
      correctPluginFrameWidth(ZELTO.tweens.navFreeze);
    this.initMenu();
    this.height = innerHeight;
  }

  /** Opens the menu for a pointer that rests on it, but not for one that passes over it. */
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

  /** Opens a folded menu when the keyboard focuses an entry, which would otherwise be hidden below the panes. */
  private followKeyboard({ target }: JQuery.TriggeredEvent): void {
    if (!isPhone() && ZELTO.tweens.navCollapsed && target.matches(":focus-visible")) ZELTO.tweens.navExpand();
  }

  private leaveByKeyboard({ currentTarget, originalEvent }: JQuery.TriggeredEvent): void {
    const { relatedTarget } = originalEvent as unknown as FocusEvent;
    if (!currentTarget.contains(relatedTarget) && !currentTarget.matches(":hover")) this.foldMenu();
  }

  /** Closes a phone's menu, which covers the list like a dialog. */
  private closeByEscape({ key }: JQuery.TriggeredEvent): void {
    if (key !== "Escape" || ZELTO.tweens.mobileState !== "onNav") return;
    ZELTO.tweens.onList();
    document.getElementById("headerNavToggle")?.focus();
  }

  private stepUpByEscape(event: JQuery.TriggeredEvent): void {
    if (event.key === "Escape" && !event.isDefaultPrevented()) stepUp(event);
  }

  private openLink({ currentTarget }: JQuery.TriggeredEvent): false {
    const address = currentTarget.getAttribute("href");
    if (currentTarget.classList.contains("openModal")) ZELTO.modalPostView.start(currentTarget.dataset.id);
    else if (address) ZELTO.appRouter.navigate(address, { trigger: true });
    return false;
  }

  /** Scrolls a field up on Android, where the keyboard covers the lower half of the page. */
  private showAboveKeyboard({ currentTarget }: JQuery.TriggeredEvent): void {
    if (!flags.isNative || flags.native !== ANDROID) return;
    const { top } = currentTarget.getBoundingClientRect();
    if (top <= 150) return;
    for (const box of jQuery(currentTarget).parents(".scrollablePadB")) {
      tween(box, 0.3, { scrollTop: box.scrollTop + top - 125 }, { ease: "inOutQuad" });
    }
  }

  private reloadWhileDeveloping(): void {
    if (ZELTO.appSettings?.app_stage !== "dev" || flags.device === DESKTOP) return;
    errorMsg("Dev Pinch Reload");
    ZELTO.appRouter.reload();
  }

  private suggestMentions(event: JQuery.TriggeredEvent): void {
    if (ZELTO.autoComplete.active || !document.activeElement?.matches("input, textarea")) return;
    ZELTO.autoComplete.newFocus(event);
  }

  /** Pasted pictures are added to the drop zone around the focused field. */
  private pasteImages({ target, originalEvent }: JQuery.TriggeredEvent): void {
    const zone = (target as Element).closest<HTMLElement>(".dropZone");
    const items = (originalEvent as ClipboardEvent | undefined)?.clipboardData?.items ?? [];
    if (!zone) return;
    const { dropZoneSettingsName = "", dropZoneSubSettingsName = "images" } = zone.dataset;
    for (const item of items) {
      const image = item.type.includes("image") && item.getAsFile();
      if (!image) continue;
      const file = new File([image], "from clipboard", { type: image.type });
      ZELTO.DropView.manualDrop(file, dropZoneSettingsName, dropZoneSubSettingsName);
    }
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
