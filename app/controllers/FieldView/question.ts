/*
 * Works out what a post asks of its reader: a tick for checkbox fields, a choice of answers for
 * the others. `questionOf` first brings the stored value into one record with `answerIn`, and the
 * helpers read that record together with the post and the field's options. The administrators'
 * part is worked out separately, so it can be there when the reader has nothing to answer. The
 * reader's id and rights come from the shared user settings.
 */
import { eventMoments } from "app/_helpers/eventText";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import type { Administration, Choice, Question, Tick } from "app/_templates/post-view/fields/fieldViewViewerInput";
import { concernsMember, fieldValue, type Row } from "app/controllers/postListItemView/RowDetails";
import type { FieldOptions } from "app/types/forms";
import type { EventTimes, ViewerAnswer, ViewerInputValue } from "app/types/posts";

/** The limit of an event that has none. Plug-ins expect this number. */
const withoutLimit = 7_199_254_740_991;

/** An old version of a post, in its history. */
const isVersion = ({ status }: Row) => (status as string) === "history";

/** Some posts have the answer alone, others in a record with the author's settings for answers. */
function answerIn(value: unknown): ViewerInputValue {
  // "no_value" means that there is no answer yet. It must not become an answer itself, or the
  // default would not apply.
  if (value === "no_value") return {};
  return typeof value === "object" && value !== null ? value : { viewer_input: value as ViewerAnswer };
}

/** The text of the button by which a reader ticks a post off. */
export function tickCaption(
  { values = [], label = [] }: FieldOptions,
  { viewer_input: answer, require_approval }: ViewerInputValue,
): string {
  // Comes before the labels, because 0 usually has a label of its own that would win.
  if (require_approval && looselyEqual(answer, 0)) return t("submit_for_approval");
  // A missing answer is looked up as 0. If no value matches, the index is -1 and the caption is
  // undefined, which leads to the fallback below.
  const caption = label[values.findIndex((value) => looselyEqual(value, answer || 0))];
  return caption ?? (answer === "pending" ? t("pending_approval_waiting") : "");
}

const tickOf = (options: FieldOptions, answer: ViewerInputValue): Tick => ({
  caption: tickCaption(options, answer),
  isDone: looselyEqual(answer.viewer_input, 1) || answer.viewer_input === "pending",
  needsApproval: answer.require_approval ? 1 : 0,
});

/** Why an event takes no answers any more. */
function closedText(times: Partial<EventTimes>, now: number): string | undefined {
  const { start, end } = eventMoments(times);
  // Posts without event times are never closed. At the exact moment of the start, answers are
  // still taken.
  if (!start || start.valueOf() >= now) return undefined;
  // An event without a known end counts as over once it has begun.
  return end && end.valueOf() > now ? "This event has already started." : t("event_closed_warning");
}

/** The answers that a post offers. Tasks can have a separate list of statuses. */
const answersTo = ({ form_type_name }: Row, { values = [], list_label }: FieldOptions): string[] =>
  form_type_name === "task" ? (list_label ?? values) : values;

function choiceOf(post: Row, options: FieldOptions, answer: ViewerInputValue, closed?: string): Choice {
  const { viewer_input = options.defaultValue, max_responses, total_attending } = answer;
  // A missing limit, a 0 and a text that is no number all mean no limit.
  const limit = Number(max_responses) || withoutLimit;
  const attending = Number(total_attending) || 0;
  // Reads the stored answer and not the default: a reader for whom "Attending" is merely
  // preselected has no seat yet. With a limit of 10 and 10 attending, they get the warning.
  const isFull = limit <= attending && answer.viewer_input !== "Attending";
  return {
    choices: answersTo(post, options).map((text) => ({ text, isChosen: text === viewer_input })),
    warning: closed ?? (isFull ? t("event_capacity_warning") : undefined),
    limit,
    attending,
  };
}

export function reminderText(minutes: number): string {
  const hours = Math.floor(minutes / 60);
  // From 61 minutes up to a day, whole hours are shown and the rest is dropped: 119 minutes give 1
  // hour.
  if (minutes < 1440) return minutes > 60 ? t("smart_reminder_hours", hours) : t("smart_reminder_minutes", minutes);
  const days = t("smart_reminder_days", Math.floor(hours / 24));
  return hours % 24 ? `${days}, ${t("smart_reminder_hours", hours % 24)}` : days;
}

/** What the author and administrators see of the answers. Lessons have it only if their completion needs approval. */
function administrationOf(post: Row, options: FieldOptions, answer: ViewerInputValue): Administration | undefined {
  const { form_type_name: kind, user_id, loop_id = 0 } = post;
  const isAuthor = looselyEqual(user_id, ZELTO.store.getState().userSettings.user_id);
  const isAdministered = kind === "event" || kind === "policy" || kind === "task";
  if (!isAdministered && !(kind === "training" && answer.require_approval)) return undefined;
  // Old versions show no administration even to the author, but archived posts still do.
  if (isVersion(post) || !(isAuthor || userSettingsUtils.isAdminOfRoom(loop_id))) return undefined;
  // For checkboxes, `list_label` names the stored values by position; a value without a name shows
  // as itself.
  const names = options.type === "checkbox" ? options.list_label : undefined;
  const answers = answersTo(post, options).map((value, index) => ({ value, name: names?.[index] ?? value }));
  // Added for events only, to stand for the members who have not answered.
  const silent = { value: "no_response", name: "No Response", caption: t("event_no_response") };
  const reminders = fieldValue(post, "event_datetime")?.reminders ?? [];
  return {
    kind,
    answers: kind === "event" ? [...answers, silent] : answers,
    reminders: reminders.map((minutes) => reminderText(Number(minutes))),
  };
}

/** What a post asks of this reader, and what it tells its administrators. */
export function questionOf(post: Row, options: FieldOptions, value: unknown, now = Date.now()): Question {
  const answer = answerIn(value);
  const isAnswerable = !isVersion(post) && post.status !== "archived";
  // Only an explicit false counts as unfinished; an entry without `completed` holds nothing back.
  const hasPrerequisites = fieldValue(post, "prereq_ids")?.some(({ completed }) => completed === false) ?? false;
  const administration = administrationOf(post, options, answer);
  if (options.type === "checkbox") {
    // Unfinished prerequisites take precedence over this when both apply.
    const isRequired = Number(post.completion_requirement_not_met) === 1;
    return {
      tick: isAnswerable ? tickOf(options, answer) : undefined,
      condition: hasPrerequisites ? "prereq" : isRequired ? "require" : undefined,
      administration,
    };
  }
  const closed = closedText(fieldValue(post, "event_datetime") || {}, now);
  // Tasks ask only the members they are assigned to; other posts ask every reader.
  const isAsked = post.form_type_name !== "task" || concernsMember(fieldValue(post, "assigned_to"));
  return {
    choice: isAnswerable && isAsked ? choiceOf(post, options, answer, closed) : undefined,
    condition: hasPrerequisites ? "prereq" : undefined,
    seatsLeft: closed ? 0 : Number(answer.max_responses ?? 0) - Number(answer.total_attending ?? 0),
    isAttending: answer.viewer_input === "Attending",
    administration,
  };
}
