import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { openAddress } from "app/_helpers/addresses";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { confirmMsg, errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { getMainDomain } from "app/_helpers/y/session";
import type { PostViewBase } from "../PostViewBase";

const t = (key: string) => ZELTO.___.t(key);
const go = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** Editing the post, and the actions behind its "more" button. */
export const withMenu = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #postEditButton": this.editPost,
        "tap #postActionOpen": this.toggleActionsDrop,
        // Before the actions themselves: each may ask, or lead elsewhere.
        "tap #postActionDropdown button": () => closePopup(),
        "tap .postActionClone": this.clonePost,
        "tap #postActionArchive": this.archivePost,
        "tap .postActionDelete": this.deletePostConfirm,
        "tap .postActionShare": () => openAddress(this.model.get("share_url")),
        "tap #postActionEnableComments": this.enableComments,
        "tap #postActionProhibitComments": this.disableComments,
        "tap #postActionFeature": () => ZELTO.posts.featurePost(this.postId, "POST"),
        "tap #postActionUnFeature": () => ZELTO.posts.featurePost(this.postId, "DELETE"),
        "tap #postActionWhoViewedCSV": this.whoViewedDownload,
      };
    }

    private get postId(): number {
      return Number(this.model.id);
    }

    editPost(): void {
      ZELTO.postEditView.loadEditorExisting(this.postId, this.model);
    }

    private toggleActionsDrop({ currentTarget }: JQuery.TriggeredEvent): void {
      togglePopup(this.$("#postActionDropdown"), currentTarget);
    }

    /** Does what was asked for. A refusal is told, and the post stays as it is. */
    private async change(method: string, path: string, body?: object): Promise<void> {
      await requestOrThrow(path, { method, ...(body && { body: JSON.stringify(body) }) });
    }

    private leave(address: string, message: string): void {
      errorMsg(message);
      go(address);
    }

    private archivePost(): void {
      const isArchived = this.model.get("status") === "archived";
      const [title, verb, done, status] = isArchived
        ? (["post_unarchive", "un-archive", "post_unarchived", "visible"] as const)
        : (["post_archive", "archive", "post_archived", "archived"] as const);
      const archive = () =>
        this.change("PUT", `/posts/${this.postId}.json`, { status }).then(
          () => this.leave(`/loops/${this.model.get("loop_id")}/posts`, t(done)),
          (failure) => errorMsg(failureText(failure)),
        );
      confirmMsg(t(title), `Are you sure you want to ${verb} this post?`, "Yes", archive, "No");
    }

    private deletePostConfirm(): void {
      const list =
        this.model.get("status") === "draft" ? "/posts?status=draft" : `/loops/${this.model.get("loop_id")}/posts`;
      const remove = () =>
        this.change("DELETE", `/posts/${this.postId}`).then(
          () => this.leave(list, "Deleting Post..."),
          (failure) => errorMsg(failureText(failure)),
        );
      confirmMsg("Delete Post", "Are you sure you want to permanently delete this post?", "Yes", remove, "No");
    }

    private enableComments(): void {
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
      clonePostMsgModal.loadModal();
      try {
        const { new_post_id } = await requestOrThrow<{ new_post_id: number }>(`/clone/${this.postId}`, {
          method: "POST",
        });
        const copy = posts.get(new_post_id) ?? posts.add({ post_id: new_post_id });
        await new Promise((resolve, reject) => copy.fetch({ success: resolve, error: reject }));
        postEditView.loadEditorExisting(new_post_id, copy, t("clone_post"));
      } catch (failure) {
        errorMsg(failureText(failure));
      }
      clonePostMsgModal.close();
    }

    private whoViewedDownload(): void {
      errorMsg("Please wait, your CSV is downloading...");
      const { loop_id = 0, unix_created_timestamp } = this.model.attributes;
      const query = new URLSearchParams({ loop_id: String(loop_id), since: String(unix_created_timestamp) });
      openAddress(`${getMainDomain()}/all/0/who_viewed/${this.postId}.csv?${query}`);
    }
  };
