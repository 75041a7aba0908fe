import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import type { Handlers } from "app/_classes/View";
import type { AtomList } from "app/controllers/AtomList";
import type { PostViewBase } from "../PostViewBase";
import type { CommentDraft } from "./CommentDraft";

/** Attaches files to the comment in the reply box. */
export const withCommentAtoms = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    private readonly lists = screenBody(() => import("./commentAtoms"));
    private atomList?: AtomList | undefined;

    override handlers(): Handlers {
      const browse = (kind: string) => () => {
        if (this.atomList) ZELTO.DropView.openFileBrowser(this.atomList.fileSettingsName, kind);
      };
      const ask = (kind: string, nativeFunction: "capturePhoto" | "captureVideo" | "getFileFromLibrary") => () =>
        void this.atomList?.askPhone(kind, { nativeFunction });
      return {
        ...super.handlers(),
        "tap #commentAttachShow": this.toggleAttachOptions,
        "tap #commentAttachPhoto": browse("images"),
        "tap #commentAttachVideo": browse("videos"),
        "tap #commentAttachFile": browse("files"),
        "tap #attachMobilePhotoComment": ask("images", "capturePhoto"),
        "tap #attachMobileVideoComment": ask("videos", "captureVideo"),
        "tap #attachMobileFileComment": ask("images", "getFileFromLibrary"),
      };
    }

    private toggleAttachOptions({ currentTarget }: JQuery.TriggeredEvent): void {
      const options = this.$("#commentAttachOptions");
      currentTarget.ariaExpanded = String(options.is(":hidden"));
      options.fadeToggle(150);
    }

    /** Waits for the complete post, which may have a stored draft with other attachments. */
    showAtoms(draft: CommentDraft): void {
      const [place] = this.$("#commentAtoms");
      if (!place || !this.fetched) return;
      this.lists.into(place, ({ showAtoms }) => {
        this.leaveAtoms();
        this.atomList = showAtoms(draft, this.viewType);
      });
    }

    /** The former comment's files are still uploaded, and another host may show them by now. */
    private leaveAtoms(): void {
      const { atomList } = this;
      if (atomList?.$el.get(0) === this.$("#commentAtoms").get(0)) atomList?.leavePlace();
      this.atomList = undefined;
    }

    protected override leavePost(): void {
      super.leavePost();
      this.lists.giveUp();
      this.leaveAtoms();
      // Files that are pasted from now on belong to no comment.
      this.el.classList.remove("dropZone");
    }
  };
