import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { DESKTOP, flags, TABLET } from "app/_helpers/y/platform";

/** Whether the menu starts open beside the content. On a tablet it comes when it is called. */
export const getLockedStateByDevice = (): boolean => flags.device !== TABLET;

/** Holds the menu open, or lets it fold when the pointer leaves it. */
export function setMenuLock(locked: boolean): void {
  if (flags.device === TABLET) return;
  // A phone's window that grows finds the menu held open.
  ZELTO.tweens.navFreeze = locked ? 1 : 0;
  if (flags.device !== DESKTOP) return;
  if (locked) ZELTO.tweens.navInit();
  // Under the pointer it stays until that leaves.
  else if (!document.querySelector("#navWrapper:hover")) ZELTO.tweens.navCollapse();
  correctPluginFrameWidth(locked);
}
