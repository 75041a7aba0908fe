import { DESKTOP, flags } from "app/_helpers/y/platform";

/** Holds the menu open while somebody looks for an entry. */
export class LeftQuickNav {
  freezeOpen(): void {
    ZELTO.tweens.navFreeze = 1;
  }

  unFreeze(): void {
    if (!ZELTO.leftMenuLock.locked || flags.device !== DESKTOP) ZELTO.tweens.navFreeze = 0;
  }
}

declare global {
  interface Zelto {
    leftQuickNav: LeftQuickNav;
  }
}
