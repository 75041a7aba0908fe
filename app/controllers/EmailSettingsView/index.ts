import { growsInto } from "app/_classes/growsInto";
import { screenBody } from "app/_classes/screenBody";
import { EmailSettingsBase, type Id } from "./EmailSettingsBase";

const body = screenBody(() => import("./EmailAddresses"));

/** A member's e-mail addresses as they start: the first drawing makes `EmailAddresses` of them. */
export class EmailSettingsView extends EmailSettingsBase {
  override render(userId?: Id, force?: boolean): this {
    body.into(this.el, ({ EmailAddresses }) => {
      grow(this, EmailAddresses);
      this.delegateEvents();
      EmailAddresses.prototype.render.call(this, userId, force);
    });
    return this;
  }
}

const grow = growsInto(EmailSettingsView);

declare global {
  interface Zelto {
    emailSettingsView: EmailSettingsBase;
  }
}
