/*
 * Runs the edit button and the actions of a post's menu, such as archiving, deleting, copying and
 * opening or closing the comments. Archiving, deleting and the change to comments ask first and
 * act only on confirmation. The first two then share one method, which sends the request, tells
 * the result and leaves for a list. Moves to another view after a request depend on a signal from
 * whileHere, taken before that request, so a late answer doesn't pull members away from where they
 * have gone since.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { openAddress } from "app/_helpers/addresses";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { readFirst } from "app/_helpers/readFirst";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { confirmMsg, errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { getMainDomain } from "app/_helpers/y/session";
import { readAgain } from "../readAgain";
import type { PostActionsBase } from "./PostActionsBase";

/** Editing the post, and the actions behind its "more" button. */
export const withMenu = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #postEditButton": () => this.host.editPost(),
        "tap #postActionOpen": this.toggleActionsDrop,
        // The list closes before its actions run, because each may open a dialog or lead elsewhere.
        "tap #postActionDropdown button": () => closePopup(),
        "tap .postActionClone": this.clonePost,
        "tap #postActionHistory": () => ZELTO.postHistory.getHistory(this.postId),
        "tap #postActionArchive": this.archivePost,
        "tap .postActionDelete": this.deletePostConfirm,
        "tap .postActionShare": () => openAddress(this.post.get("share_url")),
        "tap #postActionEnableComments": this.enableComments,
        "tap #postActionProhibitComments": this.disableComments,
        "tap #postActionFeature": () => ZELTO.posts.featurePost(this.postId, "POST"),
        "tap #postActionUnFeature": () => ZELTO.posts.featurePost(this.postId, "DELETE"),
        "tap #postActionWhoViewedCSV": this.whoViewedDownload,
      };
    }

    /**
     * The id as a number, read from whichever post is open at that moment.
     */
    private get postId(): number {
      return Number(this.post.id);
    }

    async editPost(): Promise<void> {
      const { postId, post } = this;
      const { postEditView } = ZELTO;
      // Remembered before the wait, to be compared with the editor's model afterwards.
      const { model } = postEditView;
      const here = whileHere();
      // Others may have changed the post, or the member has gone on with a draft in another window.
      await readFirst(readAgain(post), this.$("#postEditButton")[0]);
      // The member may have begun another post meanwhile.
      if (!here.aborted && postEditView.model === model) postEditView.loadEditorExisting(postId, post);
    }

    private toggleActionsDrop({ currentTarget }: JQuery.TriggeredEvent): void {
      togglePopup(this.$("#postActionDropdown"), currentTarget);
    }

    /**
     * Archives, restores or deletes the post, then opens the list, unless the member has gone elsewhere by then. A
     * refusal is told, and the post stays as it is.
     */
    private async end(list: string, message: string, path: string, options: RequestInit): Promise<void> {
      // Taken before the request: a signal taken after it would know nothing of a move made
      // meanwhile.
      const here = whileHere();
      try {
        await requestOrThrow(path, options);
        // errorMsg carries good news as well. It shows even if the member has moved on, unlike the
        // navigation below.
        errorMsg(message);
        if (!here.aborted) ZELTO.appRouter.navigate(list, { trigger: true });
      } catch (failure) {
        tellFailure(failure);
      }
    }

    private get roomList(): string {
      return `/loops/${this.post.get("loop_id")}/posts`;
    }

    private archivePost(): void {
      // Both are read at the tap, so the confirmation acts on the post it was asked about, even if
      // another is shown by then.
      const { postId, roomList } = this;
      const isArchived = this.post.get("status") === "archived";
      // An archived post gets the "post_unarchive" title and is sent the status "visible"; a post
      // with any other status is sent "archived".
      const [title, verb, done, status] = isArchived
        ? (["post_unarchive", "un-archive", "post_unarchived", "visible"] as const)
        : (["post_archive", "archive", "post_archived", "archived"] as const);
      const archive = () =>
        this.end(roomList, t(done), `/posts/${postId}.json`, { method: "PUT", body: JSON.stringify({ status }) });
      confirmMsg(t(title), `Are you sure you want to ${verb} this post?`, "Yes", archive, "No");
    }

    private deletePostConfirm(): void {
      const { postId, roomList } = this;
      // A deleted draft leads back to the drafts; another post, with loop_id 7 for example, leads
      // to /loops/7/posts.
      const list = this.post.get("status") === "draft" ? "/posts?status=draft" : roomList;
      const remove = () => this.end(list, "Deleting Post...", `/posts/${postId}`, { method: "DELETE" });
      confirmMsg("Delete Post", "Are you sure you want to permanently delete this post?", "Yes", remove, "No");
    }

    private enableComments(): void {
      // PUT allows comments and DELETE prohibits them; otherwise the two questions differ only in
      // title and verb.
      this.askAboutComments("Allow Comments", "allow", "PUT");
    }

    private disableComments(): void {
      this.askAboutComments("Prohibit Comments", "prohibit", "DELETE");
    }

    private askAboutComments(title: string, verb: string, method: "PUT" | "DELETE"): void {
      const save = () => {
        modalMsg("Saving...");
        ZELTO.posts.changeCommentSecurity(this.postId, method);
      };
      const text = `Are you sure you would like to ${verb} further comments on this post?`;
      confirmMsg(title, text, "Confirm", save, "No");
    }

    private async clonePost(): Promise<void> {
      const { clonePostMsgModal, posts, postEditView } = ZELTO;
      const here = whileHere();
      clonePostMsgModal.loadModal();
      try {
        const { new_post_id } = await requestOrThrow<{ new_post_id: number }>(`/clone/${this.postId}`, {
          method: "POST",
        });
        // The copy may not be in the collection yet. It is then added with its id alone, and the
        // fetch below has to fill in the rest before the editor opens.
        const copy = posts.get(new_post_id) ?? posts.add({ post_id: new_post_id });
        // fetch reports through callbacks; wrapped in a promise, its failure reaches the same
        // catch as a refused request for the copy.
        await new Promise((resolve, reject) => copy.fetch({ success: resolve, error: reject }));
        // Members who have gone elsewhere find the copy among their drafts.
        if (!here.aborted) postEditView.loadEditorExisting(new_post_id, copy, t("clone_post"));
      } catch (failure) {
        tellFailure(failure);
      }
      // Reached after a failure too, so the dialog doesn't stay open.
      clonePostMsgModal.close();
    }

    private whoViewedDownload(): void {
      errorMsg("Please wait, your CSV is downloading...");
      const { loop_id = 0, unix_created_timestamp } = this.post.attributes;
      const query = new URLSearchParams({ loop_id: String(loop_id), since: String(unix_created_timestamp) });
      openAddress(`${getMainDomain()}/all/0/who_viewed/${this.postId}.csv?${query}`);
    }
  };
