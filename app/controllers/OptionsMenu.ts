import { View } from "app/_classes/View";
import { actAs, isActing, ownSession, returnToSelf } from "app/_helpers/actAsMember";
import { registerTemplates, render } from "app/_helpers/render";
import { flags } from "app/_helpers/y/platform";
import userOptionsTemplate from "app/_templates/client-main/userOptionsTemplate.html?raw";

registerTemplates({ userOptionsTemplate });

const go = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** The member's own menu, under the picture in the header. `HeaderControls` opens and closes it. */
export class OptionsMenu extends View {
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #optionsProfile": this.goToProfile,
      "tap #liSubscriptions": () => go("/notifications/?type=subscribed&nav=1"),
      "tap #liNotifications": () => go("/notifications/?type=priority"),
      "tap .uOSwitch": this.switchUser,
      "tap #uOSwitchBack": this.switchExit,
      "tap #optionsLogout": this.logout,
    };
  }

  open(): void {
    if (this.$("#userOptionsMenu").length > 0) {
      this.close();
      return;
    }
    const userInfo = { ...ZELTO.store.getState().userSettings };
    const menu = render("userOptionsTemplate", { userInfo, me: isActing(), isMobileNative: flags.isNative });
    // The markup is trimmed, because line breaks around the menu would remain in the page after it is closed.
    this.$el.append(menu.trim());
  }

  close(): void {
    this.$("#userOptionsMenu").remove();
  }

  goToProfile(): void {
    go(`/members/${ZELTO.store.getState().userSettings.user_id}/profiles`);
  }

  switchUser({ currentTarget }: JQuery.TriggeredEvent): void {
    const id = (currentTarget as HTMLElement).dataset.id ?? "";
    actAs(id, flags.isNative ? `&isNative=1${ownSession()}` : "&isNative=0");
  }

  switchExit(): void {
    // Removes the address of another app that signed the member in here, because the phone app would otherwise return
    // to it.
    returnToSelf(["tmpnativebackloadurl"]);
  }

  logout(): void {
    ZELTO.appRouter.trigger("route:logout");
  }
}

declare global {
  interface Zelto {
    optionsMenu: OptionsMenu;
  }
}
