/*
 * Asks members to confirm before a whole kind of notification is turned off. `start` remembers
 * which switch is meant and opens the rendered template; the taps then lead to the notification
 * settings or turn everything off. Both ways close the dialog first.
 */
import { registerTemplates, render } from "app/_helpers/render";
import { flags } from "app/_helpers/y/platform";
import notificationsModalTemplate from "app/_templates/settings/notificationsModalTemplate.html?raw";
import type { GlobalNotificationSwitch } from "app/types/inbox";
import { ModalView } from "./ModalView";

registerTemplates({ notificationsModalTemplate });

/** Warns members who are about to turn off all push or e-mail notifications. */
export class NotificationsModal extends ModalView {
  /**
   * Written by `start` and read by `turnOff`, as the tap itself does not tell which switch is
   * meant.
   */
  private name: GlobalNotificationSwitch = "global_push";

  override handlers() {
    return {
      ...super.handlers(),
      "tap #notificationsModalClose": this.close,
      "tap #nMManage": this.manage,
      "tap #nMTurnOff": this.turnOff,
      ...this.closingAtVeil("#notificationsModal"),
    };
  }

  start(name: GlobalNotificationSwitch): void {
    this.name = name;
    // Any name other than "global_push" is shown as "Email".
    const type = name === "global_push" ? "Push" : "Email";
    this.open(render("notificationsModalTemplate", { type, app_name: ZELTO.appSettings?.app_name ?? "" }));
  }

  private manage(): void {
    this.close();
    const address = flags.isNative ? "/subscribed" : "/notifications/?type=subscribed&nav=1";
    ZELTO.appRouter.navigate(address, { trigger: true });
  }

  private turnOff(): void {
    this.close();
    // The 0 stands for off.
    ZELTO.notificationSettingsView.switchAll(this.name, 0);
  }
}

declare global {
  interface Zelto {
    notificationsModal: NotificationsModal;
  }
}
