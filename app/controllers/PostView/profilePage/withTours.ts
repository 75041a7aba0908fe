/*
 * Marks the guided tours as unseen by setting each of them to 0. For another member this takes one
 * request made on their behalf. For the viewer, the settings are saved and the start page is drawn
 * again.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { tours } from "app/_templates/post-view/profile/profileControls";
import jQuery from "jquery";
import type { ProfilePageBase } from "./ProfilePageBase";

/** Restarts the guided tours: the member's own ones, or, for administrators, those of the member on the page. */
export const withTours = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .resetTutorials": this.resetTutorials };
    }

    private resetTutorials({ currentTarget }: JQuery.TriggeredEvent): void {
      modalMsg(t("resetting"));
      // The button alone is not enough: a viewer who is no team administrator resets their own
      // tours, whichever button was tapped.
      if (currentTarget.id === "adminReset" && this.viewer.isTeamAdmin) this.resetForMember();
      else this.resetOwn();
    }

    /** The service expects whole settings, but takes only the tours. The administrator's own settings stay. */
    private resetForMember(): void {
      const { clientSettings } = ZELTO;
      const unseen = Object.fromEntries(tours.map((tour) => [tour, 0]));
      // The zeros are spread last so that they win over the stored values. Both spreads make
      // copies, which leaves `clientSettings` as it was.
      const tutorials = { ...(clientSettings.tutorials as object), ...unseen };
      jQuery.ajax({
        url: "/client/1/member_settings.json",
        method: "PUT",
        data: { settings: { ...clientSettings, tutorials }, as_user_id: this.userId },
        success: () => errorMsg(t("reset_success")),
        error: tellFailure,
        // Runs after success and failure alike, so the waiting message doesn't stay after an
        // error.
        complete: () => modalMsg(),
      });
    }

    private resetOwn(): void {
      // The tours are set one by one and saved together. The tour pages are cleared before the
      // hook asks for the start page, so that it isn't drawn with the old ones.
      for (const tour of tours) ZELTO.settings.set(`tutorials.${tour}`, 0);
      ZELTO.settings.save();
      ZELTO.appRouter.navigate("/", { trigger: true });
      modalMsg();
      ZELTO.tutorialPages.clear();
      ZELTO.hooks.trigger("render", "home");
    }
  };
