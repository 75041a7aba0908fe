import { DropdownValues } from "app/_helpers/DropdownValues";
import { eventMoments, eventStart } from "app/_helpers/eventText";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { dayHere } from "app/_helpers/storedDay";
import { isOutsideMember, userSettingsUtils } from "app/_helpers/userSettingsUtils";
import type { Field } from "app/types/forms";
import type { EventTimes, KnownValues, MentionEntry, Post, ViewerInputValue } from "app/types/posts";

export type Row = Partial<Post>;

export const fieldValue = <Name extends keyof KnownValues>(post: Row, name: Name): KnownValues[Name] | undefined =>
  post.content?.form?.[name]?.value as KnownValues[Name] | undefined;

/** The member's answer. Some posts have it alone, others in a record with the author's settings for answers. */
export function answerOf(post: Row): ViewerInputValue {
  const value = fieldValue(post, "viewer_input");
  return typeof value === "object" && value !== null ? value : { viewer_input: value };
}

const isTicked = (post: Row) => looselyEqual(answerOf(post).viewer_input, 1);

const hasOpenPrerequisite = (post: Row) =>
  fieldValue(post, "prereq_ids")?.some((prerequisite) => !prerequisite.completed) === true;

/** Whether a mention field names the signed-in member or one of their groups. */
export function concernsMember(entries: (MentionEntry | undefined)[] | undefined): boolean {
  const { user_id, groups_allowed = "" } = ZELTO.store.getState().userSettings;
  const groups = String(groups_allowed).split(",");
  return (
    entries?.some(
      (entry) =>
        entry !== undefined &&
        ("user_id" in entry ? looselyEqual(entry.user_id, user_id) : groups.includes(String(entry.group_id))),
    ) === true
  );
}

/** Group tasks ask each assigned member for an answer; the others have one status for all. */
export const isGroupTask = (post: Row) => !fieldValue(post, "done");

/** The statuses that a field of a task offers: for the task itself ("done"), or as each assignee's answer. */
export function statusesOf(field: Field): string[] {
  if (field.name === "done") return DropdownValues.read(field.values);
  const { list_label, values = [] } = fieldOptions(field);
  return list_label ?? values;
}

/** The statuses that a task can have, by its form. */
export function taskChoices(post: Row): string[] {
  const fields = ZELTO.forms.get(post.form_id ?? 0)?.get("fields") ?? [];
  const field = fields.find(({ name }) => name === (isGroupTask(post) ? "viewer_input" : "done"));
  return field ? statusesOf(field) : [];
}

/** Writes a status into a task's record. The author's settings for answers stay. */
export function storeStatus(post: Row, status: string, isAnswer = isGroupTask(post)): void {
  const form = post.content?.form;
  if (!form) return;
  if (!isAnswer) {
    form.done = { name: "done", value: status };
    return;
  }
  const settled = typeof fieldValue(post, "viewer_input") === "object" ? answerOf(post) : {};
  form.viewer_input = { name: "viewer_input", value: { ...settled, viewer_input: status } };
}

const urgencies: Record<string, string> = {
  "Unable to work": "UnableToWork",
  "Able to work but hampered": "Hampered",
  "Not time sensitive": "NotTimeSensitive",
};

/** What the rows of events, tasks and other special posts say about them. Templates call the methods that they need. */
export class RowDetails {
  private readonly post: Row;
  private readonly now: number;

  constructor(post: Row, now = Date.now()) {
    this.post = post;
    this.now = now;
  }

  event(): { start: string; answer: string; className: string } {
    const { viewer_input, max_responses, total_attending } = answerOf(this.post);
    const own = DropdownValues.decode(viewer_input);
    const isFull = Number(max_responses) > 0 && Number(total_attending) >= Number(max_responses);
    const times: Partial<EventTimes> = fieldValue(this.post, "event_datetime") ?? {};
    const { start, end } = eventMoments(times);
    const isOver = Math.max(Number(start), Number(end)) < this.now;
    const answer = isOver ? "Past Event" : own || (isFull ? "At Capacity" : "No Response");
    const states: Record<string, string> = { Attending: "Complete", "Not Attending": "Incomplete" };
    // A past event still shows whether the member was there.
    const state = states[isOver && own !== "Attending" ? "" : own] ?? "Cancel";
    return {
      start: eventStart(times),
      answer: hasOpenPrerequisite(this.post) ? "Prereq Not Fulfilled" : answer,
      className: `eventFormStatus${state}`,
    };
  }

  policy(): { state: string; text: string } {
    const state = isTicked(this.post) ? "Accepted" : "Unacknowledged";
    const isBlocked = state !== "Accepted" && hasOpenPrerequisite(this.post);
    return { state, text: isBlocked ? "Prerequisite Not Fulfilled" : state };
  }

  training(): { state: string; text: string } {
    const state = isTicked(this.post) ? "Complete" : "Incomplete";
    if (answerOf(this.post).viewer_input === "pending") return { state, text: "Pending Approval" };
    const isBlocked = state !== "Complete" && hasOpenPrerequisite(this.post);
    return { state, text: isBlocked ? "Prerequisite Not Fulfilled" : state };
  }

  ticket(): { status: string; urgencyClass: string } {
    const urgency = urgencies[DropdownValues.decode(fieldValue(this.post, "urgency"))];
    return {
      status: DropdownValues.decode(fieldValue(this.post, "ticket_status")),
      urgencyClass: urgency ? `ticketFormUrgency${urgency}` : "",
    };
  }

  task() {
    const { post } = this;
    const done = DropdownValues.decode(fieldValue(post, "done"));
    const answer = DropdownValues.decode(answerOf(post).viewer_input);
    const isFinished = done === "completed" || answer === "Completed";
    const isAssignee = concernsMember(fieldValue(post, "assigned_to"));
    const isCreator = looselyEqual(post.user_id, ZELTO.store.getState().userSettings.user_id);
    const isAdministrator = userSettingsUtils.isAdminOfRoom(ZELTO.appRouter.currentLoop);
    const due = dayHere(fieldValue(post, "due_date"));
    const choices = taskChoices(post);
    // Assignees of a group task who have not answered yet stand at the beginning.
    const initial = isAssignee && isGroupTask(post) ? (choices[0] ?? "") : done;
    return {
      status: done === "completed" ? done : answer || initial,
      isFinished,
      due,
      isOverdue: due > 0 && due * 1000 < this.now && !isFinished,
      mayChange: isAssignee || (!isGroupTask(post) && (isAdministrator || isCreator)),
      choices,
    };
  }

  member() {
    const { post } = this;
    const { currentLoop } = ZELTO.appRouter;
    const email = String(post.content?.form?.email?.value ?? "");
    const isPrivate = ZELTO.loops.get(currentLoop)?.get("visibility") === "private_posts";
    const isOutside = Number(post.content?.form?.external_user?.value) > 0;
    const isSeenFromInside = !isOutsideMember(ZELTO.store.getState().userSettings);
    return {
      email: email.length > 40 ? `${email.split(",")[0]}...` : email,
      isOwner: !isPrivate && ZELTO.loops.isAdminOfCurrentLoop(post.user_id ?? 0),
      mayManage: !isPrivate && userSettingsUtils.isAdminOfRoom(currentLoop),
      standing: post.status === "admin_deleted" ? "disabled" : isOutside && isSeenFromInside && "external",
    };
  }
}
