import { growsInto } from "app/_classes/growsInto";
import { screenBody } from "app/_classes/screenBody";
import { EmailSettingsBase, type Id } from "./EmailSettingsBase";

const body = screenBody(() => import("./EmailAddresses"));

/** A member's e-mail addresses. The code of `EmailAddresses` is loaded and added when they are first drawn. */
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
