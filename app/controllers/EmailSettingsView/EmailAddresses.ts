import { mailAddress, openAddress } from "app/_helpers/addresses";
import { html } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { emailRegex } from "app/_helpers/y/platform";
import { emailField } from "app/_templates/post-view/profile/emailFieldTemplate";
import type { EmailSettings } from "app/types/people";
import { shownAddresses, withPrimary, withShown } from "./addresses";
import { drawAddresses, drawBox } from "./drawing";
import { EmailSettingsBase, type Id, type Settings } from "./EmailSettingsBase";

interface Change {
  /** The address of the request, without the member's id at its end. */
  path: string;
  method?: "PUT" | "POST";
  fields: Record<string, string>;
}

async function readSettings(userId: Id, signal?: AbortSignal): Promise<EmailSettings> {
  const path = `/emails/1/member_settings?profile_viewed_id=${userId}`;
  return (await requestOrThrow<{ email_settings: EmailSettings }>(path, { signal })).email_settings;
}

/** A member who may not see the addresses gets no message about them. */
const isForbidden = (failure: unknown) =>
  failure instanceof ServiceError &&
  Number((failure.body as { errors?: { zelto_code: unknown }[] } | undefined)?.errors?.[0]?.zelto_code) === 403;

function tell(failure: unknown): void {
  if (!isForbidden(failure)) tellFailure(failure);
}

/** The choices of shown addresses that are being saved, one after the other. */
let showing: Promise<unknown> = Promise.resolve();

/** A member's e-mail addresses: a box on the member's page. The page sets its element. */
export class EmailAddresses extends EmailSettingsBase {
  override handlers() {
    return {
      ...super.handlers(),
      "tap .emailValue": this.write,
      "tap .removeEmail": this.removeAddress,
      "change .promoteEmail": this.promote,
      "change .showEmail": this.toggleShown,
      "tap #addEmailLink": this.openAddRow,
      "tap #addEmail": this.add,
      "keydown #addEmailInput": ({ key }: JQuery.TriggeredEvent) => {
        if (key === "Enter") this.add();
      },
      "tap .validateEmail": this.validate,
    };
  }

  private get record(): Settings {
    return ZELTO.emailSettings.data;
  }

  private get input(): JQuery<HTMLInputElement> {
    return this.$("#addEmailInput") as JQuery<HTMLInputElement>;
  }

  /** With a member's id the box is loaded anew; without one it is drawn from the present record. */
  override render(userId?: Id, force = false): this {
    if (userId === undefined || !(force || this.firstLoad)) {
      drawAddresses(this.el, this.record);
      return this;
    }
    this.user_id = userId;
    this.saved = {};
    drawBox(this.el);
    this.refreshEmailSettings(userId);
    return this;
  }

  override async refreshEmailSettings(userId: Id, isToldOf = true): Promise<void> {
    const signal = this.loading.next();
    try {
      const settings = await readSettings(userId, signal);
      if (signal.aborted) return;
      this.firstLoad = false;
      this.saved = settings;
      this.show(this.saved);
    } catch (failure) {
      if (!signal.aborted) this.showFailure(failure, isToldOf);
    }
  }

  private showFailure(failure: unknown, isToldOf: boolean): void {
    if (this.saved.addresses) {
      // The addresses are drawn again, but the text that is being typed stays.
      if (isToldOf) tell(failure);
      this.render();
      return;
    }
    if (isForbidden(failure)) this.$el.empty();
    else loadFailed(this.el, () => this.render(this.user_id, true), failureText(failure));
  }

  private show(settings: Settings): void {
    ZELTO.emailSettings.reset(settings);
    this.updateEmailField();
  }

  /** Shows the addresses on the page that the member has chosen to show. */
  override updateEmailField(): void {
    const shown = shownAddresses(this.record);
    const field = this.$el.closest("#postContainer").find("#emailProfileField .profileValue");
    if (shown.length > 0) field.html(String(html`${shown.map(emailField)}`));
    ZELTO.hooks.trigger("emailSettings", "loaded");
  }

