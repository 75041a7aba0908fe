/*
 * Draws one reminder row: a select box of preset times, an input for custom hours, and a remove
 * button. The stored number of minutes decides which option is selected and whether the hours
 * input is visible.
 */
import { html, type Markup } from "app/_helpers/html";

const presets = new Map([
  [0, "At time of event"],
  [5, "5 minutes before event"],
  [15, "15 minutes before"],
  [30, "30 minutes before"],
  [60, "1 hour before"],
  [120, "2 hours before"],
  [1440, "1 day before"],
  [2880, "2 days before"],
]);

const option = (value: number | "custom", text: string, isChosen: boolean) =>
  html`<option value="${value}" ${isChosen && html`selected`}>${text}</option>`;

/**
 * One reminder: a preset time before the event, or any number of hours. A stored time that is neither is kept until
 * somebody changes it.
 */
export const reminderRow = (reminder: number | string): Markup => {
  // The keys of `presets` are numbers and a Map compares without conversion, so a stored "15" must
  // become 15 to be found.
  const minutes = Number(reminder);
  // Exactly one option ends up selected: the matching preset, or `custom` when there is none.
  const isCustom = !presets.has(minutes);
  const options = [...presets].map(([value, text]) => option(value, text, value === minutes));
  // The hours are rounded down, so 90 minutes show as 1. The exact 90 stays in `data-minutes`,
  // without which the half hour would be lost.
  return html`<div class="remindSelectWrapper">
    <div class="fieldEditDropdownContainer">
      <select class="reminderSelect" aria-label="Reminder">${options}${option("custom", "custom", isCustom)}</select>
      <i class="fa fa-chevron-down" aria-hidden="true"></i>
    </div>
    <label class="customReminderSelectWrapper" ${!isCustom && html`hidden`}>
      <input type="number" class="customReminderSelect" min="1" step="1" value="${isCustom && Math.floor(minutes / 60)}" ${isCustom && html`data-minutes="${minutes}"`}>
      Hours before
    </label>
    <button type="button" class="removeReminder iconButton" aria-label="Remove"><i class="fa fa-times" aria-hidden="true"></i></button>
  </div>`;
};
