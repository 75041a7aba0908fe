import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { html } from "app/_helpers/html";
import { requestFailureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import { isGroupTask, storeStatus } from "app/controllers/postListItemView/RowDetails";
import jQuery from "jquery";
import type { PostListViewBase } from "./PostListViewBase";

/** In group tasks the status is each member's own answer. Other tasks have one status for all. */
function requestFor(post: Post, status: string): JQuery.AjaxSettings {
  const { post_id, loop_id, form_id = 0 } = post.attributes;
  if (!isGroupTask(post.attributes)) {
    return { url: `/tasks/${post_id}.json`, data: { done: status, changeStatusOnly: "true" } };
  }
  const field = ZELTO.forms
    .get(form_id)
    ?.get("fields")
    ?.find(({ name }) => name === "viewer_input");
  const url = `/posts/${post_id}/viewer_input/${field?.field_id}.json`;
  return { url, data: { value: status, loop_id, form_id } };
}

/** Lets members change the status of a task in its row. */
export const withTaskStatus = <Base extends Mixable<PostListViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .selectTasks": this.doNotOpenPost,
        "change .selectTasks": this.changeSelectTasks,
      };
    }

    doNotOpenPost(event: JQuery.TriggeredEvent): void {
      event.preventDefault();
      event.stopPropagation();
    }

    changeSelectTasks({ target }: JQuery.TriggeredEvent): void {
      const { id, value } = target as HTMLSelectElement;
      const post = ZELTO.posts.get(id.replace("changeTaskStatus", ""));
      if (!post) return;
      modalMsg(t("task_change_status"));
      jQuery
        .ajax({ ...requestFor(post, value), method: "PUT", dataType: "json" })
        .done(() => {
          storeStatus(post.attributes, value);
          // The room's own list of tasks may show the same task beside the posts.
          ZELTO.loopView.showTaskStatus(post.id, value);
          if (ZELTO.postView?.shows(post)) ZELTO.postView.refresh();
        })
        .fail((request) => {
          markHandled(request);
          errorMsg(html`Errors: ${requestFailureText(request)}`);
        })
        // Also after a failure: the row goes back to the status that the task has.
        .always(() => {
          this.redrawRow(post);
          modalMsg();
        });
    }
  };
