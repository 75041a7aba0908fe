/*
 * Uploads a member's picture or banner and shows the result on the page. Each choice first
 * registers its upload settings with the shared `DropView`, whose callback later brings the answer
 * back here. A picture is finished once its upload succeeds, and is then redrawn wherever it
 * appears. A banner takes a second step: its address must also be saved in the member's profile
 * before the page shows it.
 */
import { updateUserSettings } from "app/_actions/userSettingsActions";
import type { UploadFile } from "app/_classes/DropView/settings";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { choosePicture, onePicture, takeOrChoosePicture } from "app/_helpers/choosePicture";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { userAvatar } from "app/_helpers/y/people";
import { getMainDomain } from "app/_helpers/y/session";
import jQuery from "jquery";
import { bannerAddress } from "./drawProfile";
import type { ProfilePageBase } from "./ProfilePageBase";

/**
 * Gives undefined for an answer that is missing or has no address, which both callers treat as a
 * failed upload.
 */
const pathIn = (answer: unknown) => (answer as { thumbnail_url?: string } | undefined)?.thumbnail_url;

/** The member's picture and the banner behind it. */
export const withPictures = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #uploadBgImg": this.toggleUploadImg,
        "tap #imgProfile": this.uploadProfileImg,
        "tap #imgBanner": this.uploadBg,
      };
    }

    protected override begin(): void {
      super.begin();
      const { DropView } = ZELTO;
      this.listenTo(DropView, "profileImg:uploadprogress", (_file: UploadFile, percent: number) =>
        this.showProgress(percent),
      );
      // Called without arguments on purpose: what the event passes along must not be taken for a
      // percentage. An incomplete upload hides the bar just as a finished one does.
      this.listenTo(DropView, "profileImg:success profileImg:incomplete", () => this.showProgress());
    }

    /**
     * Only a missing percentage hides the bar, so 0 still shows it. The text is rounded but the
     * bar is not: 42.4 reads "42 %" and fills 42.4.
     */
    private showProgress(percent?: number): void {
      this.$(".profileUpload").prop("hidden", percent === undefined);
      this.$(".profileUploadPercent").text(`${Math.round(percent ?? 0)} %`);
      this.$(".profileUpload progress").val(percent ?? 0);
    }

    private toggleUploadImg(event: JQuery.TriggeredEvent): void {
      event.stopPropagation();
      togglePopup(this.$("#profileImgsDropdown"), event.currentTarget);
    }

    private uploadProfileImg(): void {
      closePopup();
      ZELTO.DropView.addSettings("profileImg", {
        ...onePicture,
        url: `${getMainDomain()}/members/${this.userId}`,
        paramName: "user_avatar_src",
        dropZone: "#profileImg",
        parallelUploads: 1,
        thumbWidth: 200,
        thumbHeight: 200,
        onSuccess: (answer) => this.userAvatarFinished(answer),
      });
      takeOrChoosePicture("profileImg");
    }

    /** Rooms use the same name for their banners, so the upload settings are written anew before each choice. */
    private uploadBg(): void {
      closePopup();
      ZELTO.DropView.addSettings("uploadBg", {
        ...onePicture,
        url: `${getMainDomain()}/atoms?visible=1&loop_id=${this.profile.get("post_id")}`,
        paramName: "atom",
        dropZone: ".profile #infoPageTop",
        beforeUpload: () => {},
        onSuccess: (answer) => this.bgUploaded(answer),
      });
      choosePicture("uploadBg");
    }

    /**
     * The profile is set first, because `redrawAvatars` draws from it. The picture on this page is
     * sought within the page, those of the post list in the whole document.
     */
    userAvatarFinished(answer: unknown): void {
      const user_avatar_src = pathIn(answer);
      if (!user_avatar_src) {
        errorMsg(t("err_image_file"));
        return;
      }
      errorMsg("Uploading your avatar...");
      this.profile.set({ user_avatar_src });
      this.redrawAvatars(this.$(".profileAuthorImg"), "profileAuthorImg", 130);
      this.redrawAvatars(jQuery(`[data-user-id="${this.userId}"] .postListImg`), "postListImg", 50);
      // What follows concerns the viewer's own settings and header, which must not change when the
      // picture is somebody else's.
      if (!this.viewer.isSelf) return;
      ZELTO.store.dispatch(updateUserSettings({ user_settings: { user_avatar_src } }));
      ZELTO.headerView.updateUserInfo();
    }

    /** Replaces the whole elements, because members without a picture had initials there. */
    private redrawAvatars(pictures: JQuery, className: string, size: number): void {
      // The function runs for each element, so each gets markup of its own. The class name is
      // handed on because the next upload looks the pictures up by it.
      pictures.replaceWith(() => String(userAvatar(this.profile.toJSON(), size, size, `${className} newPicture`)));
    }

    /**
     * The upload has only stored an image so far. It becomes the banner through the request below,
     * and the page changes in that request's callback.
     */
    bgUploaded(answer: unknown): void {
      const member_bg = pathIn(answer);
      if (!member_bg) {
        errorMsg(t("err_image_file"));
        return;
      }
      // The service gets `member_data` as JSON text, whereas the profile holds it as an object.
      const fields = { member_data: JSON.stringify({ member_bg }) };
      this.change(undefined, { path: `/profiles/${this.userId}`, method: "PUT", fields }, () => {
        errorMsg(t("upload_bg"));
        this.profile.set({ member_data: { member_bg } });
        // jQuery removes an attribute that is set to null, so this also reveals the image.
        this.$("#infoPageBg").attr({ src: bannerAddress(member_bg), hidden: null });
        this.$("#infoPageTop").addClass("hasImg");
      });
    }
  };
