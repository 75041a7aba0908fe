import { eventMoments } from "app/_helpers/eventText";
import { answerOf, fieldValue, type Row } from "app/controllers/postListItemView/RowDetails";
import type { Flag } from "app/types/flags";
import type { EventTimes, ViewerAnswer } from "app/types/posts";

/** Members who attend can withdraw until the same time on the day before the event, even if the clocks change. */
export function isTooLateToWithdraw(post: Row, choice: string, now = new Date()): boolean {
  const times: Partial<EventTimes> = fieldValue(post, "event_datetime") ?? {};
  const { start } = eventMoments(times);
  if (!times.lockout || !start) return false;
  if (choice !== "Not Attending" || answerOf(post).viewer_input !== "Attending") return false;
  const tomorrow = new Date(now);
  tomorrow.setDate(now.getDate() + 1);
  return tomorrow.getTime() > start.valueOf();
}

/** The answer replaces the record with the author's settings. `require_approval` is kept beside it. */
export function storeTick(post: Row, name: string, answer: ViewerAnswer, require_approval: Flag): void {
  const form = post.content?.form;
  if (form) form[name] = { name, value: answer, ...(require_approval && { require_approval }) };
}

/** The author's settings stay. The counts of those who attend, or have finished a shared task, change at once. */
export function storeChoice(post: Row, choice: string): void {
  const form = post.content?.form;
  if (!form) return;
  const former = typeof fieldValue(post, "viewer_input") === "object" ? answerOf(post) : {};
  const change = (answer: string) => Number(choice === answer) - Number(former.viewer_input === answer);
  const value = { ...former, viewer_input: choice };
  if (former.total_attending !== undefined)
    value.total_attending = Number(former.total_attending) + change("Attending");
  if (post.group_task) post.group_task.total_completed += change("Completed");
  form.viewer_input = { ...form.viewer_input, name: "viewer_input", value };
}
