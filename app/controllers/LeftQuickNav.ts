import { DESKTOP, flags } from "app/_helpers/y/platform";

const filter = () => ZELTO.appView.navView.menu?.filter;

/** Finds an entry of the older left menu, and holds the menu open meanwhile. */
export class LeftQuickNav {
  freezeOpen(): void {
    ZELTO.tweens.navFreeze = 1;
  }

  unFreeze(): void {
    if (!ZELTO.leftMenuLock.locked || flags.device !== DESKTOP) ZELTO.tweens.navFreeze = 0;
  }

  // All of it does nothing until there is a menu to look in.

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
