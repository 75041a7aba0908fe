import { DESKTOP, flags } from "app/_helpers/y/platform";

const filter = () => ZELTO.appView.navView.menu?.filter;

/** The filter of the older left menu, which holds the menu open while it is used. */
export class LeftQuickNav {
  freezeOpen(): void {
    ZELTO.tweens.navFreeze = 1;
  }

  unFreeze(): void {
    if (!ZELTO.leftMenuLock.locked || flags.device !== DESKTOP) ZELTO.tweens.navFreeze = 0;
  }

  // These methods do nothing until the older menu exists.

  doFilter = () => filter()?.doFilter();
  clearOut = () => filter()?.clearOut();
  openAndFocus = () => filter()?.openAndFocus();
  doSearch = (event: JQuery.TriggeredEvent) => filter()?.doSearch(event);
}

declare global {
  interface Zelto {
    leftQuickNav: LeftQuickNav;
  }
}
