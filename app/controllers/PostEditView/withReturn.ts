import type { Mixable } from "app/_classes/mixins";
import { lackOfRight } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { Post } from "app/_models/Post";
import type { Id, PostEditViewBase } from "./PostEditViewBase";
import { type PostDesk, postDesks } from "./postDesks";
import { wordsOf } from "./words";

/** Whether the member is writing outside the tray, which would take the keyboard away in the middle of a word. */
function isWriting(): boolean {
  const field = document.activeElement;
  const text =
    field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement ? field.value : field?.textContent;
  return Boolean(field?.matches("input, textarea, [contenteditable=true]") && text?.trim());
}

/**
 * Resolves when it is known what earlier pages have left. Before that no stored post is opened, because its last words
 * may be among it. Undefined from then on.
 */
let back: Promise<void> | undefined;

/** Goes on with posts that pages have left which were closed, loaded anew, or whose session has ended. */
export const withReturn = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override begin(): void {
      super.begin();
      back = this.bringBack().finally(() => {
        back = undefined;
      });
    }

    override loadEditorExisting(postId: Id, post?: unknown, bannerTitle?: string): void {
      const open = () => super.loadEditorExisting(postId, post, bannerTitle);
      if (back) void back.then(open, open);
      else open();
    }

    /**
     * A new post that the service refuses after the tray was closed opens again, because no list has it: its folder may
     * have been deleted while it was written.
     */
    override keepUnsent(): void {
      const { desk } = this;
      // The folders that are offered may have changed since the service refused the post.
      if (desk?.sheet.isRefused && wordsOf(desk.sheet.words.body)) desk.change();
      super.keepUnsent();
      if (!desk) return;
      const { failed } = desk.listener;
      desk.listener.failed = (failure, isFirst) => {
        const { isRefused } = desk.sheet;
        failed?.(failure, isFirst || isRefused);
        if (!isRefused || desk.id !== undefined) return;
        if (wordsOf(desk.sheet.words.body)) this.showAgain(desk);
        else void desk.discard();
      };
    }

    private async bringBack(): Promise<void> {
      for (const desk of await postDesks.takeOver()) {
        const { isRefused, isOpen, wasPublishing } = desk.sheet;
        const isNew = desk.id === undefined;
        if (isRefused || (isOpen && isNew && !wasPublishing)) this.showAgain(desk);
        else this.showWhenKnown(desk);
        desk.run();
      }
    }

    /** The record may have been published or deleted meanwhile. */
    private showWhenKnown(desk: PostDesk): void {
      let isKnown = false;
      const show = () => {
        if (isKnown) return;
        isKnown = true;
        this.showAgain(desk);
        // The page may have read the post before its last words were saved.
        const post = ZELTO.posts.get(desk.id ?? 0);
        if (post && this.desk !== desk) this.readAgain(post);
        // The list may have been drawn before the service had published the post.
        if (desk.sheet.isFoundPublished) void ZELTO.postList.lookForNews();
      };
      const failed = (failure: unknown) => {
        if (!desk.sheet.isRefused) return;
        errorMsg(lackOfRight(failure) ?? t("error_saving"));
        show();
      };
      desk.listener = { rested: show, failed };
    }

    /** A minimised tray has a post, too. A new post in which nothing was changed yet gives way. */
    private isBusy(): boolean {
      const isBegun = this.desk && (this.desk.id !== undefined || this.dirty);
      return Boolean(isBegun) || (this.trayOpened && !this.desk) || isWriting();
    }

    /**
     * Opens the post that was in the tray, or one that the service refuses: nothing else would show it. If the member is
     * writing something else by now, it waits among the drafts, or for the next page.
     */
    private showAgain(desk: PostDesk): void {
      const { id, sheet } = desk;
      if ((!sheet.isOpen && !sheet.isRefused) || this.desk === desk) return;
      if (this.isBusy()) {
        desk.close();
        return;
      }
      if (id === undefined) {
        this.keepUnsent();
        this.openWords(desk);
        return;
      }
      const post = ZELTO.posts.add(new Post({ post_id: id }));
      const open = () => {
        // The member may have opened the post meanwhile.
        if (this.desk === desk) return;
        if (this.isBusy()) {
          desk.close();
          return;
        }
        this.showTyped(post, desk);
        this.loadEditorExisting(id);
      };
      post.fetch({ success: open });
    }
  };
