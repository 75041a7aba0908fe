/*
 * Keeps the settings record that the service sends and renders its view at each reset, while
 * changes go out as separate requests that leave the kept data as it was.
 */
import { tellFailure } from "app/_helpers/tellFailure";
import { EmailSetting } from "app/_models/EmailSetting";
import type { EmailSettings as Settings } from "app/types/people";
import jQuery from "jquery";
import { DataHolder } from "./DataHolder";

/** The member's e-mail addresses. */
export class EmailSettings extends DataHolder<Settings> {
  static {
    EmailSettings.prototype.model = EmailSetting;
    EmailSettings.prototype.resource = "email_settings";
  }

  override url = () => "/emails/1/member_settings/0";

  protected override draw(): void {
    ZELTO.emailSettingsView.render();
  }

  changeSetting(key: string, value: unknown): JQuery.jqXHR {
    // Only this one pair is sent: `changeSetting("a", 1)` sends `{ a: 1 }`.
    const data = { [key]: value };
    return jQuery.ajax({ url: "/emails/1/member_settings", method: "PUT", data, error: tellFailure });
  }
}

declare global {
  interface Zelto {
    emailSettings: EmailSettings;
  }
}
