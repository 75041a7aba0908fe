import { fetchMenuUpdates } from "app/_actions/menuActions";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { choosePicture, onePicture, takeOrChoosePicture } from "app/_helpers/choosePicture";
import { closePopup, toggleDropdown } from "app/_helpers/popup";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { imageSize } from "app/_helpers/y/people";
import { getMainDomain } from "app/_helpers/y/session";
import type { LoopViewBase } from "./LoopViewBase";

/** Milliseconds that the service needs to make all sizes of a new picture. */
const resizingTime = 800;

/** Replaces a picture, and hides it until the service has the new one in all sizes. */
function changePicture(pictures: JQuery, address: string): void {
  pictures.css("opacity", 0).attr({ src: address, hidden: null });
  setTimeout(() => pictures.css("opacity", ""), resizingTime);
}

/** The room's icon and banner, which administrators can change. */
export const withPictures = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #uploadBgImg": this.toggleUploadImg,
        "tap #imgRoom": this.uploadRoomImg,
        "tap #imgBanner": this.uploadBg,
      };
    }

    private toggleUploadImg(): void {
      toggleDropdown(this.$("#profileImgsDropdown"), this.$("#uploadBgImg"), 0);
    }

    /**
     * The settings of an upload. They are set before each choice, because member pages use the same name for their
     * banner.
     */
    private settingsFor(paramName: string, dropZone: string) {
      return {
        url: `${getMainDomain()}/loops/${this.model.id}`,
        ...onePicture,
        paramName,
        dropZone,
      };
    }

    uploadRoomImg(): void {
      closePopup();
      ZELTO.DropView.addSettings("loopImg", {
        ...this.settingsFor("loop_icon", "#loopImg"),
        parallelUploads: 1,
        thumbWidth: 200,
        thumbHeight: 200,
        onSuccess: () => this.loopAvatarFinished(),
      });
      takeOrChoosePicture("loopImg");
    }

    uploadBg(): void {
      closePopup();
      ZELTO.DropView.addSettings("uploadBg", {
        ...this.settingsFor("loop_bg_file", "#infoPageHeader"),
        beforeUpload: () => errorMsg("Uploading your background..."),
        onSuccess: () => this.bgUploaded(),
      });
      choosePicture("uploadBg");
    }

    loopAvatarFinished(): void {
      errorMsg("Uploading your avatar...");
      ZELTO.store.dispatch(fetchMenuUpdates());
      this.fetchPictures(() => {
        changePicture(this.$("#loopHomeImg, .subTreeLoopIcon"), imageSize(this.model.get("loop_icon"), 200, 200, 1));
        ZELTO.subHeader.render();
      });
    }

    bgUploaded(): void {
      this.fetchPictures(() => {
        const banner = this.model.get("loop_data")?.loop_bg;
        if (!banner) {
          errorMsg(t("err_image_file"));
          return;
        }
        changePicture(this.$("#infoPageBg"), imageSize(banner, 1200, 0, 0));
      });
    }

    /** Fetches the room's new pictures. They are only shown if the room is still open when they arrive. */
    private fetchPictures(show: () => void): void {
      const room = this.model;
      room.fetch({
        success: () => {
          if (room === this.model) show();
        },
      });
    }
  };
