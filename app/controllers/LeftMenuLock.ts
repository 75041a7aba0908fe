import { flags } from "app/_helpers/y/platform";

/** Members whose settings say so find the menu held open. What they do with it later is the menu's own business. */
export class LeftMenuLock {
  readonly locked = Boolean(ZELTO.settings.get("client.mlock"));

  constructor() {
    if (this.locked && !flags.isNative) ZELTO.tweens.navFreeze = 1;
  }
}

declare global {
  interface Zelto {
    leftMenuLock: LeftMenuLock;
  }
}
