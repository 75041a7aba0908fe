/*
 * Draws the inputs of an event: a date and a time for its start and end, the time zone, an all-day
 * box and, where readers can answer, a lockout box and reminders. The texts arrive ready for
 * display, and nothing is parsed or checked here. One helper draws both moments, and builds the
 * names of their inputs from the word "start" or "end".
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { type FieldDrawing, fieldLabel, labelText } from "./fieldLabel";
import { reminderRow } from "./reminderRow";

/**
 * These names are the keys of the texts, the inputs' classes and the endings of their ids, so a
 * renamed one changes all three.
 */
export type EventInput = "startDate" | "startTime" | "endDate" | "endTime";

export interface EventDrawing {
  texts: Record<EventInput, string>;
  isAllDay: boolean;
  /** Left out if the form takes no answers from readers. */
  attendance?: { hasLockout: boolean; reminders: (number | string)[] };
}

/** The name of the browser's time zone, as "Central European Summer Time", if the browser tells it. */
const zoneName = () => /\(([^()]+)\)$/.exec(String(new Date()))?.[1];

const tick = (name: string, phrase: string, isTicked: boolean) => html`
  <label class="fieldEditTick"><input type="checkbox" id="${name}" class="${name}" ${isTicked && html`checked`}>${t(phrase)}</label>`;

function momentInputs(field: FieldDrawing, moment: "start" | "end", { texts, isAllDay }: EventDrawing): Markup {
  // An empty label leaves the span out, but the inputs still have the field's own label in their
  // aria-label.
  const label = labelText(field.label, `${moment}_label`);
  const input = (name: EventInput) => html`
    <input type="text" id="${field.inputId}${name}" class="${name} fieldEditDatetime" value="${texts[name]}"
      aria-label="${labelText(field.label)} ${label}" autocomplete="off">`;
  // The time is hidden for an all-day event but stays in the markup, so its text is still there if
  // the box is unticked.
  return html`<div class="eventMoment">
    ${label && html`<span>${label}</span>`}
    <div class="pickerWrapper">${input(`${moment}Date`)}</div>
    <div class="pickerWrapper" ${isAllDay && html`hidden`}>${input(`${moment}Time`)}</div>
  </div>`;
}

const reminderBlock = (reminders: (number | string)[]) => html`
  <div id="reminderWrapper">
    <div class="fieldEditLabel">Reminder Alerts:</div>
    <div id="reminderPh">${reminders.map(reminderRow)}</div>
    <button type="button" class="customReminderSelectPlus linkButton" title="Add Another">+ Add an alert</button>
  </div>`;

export function fieldEditEventDatetime(field: FieldDrawing, event: EventDrawing): Markup {
  const { isAllDay, attendance } = event;
  // The field has no single input, so its label is pointed at the first one: an inputId of "f7"
  // becomes "f7startDate", the id that momentInputs writes.
  return html`
    ${fieldLabel({ ...field, inputId: `${field.inputId}startDate` })}
    <div class="dateTimeWrapper">${momentInputs(field, "start", event)}${momentInputs(field, "end", event)}</div>
    <div class="eventZone">${zoneName()}</div>
    ${tick("allDay", "all_day_select", isAllDay)}
    ${attendance && [tick("lockout", "lock_out_select", attendance.hasLockout), reminderBlock(attendance.reminders)]}`;
}
