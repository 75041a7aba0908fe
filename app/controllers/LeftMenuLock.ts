import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { flags, MOBILE } from "app/_helpers/y/platform";
import jQuery from "jquery";

/** The service returns the setting as text. */
const isWanted = () => !["", "0", "false"].includes(String(ZELTO.settings.get("client.mlock") ?? ""));

/** On phones the menu covers the list, so it cannot be locked open. The phone app never locks it either. */
const canBeLocked = () => !flags.isNative && flags.device !== MOBILE;

const showLock = (isLocked: boolean) =>
  jQuery("#menuLock").toggleClass("locked", isLocked).toggleClass("unlocked", !isLocked);

/**
 * Keeps the menu open for members who have chosen so. The lock is a switch in the older menu; the newer menu has its
 * own.
 */
export class LeftMenuLock {
  locked: boolean | 0 | 1 = isWanted();

  constructor() {
    if (this.locked && !flags.isNative) ZELTO.tweens.navFreeze = 1;
    ZELTO.hooks.on("enter:plugins", () => this.correctPluginFrameWidth());
  }

  /** Called when the older menu has been drawn for the first time. */
  meetMenu(): void {
    if (!canBeLocked()) return;
    if (isWanted()) setTimeout(() => this.toggleSlider(1), 100);
    else ZELTO.appView.navView.applyCollapsedStyle();
    this.correctPluginFrameWidth();
  }

  toggle(tap: JQuery.TriggeredEvent): void {
    if (canBeLocked()) this.toggleSlider();
    tap.preventDefault();
    tap.stopPropagation();
  }

  toggleSlider(force?: unknown): void {
    const { tweens } = ZELTO;
    const [toggle] = jQuery("#menuLockToggle");
    const isMoving = tweens.toggleState && !tweens.toggleState.completed;
    if (!toggle || isMoving) return;
    // The switch decides, not whether the menu is held open: the filter may do that as well.
    if (tweens.toggleSwitch(toggle, 8) || force) {
      this.freeze();
    } else {
      this.unfreeze();
      jQuery("#infoTaskOrderCell").removeClass("infoTasksLockedLeftNavOrder");
    }
  }

  freeze(): void {
    const { tweens } = ZELTO;
    this.locked = 1;
    showLock(true);
    tweens.navFreeze = 1;
    tweens.navExpand();
    tweens.fixOpacity();
    tweens.navInitWidth();
    this.correctPluginFrameWidth();
  }

  /** From now on the menu folds when the pointer leaves it. */
  unfreeze(): void {
    this.locked = 0;
    showLock(false);
    ZELTO.tweens.navFreeze = 0;
    this.correctPluginFrameWidth();
  }

  correctPluginFrameWidth(): void {
    correctPluginFrameWidth(ZELTO.tweens.navFreeze);
  }
}

declare global {
  interface Zelto {
    leftMenuLock: LeftMenuLock;
  }
}
