/*
 * Draws when an event begins and ends, from the raw record: a prefix or suffix would have made a
 * text of it. A missing record gives empty texts.
 */
import { eventText } from "app/_helpers/eventText";
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewEventDateTime } from "app/_templates/post-view/fields/fieldViewEventDateTime";
import type { EventTimes } from "app/types/posts";
import { FieldViewBase } from "./FieldViewBase";

export class FieldViewEventDatetime extends FieldViewBase {
  override readonly name = "fieldViewEventDateTime";
  protected override readonly template = (field: FieldShown) =>
    fieldViewEventDateTime(field, eventText((field.raw || {}) as Partial<EventTimes>));
}
