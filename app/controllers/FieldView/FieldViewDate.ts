import { unixDateToAbrDate } from "app/_helpers/y/format";
import { type FieldShown, labelledValue } from "app/_templates/post-view/fields/fieldFrame";
import { FieldViewBase } from "./FieldViewBase";

/** A day. It is read in UTC, so that all readers see the same one. */
export class FieldViewDate extends FieldViewBase {
  override readonly name = "fieldViewDate";
  protected override readonly template = (field: FieldShown) =>
    labelledValue(field, (seconds) => unixDateToAbrDate(seconds as number, true));
}
