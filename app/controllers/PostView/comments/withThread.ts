/*
 * Handles taps on the published comments of a post and brings a single comment into view. A tap on
 * delete passes through a confirmation to a request, and only if that request succeeds do the
 * change hook, the message and a possible refresh follow. Its handlers are added to those of the
 * class it extends.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { leadTo } from "../leadTo";
import type { PostViewBase } from "../PostViewBase";

type Id = number | string;

/** The published comments: their menus, deleting them, finding one. */
export const withThread = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .commentMore": this.toggleCommentMore,
        "tap .commentMoreDropdown button": () => closePopup(),
        "tap .commentDeleteButton": this.deleteComment,
      };
    }

    toggleCommentMore({ currentTarget }: JQuery.TriggeredEvent): void {
      togglePopup(this.$(`#dropdown${currentTarget.dataset.id}`), currentTarget);
    }

    deleteComment({ currentTarget }: JQuery.TriggeredEvent): void {
      const { id = "", postid = "" } = currentTarget.dataset;
      const ask = [t("confirm_comment_delete"), t("confirm_comment_delete_details"), t("yes")] as const;
      confirmMsg(...ask, () => this.removeComment(postid, id), t("no"));
    }

    private async removeComment(postId: Id, id: Id): Promise<void> {
      const body = new URLSearchParams({ x_skip_notifications: "1" });
      try {
        await requestOrThrow(`/posts/${postId}/comments/${id}.json`, { method: "DELETE", body });
        ZELTO.hooks.trigger("change", "comment");
        errorMsg(t("comment_deleted"));
        // By now the member may read another post, or none.
        if (looselyEqual(this.model.get("post_id"), postId)) this.refresh();
      } catch (failure) {
        tellFailure(failure);
      }
    }

    /** Scrolls to a comment and highlights it. */
    override scrollToComment(id: Id): void {
      const comment = this.$(`#comment${id}`);
      const [element] = comment;
      const [scroller] = this.scroller;
      if (!element || !scroller || !this.box) return;
      // If the post was opened by keyboard, its title has the focus or gets it soon, and is out of view after scrolling.
      const onArrival = () => {
        // Setting autofocus does not move the focus of an element that is already in the document,
        // so whatever the member has focused by now keeps it.
        if (document.activeElement?.id !== "postTitle") {
          element.autofocus = true;
          return;
        }
        // A tabIndex of -1 lets a script focus the element without making it a stop for the Tab
        // key.
        element.tabIndex = -1;
        element.focus({ preventScroll: true });
      };
      // With a window 800 pixels high, a comment at 1000 is scrolled to, while one at 400 only
      // glows and onArrival never runs.
      if (element.getBoundingClientRect().top > innerHeight) leadTo(element, { scroller, page: this.box, onArrival });
      comment.glowOut(10, "#ffffd7");
    }
  };
