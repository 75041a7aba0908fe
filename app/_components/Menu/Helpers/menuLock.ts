import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { DESKTOP, flags, TABLET } from "app/_helpers/y/platform";

/** Whether the menu starts open beside the content. On tablets it shows only when the member asks for it. */
export const getLockedStateByDevice = (): boolean => flags.device !== TABLET;

/** Holds the menu open, or lets it fold when the pointer leaves it. */
export function setMenuLock(locked: boolean): void {
  if (flags.device === TABLET) return;
  // Phones have no folded menu, but the value counts if a window of their size grows.
  ZELTO.tweens.navFreeze = locked ? 1 : 0;
  if (flags.device !== DESKTOP) return;
  if (locked) ZELTO.tweens.navInit();
  // Under the pointer the menu stays open until the pointer leaves it.
  else if (!document.querySelector("#navWrapper:hover")) ZELTO.tweens.navCollapse();
  correctPluginFrameWidth(locked);
}
