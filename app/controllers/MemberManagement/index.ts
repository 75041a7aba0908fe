/*
 * Lays a screen with tabs over the main panel. `setUp` reveals the container and calls `showTab`,
 * which loads the module with the tabs, draws the bar if it is empty and fills the chosen tab. The
 * container stays in the page between visits, and its `hidden` and `inert` properties tell whether
 * the screen is open. `closeView` runs on each route change and fades the screen out once its own
 * route is left.
 */
import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { stopTweens, tween } from "app/_helpers/tween";
import { unmountComponent } from "app/_helpers/y/page";
import jQuery from "jquery";

const body = screenBody(() => import("./tabs"), "administrators");

/**
 * The route at which the screen stays open; `closeView` compares it with the last route.
 */
const route = "memberManagementView";

/** Tools to administer the organisation's members: a screen with tabs, which covers the main panel. */
export class MemberManagement extends View {
  /** 1 after the first visit. */
  visible: 0 | 1 = 0;
  readonly mainContainer: JQuery;
  readonly tabs: JQuery;
  readonly contentContainer: JQuery;

  constructor() {
    super({ el: "#mainPanel" });
    const container = html`<div id="memberManagementContainer" hidden>
      <div id="uMTabContainer"><ul id="uMTabs"></ul></div>
      <div id="uMContent"></div>
    </div>`;
    this.mainContainer = jQuery(String(container)).appendTo(this.el);
    this.tabs = this.$("#uMTabs");
    this.contentContainer = this.$("#uMContent");
    this.listenTo(ZELTO.appRouter, "route", () => this.closeView());
  }

  override handlers() {
    return { ...super.handlers(), "tap .uMTab": this.chooseTab };
  }

  setUp(): void {
    const { subHeader } = ZELTO;
    jQuery("#cogIcon").hide();
    subHeader.altHeader(t("member_management"));
    subHeader.switchIcon('<i class="fa fa-users fa-2x" aria-hidden="true"></i>');
    const [container] = this.mainContainer;
    if (!container) return;
    // A fade from an earlier `closeView` may still be running. Its end would hide and empty the
    // screen that is being opened.
    stopTweens(container);
    // Undoes all that closing has set: `hidden`, `inert` and the opacity of 0.
    this.mainContainer.prop({ hidden: false, inert: false }).css({ opacity: 1, zIndex: 100 });
    // The member's rights may have changed, and with them the tabs.
    this.tabs.empty();
    this.visible = 1;
    this.showTab();
  }

  private chooseTab(event: JQuery.TriggeredEvent): void {
    event.stopPropagation();
    this.showTab(event.currentTarget.dataset.id);
  }

  /** Shows the named tab, or else the first one. */
  showTab(name?: string): void {
    const [place] = this.contentContainer;
    if (!place) return;
    // The old contents go before the module is requested, so they do not linger under a new tab
    // while it loads.
    this.empty();
    body.into(place, ({ drawTabs, fillTab }) => {
      // The bar is only empty after `setUp`, so switching tabs keeps the existing buttons.
      if (this.tabs.is(":empty")) this.tabs.html(String(drawTabs()));
      // Without a name, as when called from `setUp`, the first tab in the bar is taken.
      const id = name ?? this.tabs.children()[0]?.dataset.id ?? "";
      this.setTabActive(id);
      fillTab(id, this.contentContainer);
    });
  }

  /**
   * Marks one tab as active, for the eye and for screen readers, and scrolls it into view if the
   * bar is too narrow.
   */
  private setTabActive(id: string): void {
    for (const tab of this.tabs.children()) {
      const isActive = tab.dataset.id === id;
      tab.classList.toggle("active", isActive);
      tab.firstElementChild?.setAttribute("aria-current", String(isActive));
      if (isActive) tab.scrollIntoView({ block: "nearest", inline: "nearest" });
    }
  }

  /** Fills the open tab, for screens that draw themselves. */
  loadPage(markup: string): void {
    this.contentContainer.html(String(markup));
  }

  get isOpen(): boolean {
    // A screen that is fading out is already inert and counts as closed, so a second `closeView`
    // does nothing.
    const [container] = this.mainContainer;
    return container !== undefined && !container.hidden && !container.inert;
  }

  /** Closes the screen. While its address is still open, this needs `force`. */
  closeView(force?: 1): void {
    const [container] = this.mainContainer;
    // While the last route is still this screen's, `isLeft` is false: `closeView()` returns early,
    // and `closeView(1)` closes all the same.
    const isLeft = this.visible && ZELTO.hooks.lastRoute !== route;
    if (!container || !this.isOpen || !(force || isLeft)) return;
    body.giveUp();
    // Taps and focus are blocked at once, while `hidden` waits for the end of the fade.
    container.inert = true;
    const onComplete = () => {
      container.hidden = true;
      this.empty();
    };
    tween(container, 0.6, { opacity: 0 }, { onComplete });
  }

  private empty(): void {
    // The component is unmounted first, while the elements it has drawn are still there.
    unmountComponent("#uMContent");
    this.contentContainer.empty();
  }
}

declare global {
  interface Zelto {
    memberManagement: MemberManagement;
  }
}
