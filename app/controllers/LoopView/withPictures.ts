import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { closePopup, toggleDropdown } from "app/_helpers/popup";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { imageSize } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import { getMainDomain } from "app/_helpers/y/session";
import type { LoopViewBase } from "./LoopViewBase";

const t = (key: string) => ZELTO.___.t(key);

/** Until the service has the new picture in all sizes. */
const resizingTime = 800;

/** Puts a new picture into the place of the old one. */
function changePicture(pictures: JQuery, address: string): void {
  pictures.css("opacity", 0).attr({ src: address, hidden: null });
  setTimeout(() => pictures.css("opacity", ""), resizingTime);
}

/** The icon and the banner, which administrators change. */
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

    /** Profiles share the name of the banner's settings: they are written anew before each choice. */
    private settingsFor(paramName: string, dropZone: string) {
      return {
        url: `${getMainDomain()}/loops/${this.model.id}`,
        method: "post",
        browseMimes: "image/*",
        autoProcess: 1,
        maxFiles: 1,
        onFailure: () => errorMsg(t("encountered_error")),
        paramName,
        dropZone,
      } as const;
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
      if (!flags.isNative) {
        ZELTO.DropView.openFileBrowser("loopImg");
        return;
      }
      const takePhoto = () => this.askShell("loopImg", "", { nativeFunction: "capturePhoto" });
      const openGallery = () =>
        this.askShell("loopImg", "", { nativeFunction: "getFileFromLibrary", mediaType: "PICTURE" });
      confirmMsg(t("atom_image"), t("atom_capture"), t("atom_capture"), takePhoto, t("atom_gallery"), openGallery);
    }

    uploadBg(): void {
      closePopup();
      ZELTO.DropView.addSettings("uploadBg", {
        ...this.settingsFor("loop_bg_file", "#infoPageHeader"),
        beforeUpload: () => errorMsg("Uploading your background..."),
        onSuccess: () => this.bgUploaded(),
      });
      if (flags.isNative)
        this.askShell("uploadBg", "images", { nativeFunction: "getFileFromLibrary", mediaType: "PICTURE" });
      else ZELTO.DropView.openFileBrowser("uploadBg");
    }

    /** The phone's camera or its library. */
    private askShell(settings: string, variant: string, request: object): void {
      ZELTO.DropView.nativeRequestFile(ZELTO.DropView.getReferenceNumber(settings, variant, request));
    }

    loopAvatarFinished(): void {
      errorMsg("Uploading your avatar...");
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

    /** By the time that an upload ends another room may be open: that one keeps its pictures. */
    private fetchPictures(show: () => void): void {
      const room = this.model;
      room.fetch({
        success: () => {
          if (room === this.model) show();
        },
      });
    }
  };
