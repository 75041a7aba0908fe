import { answerOf, fieldValue, type Row } from "app/controllers/postListItemView/RowDetails";
import type { Flag } from "app/types/flags";
import type { ViewerAnswer } from "app/types/posts";

/** Who attends cannot withdraw any more from a day before the start on, as the calendar counts days. */
export function isTooLateToWithdraw(post: Row, choice: string, now = new Date()): boolean {
  const { lockout, start_datetime } = fieldValue(post, "event_datetime") ?? {};
  if (!lockout || !start_datetime) return false;
  if (choice !== "Not Attending" || answerOf(post).viewer_input !== "Attending") return false;
  const tomorrow = new Date(now);
  tomorrow.setDate(now.getDate() + 1);
  return tomorrow.getTime() > Number(start_datetime) * 1000;
}

/** The answer replaces what the author settled about answers; that it needs an approval stands beside it. */
export function storeTick(post: Row, name: string, answer: ViewerAnswer, require_approval: Flag): void {
  const form = post.content?.form;
  if (form) form[name] = { name, value: answer, ...(require_approval && { require_approval }) };
}

/** What the author settled stays. Whoever takes a seat or finishes a shared task counts at once. */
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
