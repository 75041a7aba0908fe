import { growsInto } from "app/_classes/growsInto";
import { screenBody } from "app/_classes/screenBody";
import { whileHere } from "app/_helpers/visit";
import { NotificationSettingsBase } from "./NotificationSettingsBase";

const body = screenBody(() => import("./NotificationSettings"));

/** The notification settings. The code of `NotificationSettings` is loaded and added when they are first drawn. */
export class NotificationSettingsView extends NotificationSettingsBase {
  override render(): this {
    const here = whileHere();
    body.into(this.el, ({ NotificationSettings }) => {
      // The pane belongs to another screen if the member has moved on.
      if (here.aborted) return;
      grow(this, NotificationSettings);
      this.delegateEvents();
      NotificationSettings.prototype.render.call(this);
    });
    return this;
  }
}

const grow = growsInto(NotificationSettingsView);

declare global {
  interface Zelto {
    notificationSettingsView: NotificationSettingsBase;
  }
}
