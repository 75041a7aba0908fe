/*
 * Reacts to taps on the lines that say why a member was notified. A tap on the reason itself, if
 * it can be stopped, asks whether to stop such notifications; any other tap scrolls to the comment
 * that the line names, if there is one.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import type { PostActionsBase } from "./PostActionsBase";

/** The lines above a post that tell why the member was notified. */
export const withReasons = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .postNotificationItem": this.goToNotify };
    }

    private goToNotify({ target, currentTarget }: JQuery.TriggeredEvent): void {
      const what: HTMLElement | null = target.closest(".postNotifyWhat");
      const { comment } = currentTarget.dataset;
      if (what?.dataset.how) this.askToStop(what, what.dataset.how);
      else if (Number(comment)) this.host.scrollToComment(comment);
    }

    private askToStop(what: HTMLElement, how: string): void {
      const stopped = () => {
        errorMsg("You will no longer receive this type of notification.");
        what.remove();
      };
      const stop = async () => {
        // "member 42" ends the subscription to member 42; any other kind stops following the open
        // post.
        const [kind, member = 0] = how.split(" ");
        if (kind === "member") {
          ZELTO.profiles.memberSubscribe(member, 0).then(stopped, tellFailure);
        } else if (await this.host.follow(false)) {
          // The reason leaves the page only once the service has accepted the change.
          stopped();
        }
      };
      confirmMsg("Are you sure...", what.dataset.sure ?? "", what.textContent ?? "", stop, t("cancel"));
    }
  };
