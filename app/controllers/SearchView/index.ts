import { setSearchTray, toggleSearchTray } from "app/_actions/searchActions";
import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { type SearchTerm, searchTerms } from "app/_helpers/searchTerms";
import { tween } from "app/_helpers/tween";
import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { SearchControls } from "./trayBody";

const body = screenBody(() => import("./trayBody"));

const slideTime = 0.2;

const isNewer = () => Boolean(ZELTO.appSettings?.new_search_active);

/**
 * The search tray. The address contains the whole search: the tray writes it, and reads it again. If the organisation
 * has chosen the newer tray, this view only opens and closes that one.
 */
export class SearchView extends View {
  trayOpened = false;
  /** The last search that the tray has started. It is not read back into the tray. */
  lastManualUrl = "?";

  private controls: SearchControls | undefined;
  private waiting: ((controls: SearchControls) => void)[] = [];

  constructor() {
    super({ el: "#searchTray" });
    // The tray is outside the window, and its width depends on the window's.
    window.addEventListener("resize", () => this.trayOpened && this.slide(true));
  }

  override handlers() {
    return { ...super.handlers(), "tap #searchClose": this.toggleTray, keydown: this.closeByKey };
  }

  /**
   * Calls `run` with the tray's controls, at once or as soon as their code has loaded. Calls keep their order. Until
   * then a loader replaces the controls, so that no typed text can be lost. The newer tray has its own controls.
   */
  private soon(run: (controls: SearchControls) => void): void {
    if (isNewer()) return;
    if (this.controls) {
      run(this.controls);
      return;
    }
    const [place] = this.$("#searchTrayWait");
    if (!place) return;
    this.waiting.push(run);
    body.into(place, (module) => {
      place.remove();
      const controls = new module.SearchControls(this.el);
      this.controls = controls;
      for (const each of this.waiting.splice(0)) each(controls);
    });
  }

  // These methods are for plug-ins; the tray calls them on its controls.

  get fields() {
    return this.controls?.fields ?? [];
  }

  getAdvOptions = () => this.controls?.getAdvOptions() ?? "";
  clearAdvanced = () => this.soon((controls) => controls.clearAdvanced());
  toggleAdvanced = () => this.soon((controls) => controls.toggleAdvanced());
  toggleAttachTypes = () => this.soon((controls) => controls.toggleAttachTypes());
  modifyForContext = () => this.soon((controls) => controls.modifyForContext());
  loadFormTypes = () => this.soon((controls) => controls.loadFormTypes());
  loadNewForm = () => this.soon((controls) => controls.loadNewForm());
  pickFormType = () => this.soon((controls) => controls.pickFormType());
  renderForm = () => this.soon((controls) => controls.renderForm());
  keyboard = (event: JQuery.TriggeredEvent) => this.soon((controls) => controls.keyboard(event));
  autoSearch = () => this.soon((controls) => controls.autoSearch());

  /** Draws the filters of the chosen form. Without `keepForm`, all controls are set by the address. */
  loadForm(keepForm?: 1): void {
    this.soon((controls) => controls.loadForm(keepForm));
  }

  /** Starts the search. 1 means that it was not asked for, but follows a change of the filters. */
  doSearch(auto?: 1): void {
    this.soon((controls) => controls.doSearch(auto));
  }

  searchQSplit(query = ZELTO.appRouter.lastSearchParams): Record<string, SearchTerm> {
    return searchTerms(query ?? "");
  }

  toggleTray(): void {
    if (isNewer()) ZELTO.store.dispatch(toggleSearchTray());
    else if (this.trayOpened) this.closeTray();
    else this.openTray();
  }

  openTray(): void {
    if (isNewer()) {
      ZELTO.store.dispatch(setSearchTray(true));
      return;
    }
    const { headerControls, hooks } = ZELTO;
    // If the tray is already open, the member's filters stay.
    if (!this.trayOpened) {
      this.soon((controls) => controls.prepare());
      headerControls.applyOpenTabStyle("#searchIcon");
    }
    hooks.trigger("search", "render");
    this.slide(true);
    this.$(".trayBody").scrollTop(0);
    setTimeout(() => this.soon(() => this.takeKeyboard()), 300);
  }

  /** Moves the focus into the tray, unless the member is already typing somewhere. */
  private takeKeyboard(): void {
    const { activeElement } = document;
    if (!this.trayOpened || activeElement?.matches("input, textarea, [contenteditable]")) return;
    // On phones, the keyboard would cover half of the tray.
    if (flags.device === DESKTOP || activeElement?.matches(":focus-visible"))
      this.$("#searchInput").trigger("focus").trigger("select");
    else this.$("#searchTrayBox").trigger("focus");
  }

  private closeByKey(event: JQuery.TriggeredEvent): void {
    if (event.key !== "Escape" || event.isDefaultPrevented() || !this.trayOpened) return;
    this.closeTray();
  }

  closeTray(): void {
    if (isNewer() && ZELTO.store.getState().search.showTray) ZELTO.store.dispatch(setSearchTray(false));
    if (!this.trayOpened) return;
    if (this.el.contains(document.activeElement)) document.getElementById("searchIcon")?.focus({ preventScroll: true });
    ZELTO.headerControls.closedTabStyle();
    this.slide(false);
  }

  private slide(isOpen: boolean): void {
    this.trayOpened = isOpen;
    const content = this.$el.show().find(".trayBody").show();
    const onComplete = () => {
      if (this.trayOpened) return;
      content.hide();
      this.lastManualUrl = "?";
      this.controls?.forget();
    };
    tween(this.el, slideTime, { x: isOpen ? -(content.outerWidth() ?? 0) : 0 }, { onComplete });
  }
}

declare global {
  interface Zelto {
    searchView: SearchView;
  }
}
