/*
 * Lets the member open a comment field below a task, keeps what is typed there, and sends it. Each
 * control carries the task's id in its data, and the ids of the box and its text area are built
 * from it. A draft is stored with each input and leaves the map only after the service has
 * accepted the comment, so a redrawn row can show it again. After a success, the counter, the
 * field and the focus are brought up to date without drawing the list anew.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import type { TaskListBase } from "./TaskListBase";

/** Texts of comments that were not sent yet, by the task's id. They last when the list is drawn anew. */
export const commentDrafts = new Map<string, string>();

/** A field below each row, to comment on the task. */
export const withComments = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .commentsCounter.taskCounterCenter": this.toggleCommentBox,
        "tap .commentSave": this.publishTaskComment,
        "input .taskReply textarea": this.keepDraft,
      };
    }

    private keepDraft({ currentTarget }: JQuery.TriggeredEvent): void {
      commentDrafts.set(currentTarget.dataset.id, currentTarget.value);
    }

    private toggleCommentBox({ currentTarget }: JQuery.TriggeredEvent): void {
      const { id } = currentTarget.dataset;
      // Only an existing box that is not hidden counts as open. Without a box, prop gives
      // undefined, which must not pass for false.
      const isOpen = this.$(`#commentBox${id}`).prop("hidden") === false;
      this.showCommentBox(id, !isOpen);
      if (!isOpen) this.$(`#replyTaskTextAreaNew${id}`).trigger("focus");
    }

    private showCommentBox(id: string, isOpen: boolean): void {
      this.$(`#commentBox${id}`).prop("hidden", !isOpen);
      this.$(`.commentsCounter[data-id="${id}"]`).attr("aria-expanded", String(isOpen));
    }

    private publishTaskComment({ currentTarget }: JQuery.TriggeredEvent): void {
      const { id } = currentTarget.dataset;
      const text = String(this.$(`#replyTaskTextAreaNew${id}`).val() ?? "");
      // Only the check ignores white space. The text itself is sent as it was typed.
      if (!text.trim()) {
        errorMsg(t("error_blank_comment"));
        return;
      }
      // These events let the post list fetch the changed post a moment later.
      for (const step of ["publish", "change"] as const) ZELTO.hooks.trigger(step, "comment");
      this.saveComment(id, text, currentTarget);
    }

    private async saveComment(id: string, body: string, button: HTMLButtonElement): Promise<void> {
      button.textContent = t("saving");
      const fields = Object.entries({ post_id: id, body, status: "visible" });
      const isSaved = await this.send("saving", `/posts/${id}/comments.json`, fields, "POST");
      button.textContent = t("save_post");
      if (!isSaved) return;
      // The draft goes before the task is looked up, because the list may have been loaded anew
      // without this task while the comment was being sent.
      commentDrafts.delete(id);
      // The id from the markup is a text and post_id is a number, so they are compared as texts.
      const task = this.tasks.find(({ post_id }) => String(post_id) === id);
      if (!task) return;
      task.comment_count += 1;
      const counter = this.$(`.commentsCounter[data-id="${id}"]`);
      counter.find(".taskCommentCount").text(task.comment_count);
      this.$(`#replyTaskTextAreaNew${id}`).val("");
      // This must be read before the box is hidden, because a hidden element cannot keep the
      // focus. The counter gets it only if it was in the box, so a member who has moved on is not
      // pulled back.
      const hadFocus = this.$(`#commentBox${id}`).find(document.activeElement as Element).length > 0;
      this.showCommentBox(id, false);
      if (hadFocus) counter.trigger("focus");
    }
  };
