import { View } from "app/_classes/View";
import type { Flag } from "app/types/flags";
import type { GlobalNotificationSwitch } from "app/types/inbox";

/**
 * The state of the notification settings. Their methods are added from `NotificationSettings` when they are first
 * drawn.
 */
export class NotificationSettingsBase extends View {
  /** The language takes effect when the next screen is opened. */
  protected chosenLanguage = "";

  constructor() {
    super({ el: "#infoViewContent" });
  }

  disableStuff(_name?: GlobalNotificationSwitch, _value?: unknown): void {}
  switchAll(_name: GlobalNotificationSwitch, _value: Flag): void {}
}
