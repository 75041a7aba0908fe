/*
 * Adds the taps by which administrators change a member. Most of them describe their change as a
 * Question, which ask shows for confirmation and then sends through change of the base class. When
 * the service has accepted it, a message appears, and the page is reloaded or left if it is still
 * shown. Refusals are left to change, which tells them.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import type { Change, ProfilePageBase } from "./ProfilePageBase";

type Tap = JQuery.TriggeredEvent;

/** A change that the administrator has to confirm first. */
interface Question extends Omit<Change, "path"> {
  text: string;
  button: string;
  /**
   * The message for when the service has accepted the change, even where its words sound as if the
   * work were still going on.
   */
  done: string;
  /** Called after the change, if the page is still shown. */
  next?: () => void;
}

/** What administrators do with a member. */
export const withAdministration = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #userReactivateButton": this.reactivateUser,
        "tap #userDeleteButton": this.deleteUser,
        "tap #externalSwitch": this.externalSwitch,
        "tap #userSendWelcomeButton": this.sendWelcome,
        "tap #userSendPassButton": this.sendPassword,
        "tap #userLogoutButton": this.logoutAll,
        "tap #adminMakeTeamAdmin, #adminMakeAppAdmin, .removeAdmin": this.changeAdmin,
      };
    }

    /**
     * What remains in "change" is the method and the fields. A Question cannot carry a path, so
     * the request goes to the member of this page.
     */
    private ask({ currentTarget }: Tap, { text, button, done, next, ...change }: Question): void {
      const send = () =>
        this.change(currentTarget, { path: `/members/${this.userId}`, ...change }, (isHere) => {
          // The message comes even if the reader has moved on meanwhile, but "next" must not run
          // then: it would navigate away from another page.
          errorMsg(done);
          if (isHere) next?.();
        });
      confirmMsg("Confirm", text, button, send, t("cancel"));
    }

    private reactivateUser(event: Tap): void {
      this.ask(event, {
        text: t("reactivate_user_confirmation"),
        button: t("reactivate"),
        method: "PUT",
        fields: { status: "active" },
        done: t("user_reactivated"),
        next: () => this.reload(),
      });
    }

    private deleteUser(event: Tap): void {
      this.ask(event, {
        text: "Deleting a member is permanent. Are you sure you want to delete this member?",
        button: "Delete",
        method: "DELETE",
        done: "Deleting Member...",
        // The member is gone after this, so there is no page to reload.
        next: () => this.leaveDeleted(),
      });
    }

    /** Leads back to the management of members if the page was opened there, else home. */
    private leaveDeleted(): void {
      const { appRouter, modalPostView } = ZELTO;
      // Has to be read before closeModal, while the dialog still counts as open.
      const isManaging = modalPostView.open && appRouter.lastFragment === "membermanagement";
      modalPostView.closeModal();
      appRouter.navigate(isManaging ? "/membermanagement" : "/", { trigger: true });
    }

    private externalSwitch(event: Tap): void {
      // The attribute holds the present state, and the change is to the opposite: "true" asks
      // about "Internal" and sends "0", anything else asks about "External" and sends "1".
      const isExternal = event.currentTarget.dataset.external === "true";
      this.ask(event, {
        text: `Are you sure you want to set this member as ${isExternal ? "Internal" : "External"}?`,
        button: "Send",
        method: "POST",
        fields: { external_user: isExternal ? "0" : "1" },
        done: "User being updated...",
        next: () => this.reload(),
      });
    }

    private sendWelcome(event: Tap): void {
      this.ask(event, {
        text: "Are you sure you want to send a welcome email?",
        button: "Send",
        method: "POST",
        fields: { resend_welcome_email: "1" },
        done: "Welcome email sent...",
      });
    }

    private sendPassword(event: Tap): void {
      this.ask(event, {
        text: "Are you sure you want to send a password reset?",
        button: "Send",
        method: "POST",
        fields: { send_password_reset_email: "1" },
        done: "Password reset email sent...",
      });
    }

    /**
     * Sent at once, without a question. The page shows nothing about sessions, so it is not
     * reloaded afterwards.
     */
    private logoutAll({ currentTarget }: Tap): void {
      const done = () => errorMsg("This member has been logged out of all devices");
      this.change(currentTarget, { path: `/sessions/${this.userId}`, method: "DELETE" }, done);
    }

    /**
     * The button's data-type names the field: "team" becomes "team_admin", with data-action as its
     * value. This does not go through ask, because the path is another one and a message is shown
     * while the request runs.
     */
    private changeAdmin({ currentTarget }: Tap): void {
      const { type, action } = currentTarget.dataset;
      const change = { path: `/profiles/${this.userId}`, method: "PUT", fields: { [`${type}_admin`]: action } };
      const save = () => {
        errorMsg(html`<i class="fa fa-spinner fa-spin" aria-hidden="true"></i> Updating permissions..`);
        this.change(currentTarget, change, (isHere) => {
          errorMsg("Permissions updated.");
          if (isHere) this.reload();
        });
      };
      const text = t("Are you sure you want to change this member's admin status?");
      confirmMsg(t("confirm"), text, t("yes"), save, t("cancel"));
    }
  };
