// @vitest-environment jsdom
import type { FieldOptions } from "app/types/forms";
import type { EventTimes, Post, ViewerInputValue } from "app/types/posts";
import { beforeEach, expect, it } from "vitest";
import { questionOf, reminderText } from "./question";

/**
 * In milliseconds, as `questionOf` expects, while event times are in seconds.
 */
const now = 1_772_700_000_000;
const hour = 3600;

beforeEach(() => {
  // Gives back the key, with the count if there is one, so the tests compare keys and need no
  // translations.
  const t = (key: string, count?: number) => (count === undefined ? key : `${key} ${count}`);
  // The reader in all tests is member 5, in groups 1 and 4, and administrator of room 3.
  const userSettings = { user_id: 5, groups_allowed: "1,4", loops_admin_of: "3" };
  window.ZELTO = { ___: { t }, store: { getState: () => ({ userSettings }) } } as unknown as Zelto;
});

const attendance: FieldOptions = { type: "radio", values: ["Attending", "Not Attending"] };

/**
 * An event of two hours that starts the given hours from `now`. With -1 it began an hour ago and
 * has an hour left; with -3 it ended an hour ago.
 */
function eventIn(hours: number, more: Partial<EventTimes> = {}): Partial<Post> {
  const start = now / 1000 + hours * hour;
  // `more` comes last, so it can replace the computed times.
  const value = { start_datetime: String(start), end_datetime: String(start + 2 * hour), ...more };
  const form = { event_datetime: { name: "event_datetime", value } };
  return { form_type_name: "event", user_id: 12, loop_id: 31, content: { form } as never };
}

// With seats left, 10 - 4 gives 6. The running event has the same numbers but expects 0, because a
// closed event offers no seats. A full event does not warn a reader who already has one of the
// seats.
it.each<[string, number, ViewerInputValue, string | undefined, number]>([
  ["open", 5, {}, undefined, 0],
  ["with seats left", 5, { max_responses: "10", total_attending: 4 }, undefined, 6],
  ["full", 5, { max_responses: "10", total_attending: 10 }, "event_capacity_warning", 0],
  [
    "full, with the reader in it",
    5,
    { max_responses: "1", total_attending: 1, viewer_input: "Attending" },
    undefined,
    0,
  ],
  ["running", -1, { max_responses: "10", total_attending: 4 }, "This event has already started.", 0],
  ["over", -3, { viewer_input: "Attending" }, "event_closed_warning", 0],
])("an event that is %s", (_, hours, value, warning, seatsLeft) => {
  const question = questionOf(eventIn(hours), attendance, value, now);
  expect(question.choice?.warning).toBe(warning);
  // The difference can fall below zero when there is no maximum, so it is clamped here.
  expect(Math.max(0, question.seatsLeft ?? 0)).toBe(seatsLeft);
});

it("takes answers to a whole day until it begins here, whatever its author's clock says", () => {
  // 5 April 2026 in Auckland begins on the afternoon before in Europe.
  const [start, end] = ["2026-04-05T00:00:01+12:00", "2026-04-05T23:59:59+12:00"].map(
    (time) => Date.parse(time) / 1000,
  );
  const post = eventIn(0, { start_datetime: String(start), end_datetime: String(end), allDayChecked: true });
  // A time without an offset is read in the zone of the machine, so these are the reader's own
  // clock times.
  const warningAt = (time: string) => questionOf(post, attendance, {}, new Date(time).getTime()).choice?.warning;
  // In Europe the stored start has already passed at this hour, yet the event must still be open.
  expect(warningAt("2026-04-04T23:00")).toBeUndefined();
  expect(warningAt("2026-04-05T09:00")).toBe("This event has already started.");
  expect(warningAt("2026-04-06T00:01")).toBe("event_closed_warning");
});

it("the default stands for a missing answer only", () => {
  // Finds the text of the choice that is marked as chosen.
  const chosen = (value: unknown) =>
    questionOf({}, { ...attendance, defaultValue: "Attending" }, value).choice?.choices.find((each) => each.isChosen)
      ?.text;
  expect(chosen("no_value")).toBe("Attending");
  expect(chosen({ viewer_input: "Not Attending" })).toBe("Not Attending");
});

// The reader is asked if the task names member 5 or one of their groups.
it.each<[string, object[] | undefined, boolean]>([
  ["the reader", [{ user_id: 5, alias: "peter" }], true],
  ["one of their groups", [{ group_id: 4, group_name: "R&D" }], true],
  ["others", [{ user_id: 7, alias: "jdoe" }], false],
  ["nobody", undefined, false],
])("a task of %s", (_, value, isAsked) => {
  const form = { assigned_to: value && { name: "assigned_to", value } };
  const task = { form_type_name: "task", user_id: 5, content: { form } } as unknown as Post;
  const question = questionOf(task, attendance, "no_value");
  expect(Boolean(question.choice)).toBe(isAsked);
  // The reader is also the task's author, so the administration is there even when they are not
  // asked.
  expect(question.administration?.kind).toBe("task");
});

/**
 * Values and labels pair by position: "0" is "Complete" and "1" is "Completed".
 */
const lesson: FieldOptions = { type: "checkbox", values: ["0", "1"], label: ["Complete", "Completed"] };

// A missing answer counts as 0 for the label, but "submit_for_approval" needs a stored 0. A
// pending answer is in no value list and gets its own caption, and it counts as done.
it.each<[unknown, string, boolean]>([
  ["no_value", "Complete", false],
  [{ viewer_input: 1 }, "Completed", true],
  [1, "Completed", true],
  [{ viewer_input: 0, require_approval: 1 }, "submit_for_approval", false],
  [{ require_approval: 1 }, "Complete", false],
  [{ viewer_input: "pending", require_approval: 1 }, "pending_approval_waiting", true],
])("%j on a lesson", (value, caption, isDone) => {
  expect(questionOf({ form_type_name: "training" }, lesson, value).tick).toMatchObject({ caption, isDone });
});

it("only who looks after a post sees its answers, and those of a lesson only where they need approval", () => {
  // These posts have no author, so access rests on the room alone.
  const sees = (post: Partial<Post>, value: unknown = "no_value") =>
    Boolean(questionOf(post, lesson, value).administration);
  expect(sees({ form_type_name: "policy", loop_id: 3 })).toBe(true);
  expect(sees({ form_type_name: "policy", loop_id: 4 })).toBe(false);
  expect(sees({ form_type_name: "training", loop_id: 3 })).toBe(false);
  expect(sees({ form_type_name: "training", loop_id: 3 }, { require_approval: 1 })).toBe(true);
});

// The borders matter: 60 is still told in minutes, and 1440 is the first to be told in days. 1500
// minutes are 25 hours, so one day and one hour.
it.each([
  [0, "smart_reminder_minutes 0"],
  [60, "smart_reminder_minutes 60"],
  [61, "smart_reminder_hours 1"],
  [1439, "smart_reminder_hours 23"],
  [1440, "smart_reminder_days 1"],
  [1500, "smart_reminder_days 1, smart_reminder_hours 1"],
])("a reminder %i minutes before", (minutes, text) => expect(reminderText(minutes)).toBe(text));
