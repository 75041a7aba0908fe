/*
 * Draws an event's start and end, which the caller supplies as finished texts.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldShown, labelledValue } from "./fieldFrame";

interface EventText {
  start: string;
  end: string;
  isOneWholeDay: boolean;
}

/**
 * The drawing function ignores the field's value, yet that value still matters: if it is empty and
 * the field has a label, `labelledValue` shows a dash instead of the dates.
 */
export const fieldViewEventDateTime = (field: FieldShown, { start, end, isOneWholeDay }: EventText): Markup =>
  labelledValue(
    field,
    () => html`<div class="eventFieldView"><i class="fa fa-calendar-o" aria-hidden="true"></i>
      <span class="fieldViewEventStartDate">${start}</span>${isOneWholeDay ? " " : html`&nbsp;<strong>TO</strong>&nbsp;`}<span class="fieldViewEventEndDate">${end}</span>
    </div>`,
  );
