import { View } from "app/_classes/View";
import type { Flag } from "app/types/flags";
import type { GlobalNotificationSwitch } from "app/types/inbox";

/** What the notification settings know. All of their state stands here: their methods come when they are drawn first. */
export class NotificationSettingsBase extends View {
  /** Counts from the next page on. */
  protected chosenLanguage = "";

  constructor() {
    super({ el: "#infoViewContent" });
  }

  disableStuff(_name?: GlobalNotificationSwitch, _value?: unknown): void {}
  switchAll(_name: GlobalNotificationSwitch, _value: Flag): void {}
}
