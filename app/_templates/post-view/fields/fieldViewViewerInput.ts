/*
 * Draws the part of a post where readers answer, followed by the controls for administrators. The
 * caller settles everything beforehand in one `Question`, and the exported function at the end
 * draws a block for each part that applies and puts them into the field's frame. A condition is
 * passed on to the tick and the choice, which lay a cover over their buttons. Nothing here reacts
 * to a tap: element ids, classes and `data-` attributes carry the values that belong to each
 * button.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { Flag } from "app/types/flags";
import { calendarInputQuickDownload } from "./calendarInputQuickDownload";
import { type FieldShown, fieldFrame } from "./fieldFrame";

/** A condition that the reader must meet before answering. */
export type Condition = "prereq" | "require";

/** A single button for readers who only confirm that they are done. */
export interface Tick {
  caption: string;
  isDone: boolean;
  needsApproval: Flag;
}

/** One button for each possible answer. */
export interface Choice {
  choices: { text: string; isChosen: boolean }[];
  /** A text that is shown instead of the choices. */
  warning?: string;
  /**
   * This and `attending` are only written into `data-` attributes. They are not compared here, so
   * the caller must set `warning` when the choices should not appear.
   */
  limit: number;
  attending: number;
}

export interface Administration {
  kind: "event" | "policy" | "training" | "task";
  /**
   * The button shows `caption`, or `name` if there is no caption, while `data-name` holds `name`
   * in both cases.
   */
  answers: { value: string; name: string; caption?: string }[];
  reminders: string[];
}

/**
 * The parts are independent of each other: if both `tick` and `choice` are given, both are drawn,
 * and an empty question leaves just the field's frame and label.
 */
export interface Question {
  tick?: Tick;
  choice?: Choice;
  condition?: Condition;
  seatsLeft?: number;
  isAttending?: boolean;
  administration?: Administration;
}

/**
 * `name` is the class of the cover and, with "Text" added, of the text inside it, as in
 * `prereqOverlay` and `prereqOverlayText`.
 */
const conditions = {
  prereq: { name: "prereqOverlay", text: "prereq_not_complete" },
  require: { name: "requireOverlay", text: "completion_requirement_not_met" },
};

/** Covers the answers until the condition is met. The cover is visible as long as it has its inline style. */
const cover = (condition?: Condition) => {
  // Without a condition the answers stay uncovered, so callers can insert the result without
  // checking first.
  if (!condition) return "";
  const { name, text } = conditions[condition];
  return html`<button type="button" class="${name}" style="display: grid"><span class="${name}Text">${t(text)}</span></button>`;
};

/**
 * The cover comes after the button inside the same wrapper, so it belongs to this one question.
 */
const tickBox = (fieldId: number, { caption, isDone, needsApproval }: Tick, condition?: Condition) => html`
  <div class="viewerCheckboxInputWrapper" data-fieldid="${fieldId}" data-requiredapproval="${needsApproval}">
    <button type="button" class="viewerInputCheckboxBtn button ${isDone && "completed"}">${caption}</button>
    ${cover(condition)}
  </div>`;

const warningLine = (text: string) => html`<div class="eventCapacityWarning fieldEditLabelType">${text}</div>`;

/**
 * The visible text is also the answer's value in `data-value`, so changing the wording changes the
 * value too. `aria-pressed` needs the word "true" or "false", hence the conversion to text.
 */
const choiceButton = ({ text, isChosen }: Choice["choices"][number]) => html`
  <button type="button" class="viewerInputRadioBtn ${isChosen && "selected"}" data-value="${text}" aria-pressed="${String(isChosen)}">${text}</button>`;

/**
 * A warning replaces the buttons and the cover together, so an unmet condition is not shown here
 * while there is a warning. The wrapper keeps its `data-` attributes in both cases.
 */
const choiceBox = (fieldId: number, { choices, warning, limit, attending }: Choice, condition?: Condition) => html`
  <div class="viewerRadioInputWrapper" data-fieldid="${fieldId}" data-max_responses="${limit}" data-total_attending="${attending}">
    ${warning ? warningLine(warning) : [...choices.map(choiceButton), cover(condition)]}
  </div>`;

