/*
 * Adds to the post tray what a member's page needs: name fields, and a picture that is uploaded by
 * itself, apart from the saving of the post. Each drawing of such a page registers the upload
 * settings for its member. A file added under them gets its progress shown, and the answer to the
 * upload replaces the picture. Names are read in two ways: as typed in the fields now, or as last
 * known from waiting words, the record, the settings or the display name.
 */
import type { UploadFile } from "app/_classes/DropView/settings";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { choosePicture, onePicture } from "app/_helpers/choosePicture";
import { imageSize } from "app/_helpers/y/people";
import { getMainDomain } from "app/_helpers/y/session";
import type { Profile } from "app/types/posts";
import type { PostEditViewBase } from "./PostEditViewBase";
import type { ProfileNames } from "./PostSaveBody";
import { splitName } from "./splitName";

/** The name of the upload settings for a member's picture. */
const avatar = "userAvatar";

/**
 * A member's page is a post too. Its title is the member's name, which is stored in their settings. An organisation's
 * own template may also have buttons for their picture.
 */
export const withProfile = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      const choose = () => choosePicture(avatar, "");
      return {
        ...super.handlers(),
        "change #profileUserBox input": () => this.markDirty(),
        "tap #userAvatarButton": choose,
        "tap #profileMobileFileButton": choose,
        "tap #profileMobilePhotoButton": this.takePhoto,
      };
    }

    override begin(): void {
      super.begin();
      // Both listeners outlive a single post, so whether the tray shows a member's page is asked
      // at each event.
      this.listenTo(ZELTO.hooks, "postEdit:render", () => this.isProfile() && this.expectPicture());
      this.listenTo(ZELTO.DropView, `${avatar}:added`, (file: UploadFile) => this.isProfile() && this.showUpload(file));
    }

    /** The guided tour uses the same upload settings, so they are written anew at each drawing. */
    private expectPicture(): void {
      // The spread comes first, so the values below win over the shared ones. The address takes
      // the user_id of the post shown at this moment.
      ZELTO.DropView.addSettings(avatar, {
        ...onePicture,
        url: `${getMainDomain()}/members/${this.model.get("user_id")}`,
        paramName: "user_avatar_src",
        dropZone: "#userAvatarUpload",
        parallelUploads: 1,
        thumbWidth: 200,
        thumbHeight: 200,
        onSuccess: (answer) => this.showPicture((answer as { thumbnail_url?: string }).thumbnail_url),
      });
    }

    private takePhoto(): void {
      const { DropView } = ZELTO;
      DropView.nativeRequestFile(DropView.getReferenceNumber(avatar, "", { nativeFunction: "capturePhoto" }));
    }

    private showUpload({ uploadId }: UploadFile): void {
      const percent = this.$("#profileUserBox .upPercent").text("uploading...");
      this.listenTo(ZELTO.DropView, `${uploadId}:uploadprogress`, (_file: UploadFile, progress: number) => {
        // Rounding can show 100% before the end: 99.6 gives "100%", and only 100 gives the tick.
        percent.text(progress < 100 ? `${Math.round(progress)}%` : "✓");
        this.$("#profileUserBox .upProgressBar").css("width", `${progress}%`);
      });
      this.listenTo(ZELTO.DropView, `${uploadId}:failed`, () => percent.text(""));
    }

    private showPicture(address?: string): void {
      // An answer without a thumbnail leaves the present picture in place.
      if (address) this.$("#existingUserAvatar").attr("src", imageSize(address, 200, 200, true));
    }

    override memberNames(): ProfileNames {
      const waiting = this.waitingDesk();
      // Typed names count only while the desk has unsaved news; after that the record is asked.
      const typed = waiting?.manuscript.hasNews && waiting.sheet.words.names;
      if (typed) return typed;
      // The record of the member's page is the latest one.
      const { first_name: first, last_name: last } = this.model.attributes as Partial<Profile>;
      // An empty string counts as known, so a last name that was cleared is not filled again from
      // the sources below.
      if (first !== undefined && last !== undefined) return { first_name: first, last_name: last };
      const { user_id, first_name = "", last_name = "" } = ZELTO.store.getState().userSettings;
      const { user_id: author, display_user_name } = this.model.attributes;
      // The settings belong to the member who is logged in, so they serve only for their own page.
      return author === user_id ? { first_name, last_name } : splitName(display_user_name);
    }

    override typedNames(): ProfileNames {
      // A field that is not on the page gives an empty name.
      const typed = (which: string) => String(this.$(`#profileEdit${which}Name`).val() ?? "").trim();
      return { first_name: typed("First"), last_name: typed("Last") };
    }
  };
