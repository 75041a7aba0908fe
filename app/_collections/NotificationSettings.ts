/*
 * Loads the member's notification settings as one plain record, has their view render after each
 * reset, and sends a changed setting by itself without touching the kept record.
 */
import { NotificationSetting } from "app/_models/NotificationSetting";
import type { NotificationSettings as Settings } from "app/types/inbox";
import jQuery from "jquery";
import { DataHolder } from "./DataHolder";

/** Of what the member is notified, and how. */
export class NotificationSettings extends DataHolder<Settings> {
  static {
    NotificationSettings.prototype.model = NotificationSetting;
    NotificationSettings.prototype.resource = "notification_settings";
  }

  override url = () => "/notifications/1/member_settings/0";

  protected override draw(): void {
    ZELTO.notificationSettingsView.render();
  }

  changeSetting(key: string, value: unknown): JQuery.jqXHR {
    const data = { [key]: value };
    // The request is returned, so a caller can attach its own handlers for success and failure.
    return jQuery.ajax({ url: "/notifications/1/member_settings", method: "PUT", data });
  }
}

declare global {
  interface Zelto {
    notificationSettings: NotificationSettings;
  }
}
