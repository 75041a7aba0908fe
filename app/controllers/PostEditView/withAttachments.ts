import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import type { PostEditViewBase } from "./PostEditViewBase";

/** What the phone's own pickers are asked for: the kind of attachment, and the function of the shell. */
const phonePickers = {
  photo: ["images", "capturePhoto"],
  video: ["videos", "captureVideo"],
  library: ["images", "getFileFromLibrary"],
} as const;

/** Milliseconds. */
const untilNextTry = 10_000;

interface UploadedFile {
  isNative?: boolean;
  type?: string;
}

/** Files that belong to the whole post, not to a field. They are uploaded at once, so the post must exist first. */
export const withAttachments = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      const browse = (kind: string) => () => ZELTO.DropView.openFileBrowser("postAtoms", kind);
      const ask = (kind: keyof typeof phonePickers) => () => void this.mobileAttachment(kind);
      return {
        ...super.handlers(),
        "tap #attachPhotoButton": browse("images"),
        "tap #attachVideoButton": browse("videos"),
        "tap #attachFileButton": browse("files"),
        "tap #dragNDropReminder": browse("files"),
        "tap #attachMobilePhotoButton": ask("photo"),
        "tap #attachMobileVideoButton": ask("video"),
        "tap #attachMobileFileButton": ask("library"),
        "dragover #postEditTrayBox": this.dragFiles,
        "dragleave #postEditTrayBox": this.dragFiles,
        "drop #postEditTrayBox": this.dragFiles,
      };
    }

    override begin(): void {
      super.begin();
      const { DropView } = ZELTO;
      DropView.addSettings("postAtoms", this.coverMaker);
      this.listenTo(DropView, "postAtoms:added", this.addAtom);
      this.listenTo(DropView, "postAtoms:finished", this.endUploads);
      this.listenTo(DropView, "postAtoms:incomplete", () => {
        this.endUploads();
        errorMsg("There was an error adding an attachment");
      });
      this.listenTo(DropView, "postAtoms:canceled", () => {
        this.uploadingAtoms -= 1;
      });
    }

    /** For upload settings: the first picture or video of a post without a cover becomes its cover. */
    get coverMaker() {
      return {
        beforeUpload: ({ params }: { params?: object }, { isNative, type = "" }: UploadedFile) => {
          if (this.hasCover || !(isNative || /^(image|video)\//.test(type))) return {};
          this.hasCover = 1;
          return { params: { ...params, make_cover: 1 } };
        },
      };
    }

    private addAtom(): void {
      this.$("#postAtomsBox").show();
      this.uploadingAtoms += 1;
      void this.uploadAtomQueue();
    }

    private endUploads(): void {
      this.uploadingAtoms = 0;
    }

    /** Files that were chosen wait until the post has been saved. */
    async uploadAtomQueue(): Promise<void> {
      try {
        await this.saver?.needId();
        ZELTO.DropView.processQueue("postAtoms");
      } catch {
        // The queue is emptied when the post leaves the tray.
        setTimeout(() => this.hasUploads(), untilNextTry);
      }
    }

    override resetEditor(): void {
      super.resetEditor();
      ZELTO.DropView.clearQueue("postAtoms");
    }

    override hasUploads(): boolean {
      if (ZELTO.DropView.queueFileCount("postAtoms") === 0) return false;
      void this.uploadAtomQueue();
      return true;
    }

    private async mobileAttachment(kind: keyof typeof phonePickers): Promise<void> {
      const [variant, nativeFunction] = phonePickers[kind];
      if (!this.curPostId) modalMsg(ZELTO.___.t("please_wait"));
      try {
        await this.saver?.needId();
      } catch {
        // It has been said that the post could not be saved.
        return;
      } finally {
        modalMsg();
      }
      const { DropView } = ZELTO;
      DropView.nativeRequestFile(DropView.getReferenceNumber("postAtoms", variant, { nativeFunction }));
    }

    /** What is dropped beside the list of files must not open in place of the app. */
    private dragFiles(event: JQuery.TriggeredEvent): void {
      event.preventDefault();
      this.$("#dragNDropReminder").toggleClass("dragging", event.type === "dragover");
    }
  };
