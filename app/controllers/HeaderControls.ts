import { View } from "app/_classes/View";
import { closePopup, openPopup } from "app/_helpers/popup";
import { flags, TABLET } from "app/_helpers/y/platform";
import { throttle } from "es-toolkit";
import jQuery from "jquery";

/** Milliseconds. Another tap within this time counts as part of the first. */
const onceIn = 400;

const firstTap = <Event extends JQuery.TriggeredEvent[]>(handler: (...event: Event) => void) =>
  throttle(handler, onceIn, { edges: ["leading"] });

/** On a phone a tray covers the list, so the list must be the pane below it. An open menu would hide the tray. */
function showListBelow(): void {
  if (!flags.isNative && ZELTO.tweens.mobileState !== "onNav") return;
  ZELTO.tweens.onList();
  ZELTO.clientView.$postListLoading.hide();
}

/** The controls of the header. The control of the open tray looks like the tray's tab. */
export class HeaderControls extends View {
  private readonly openNewPostTray = firstTap(({ currentTarget }: JQuery.TriggeredEvent) => {
    const { postEditView } = ZELTO;
    showListBelow();
    ZELTO.searchView.closeTray();
    if (postEditView.trayOpened) {
      postEditView.closeEditor();
      this.closedTabStyle();
    } else {
      postEditView.loadEditorNew();
      // A member who may not write posts has got a message instead of the tray.
      if (postEditView.trayOpened) this.applyOpenTabStyle(`#${currentTarget.id}`);
    }
  });

  private readonly toggleSearchTray = firstTap(() => {
    showListBelow();
    // The keyboard goes to the tray at once, while the menu still moves away.
    jQuery("#searchTray").css("visibility", "visible");
    ZELTO.postEditView.closeEditor();
    ZELTO.searchView.toggleTray();
  });

  constructor() {
    super({ el: "#headerControls" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #headerNewPost": (event: JQuery.TriggeredEvent) => this.openNewPostTray(event),
      "tap #searchIcon": () => {
        this.toggleSearchTray();
        return false;
      },
      "tap #headerAvatar": this.toggleUserOptions,
      "tap #headerNavToggle": this.mobileNavBack,
      "tap #navIcon": this.goHome,
      "tap #rightLogo": this.goHome,
      "tap #invitePplButton": this.closeTrays,
    };
  }

  goHome(): void {
    ZELTO.appRouter.navigate("/", { trigger: true });
  }

  closeTrays(): void {
    ZELTO.tweens.onList();
    ZELTO.clientView.$postListLoading.hide();
    ZELTO.searchView.closeTray();
    ZELTO.postEditView.closeEditor();
  }

  applyOpenTabStyle(control: string): void {
    const tab = this.$(control).fadeIn().addClass("openedTab");
    tab.append('<span class="openedTabBottom"></span>');
    tab.prev().css("border-right", "1px solid rgba(51, 51, 51, 0)");
  }

  closedTabStyle(): void {
    const tab = this.$(".openedTab").removeClass("openedTab");
    tab.find(".openedTabBottom").remove();
    tab.prev().css("border-right", "1px solid #ffffff");
  }

  /** With 1, the menu is only closed. */
  toggleUserOptions(event: JQuery.TriggeredEvent | 1): false {
    const isOpen = jQuery("#userOptionsMenu").length > 0;
    closePopup();
    if (event === 1 || isOpen) return false;
    ZELTO.optionsMenu.open();
    const menu = jQuery("#userOptionsMenu");
    const [list, button] = [menu.get(0), this.$("#headerAvatar").get(0)];
    if (!list || !button) return false;
    // The menu is under the picture, but always within the window.
    const beside = innerWidth - button.getBoundingClientRect().right;
    menu.css("right", Math.min(beside, innerWidth - list.offsetWidth - 8));
    openPopup(list, button, () => ZELTO.optionsMenu.close());
    // The menu is closed after the tap on its entry has been handled.
    menu.on("click", () => setTimeout(closePopup));
    return false;
  }

  mobileNavBack(): false {
    if (flags.device === TABLET) {
      if (ZELTO.tweens.navCollapsed) ZELTO.tweens.navExpand();
      else ZELTO.tweens.navCollapse();
    }
    ZELTO.postEditView.closeEditor();
    ZELTO.searchView.closeTray();
    ZELTO.appRouter.navBackHandler(true);
    // The focus follows to the menu.
    if (ZELTO.tweens.mobileState === "onNav") document.querySelector<HTMLElement>("#navView a")?.focus();
    return false;
  }
}

declare global {
  interface Zelto {
    headerControls: HeaderControls;
  }
}
