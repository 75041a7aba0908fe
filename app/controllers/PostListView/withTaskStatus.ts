import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { markHandled, refusalIn } from "app/_helpers/DomLibrarySetup/requests";
import { html } from "app/_helpers/html";
import { reasonFor } from "app/_helpers/ServiceError";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { toTitleCase } from "app/_helpers/y/format";
import type { Post } from "app/_models/Post";
import { answerOf, fieldValue, isGroupTask } from "app/controllers/postListItemView/RowDetails";
import jQuery from "jquery";
import type { PostListViewBase } from "./PostListViewBase";

/** Group tasks take each member's own answer, the others have one status. */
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

function storeStatus({ attributes: post }: Post, status: string): void {
  const form = post.content?.form;
  if (!form) return;
  if (!isGroupTask(post)) {
    form.done = { name: "done", value: status };
    return;
  }
  // What the author settled about the answers stays.
  const settled = typeof fieldValue(post, "viewer_input") === "object" ? answerOf(post) : {};
  form.viewer_input = { name: "viewer_input", value: { ...settled, viewer_input: status } };
}

/** The room's own list of tasks may show the same task beside the posts. */
function updateRoomTasks({ id, attributes: post }: Post, status: string): void {
  const task = jQuery(`#loopInfoTask${id}`);
  const title = jQuery(`#loopInfoTaskTitle${id}`);
  if (!task.length || !title.length) return;
  const { validDoneValues = [], mineOnly } = ZELTO.loopView.taskOptionsHolder ?? {};
  const options = validDoneValues.map((value) => {
    const selected = value === status && html` selected`;
    return html`<option value="${value}"${selected}>${toTitleCase(value)}</option>`;
  });
  const classes = "fieldEditDropdown selectTasks tasksSelectSlim taskSlimBox";
  const select = html`<select id="changeTaskStatus${id}" class="${classes}">${options}</select>`;
  jQuery(`#changeStatusSpan${id}`).html(String(select));
  const isCompleted = status === "completed";
  const due = Number(fieldValue(post, "due_date") ?? 0);
  title.toggleClass("strikethroughLine", isCompleted);
  task.toggleClass("loopInfoOverdueRed", !isCompleted && due > 0 && due * 1000 < Date.now());
  ZELTO.loopView.getTasksProgress(mineOnly, true);
}

/** A task's status is changed in its row. */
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
      modalMsg(ZELTO.___.t("task_change_status"));
      jQuery
        .ajax({ ...requestFor(post, value), method: "PUT", dataType: "json" })
        .done(() => {
          storeStatus(post, value);
          if (!isGroupTask(post.attributes)) updateRoomTasks(post, value);
        })
        .fail((request) => {
          markHandled(request);
          errorMsg(html`Errors: ${refusalIn(request.responseText) || reasonFor(request.status)}`);
        })
        // Also after a failure: the row goes back to the status that the task has.
        .always(() => {
          this.redrawRow(post);
          modalMsg();
        });
    }
  };