  /** Resolves with whether the service accepted the change. In both cases the box then shows the service's state. */
  private async change({ path, method = "PUT", fields }: Change, user_id = this.user_id): Promise<boolean> {
    const isHere = () => user_id === this.user_id;
    this.loading.end();
    this.changes += 1;
    let isDone = true;
    try {
      await requestOrThrow(`${path}/${user_id}`, { method, body: new URLSearchParams(fields) });
    } catch (failure) {
      isDone = false;
      tell(failure);
      if (isHere()) this.show(this.saved);
    }
    this.changes -= 1;
    // After a refused change the member has been told already, should the service refuse this too.
    if (this.changes === 0 && isHere()) await this.refreshEmailSettings(user_id, isDone);
    return isDone;
  }

  private changeAddress(email_action: "email_add" | "email_remove" | "email_promote", email: string) {
    return this.change({ path: "/secondary_email/0/members", fields: { email_action, email } });
  }

  private write({ currentTarget }: JQuery.TriggeredEvent): void {
    openAddress(mailAddress(currentTarget.dataset.email), "_system");
  }

  private removeAddress({ currentTarget }: JQuery.TriggeredEvent): void {
    const remove = () => {
      currentTarget.disabled = true;
      this.changeAddress("email_remove", currentTarget.dataset.email);
    };
    if (this.record.addresses?.length !== 1) remove();
    else {
      const [question, yes] = [t("confrm_last_email_removal"), t("post_delte_draft_confirm")];
      confirmMsg(t("confirm"), question, yes, remove, t("cancel"));
    }
  }

  private promote({ currentTarget }: JQuery.TriggeredEvent): void {
    const { email } = currentTarget.dataset;
    this.show(withPrimary(this.record, email));
    this.changeAddress("email_promote", email);
  }

  private toggleShown({ currentTarget }: JQuery.TriggeredEvent): void {
    const { email } = currentTarget.dataset;
    this.show(withShown(this.record, email));
    const isOn = shownAddresses(this.record).includes(email);
    const { user_id } = this;
    this.loading.end();
    showing = showing.then(() => this.saveShown(email, isOn, user_id));
  }

  /** The service toggles the choice at every request, and another window may have made it already. */
  private async saveShown(email: string, isOn: boolean, user_id: Id): Promise<void> {
    const present = await readSettings(user_id).catch(() => undefined);
    if (!present || shownAddresses(present).includes(email) !== isOn) {
      await this.change({ path: "/emails/0/member_settings", fields: { email } }, user_id);
    }
  }

  /** In a dialog there is too little room to add an address, so the dialog is replaced by the member's page. */
  private openAddRow(): void {
    const { appRouter, hooks, modalPostView } = ZELTO;
    if (!modalPostView.open) {
      this.showAddRow(true);
      return;
    }
    const { user_id } = this;
    modalPostView.closeModal();
    appRouter.navigate(`/members/${user_id}/profiles`, { trigger: true });
    hooks.once("emailSettings:loaded", () => this.showAddRow(true));
  }

  private showAddRow(isShown: boolean): void {
    this.$("#addEmailRow").toggleClass("hide", !isShown);
    this.$("#emailInputWrapper").toggleClass("hide", isShown);
    if (isShown) this.input.trigger("focus");
  }

  private async add(): Promise<void> {
    const { input } = this;
    const button = this.$("#addEmail");
    const email = String(input.val()).trim();
    const { user_id } = this;
    const isValid = emailRegex.test(email);
    input.toggleClass("invalid", !isValid).attr("aria-invalid", String(!isValid));
    if (!isValid) {
      errorMsg("Please enter a valid email address");
      return;
    }
    if (button.prop("disabled")) return;
    button.prop("disabled", true);
    // The typed address stays in the field until the service has accepted it.
    if (await this.changeAddress("email_add", email)) {
      input.val("");
      this.showAddRow(false);
      await this.sendValidation(email, user_id);
    }
    button.prop("disabled", false);
  }

  private async validate({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
    currentTarget.disabled = true;
    await this.sendValidation(currentTarget.dataset.email);
    currentTarget.disabled = false;
  }

  private async sendValidation(email: string, user_id = this.user_id): Promise<void> {
    const fields = { send_validation_email: "1", email };
    const isSent = await this.change({ path: "/validate_email/0/members", method: "POST", fields }, user_id);
    if (isSent) errorMsg("A validation email has been sent to your new email address.");
  }
}