/**
 * An empty `manage` means that the kind has no button for managing members, so a policy gets a
 * title alone. A new kind needs an entry here as well as in `Administration`.
 */
const headers = {
  event: { title: "event_admin_label", manage: "manage_attendees", hasReport: true },
  policy: { title: "policy_admin_panel", manage: "", hasReport: false },
  training: { title: "training_admin_panel", manage: "manage_trainees", hasReport: false },
  task: { title: "completion_tracking", manage: "manage_assignees", hasReport: true },
};

/**
 * The kind becomes part of the buttons' names, giving the id `event-admin-manage` or the class
 * `task-admin-csv-link`. Renaming a kind therefore changes them.
 */
function administrationHeader(kind: Administration["kind"]): Markup {
  const { title, manage, hasReport } = headers[kind];
  return html`<div class="eventLabelHolder">
    <span class="eventCapacityWarning">${t(title)}</span>
    <div class="fieldEditLabelAdminButtonContainer">
      ${manage && html`<button type="button" id="${kind}-admin-manage" class="themeColor"><i class="fa fa-users" aria-hidden="true"></i> ${t(manage)}</button>`}
      ${hasReport && html`<button type="button" class="${kind}-admin-csv-link"><i class="fa fa-download" aria-hidden="true"></i> XLS</button>`}
    </div>
  </div>`;
}

/** The progress bar of a group task. The page fills in the counts. */
const taskProgress = () => html`
  <div class="tasksProgressBar t--rounded t-content">
    <div class="progress-tasks post-group-progress-tasks">
      <div id="post-group-task-progress-bar" class="progress-bar-tasks" role="progressbar" aria-label="${t("completion_tracking")}" aria-valuemin="0" aria-valuemax="100" style="width: 0%"></div>
    </div>
    <div class="t-p-info text-center">0/0 (0%) ${t("tasks_completed")}</div>
  </div>`;

/**
 * The intervals arrive as finished texts. The caller leaves out the whole block for an empty list,
 * so the introductory sentence does not stand alone.
 */
const reminderList = (reminders: string[]) => html`
  <div id="adminAreaReminders">Reminders will be sent to attendees at the following intervals:
    <ul>${reminders.map((reminder) => html`<li class="adminAreaReminder">${reminder}</li>`)}</ul>
  </div>`;

/**
 * Only a task gets the progress bar, placed between the header and the answer buttons.
 */
const administrationArea = ({ kind, answers, reminders }: Administration) => html`
  <div id="adminArea" class="fieldEditLabelType">
    ${administrationHeader(kind)}
    ${kind === "task" && taskProgress()}
    <div id="adminAreaBttnContainer">${answers.map(
      ({ value, name, caption }) => html`
      <button type="button" class="viewerInputAdminBtn" data-value="${value}" data-name="${name}">${caption ?? name} <i class="fa fa-angle-down" aria-hidden="true"></i></button>`,
    )}</div>
    ${reminders.length > 0 && reminderList(reminders)}
  </div>`;

/** The question that a post asks its readers and, for administrators, a summary of the answers. */
export function fieldViewViewerInput(field: FieldShown, question: Question): Markup {
  // A missing `seatsLeft` counts as 0, and the line about seats appears only above 0: 3 seats are
  // announced, while none left and no figure given look the same.
  const { tick, choice, condition, seatsLeft = 0, isAttending, administration } = question;
  const seats = t("event_response_seats", { smart_count: seatsLeft });
  // Uses the plain frame and not `labelledValue`, so the question appears even when the field has
  // no value. The button for prerequisites stands outside the cover and depends on the condition
  // alone.
  return fieldFrame(
    field,
    html`
    ${seatsLeft > 0 && html`<div class="eventResponseSeats fieldEditLabelType">${seats}</div>`}
    ${tick && tickBox(field.field_id, tick, condition)}
    ${choice && choiceBox(field.field_id, choice, condition)}
    ${condition === "prereq" && html`<button type="button" class="showPrereqInfo"><i class="fa fa-info-circle" aria-hidden="true"></i> Show prerequisites</button>`}
    ${isAttending && calendarInputQuickDownload(field)}
    ${administration && administrationArea(administration)}`,
  );
}
