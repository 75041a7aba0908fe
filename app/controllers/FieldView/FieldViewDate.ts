/*
 * Shows a stored date under its label. The stored value goes through `dayHere` first, and the day
 * that results is what gets formatted.
 */
import { dayHere } from "app/_helpers/storedDay";
import { unixDateToAbrDate } from "app/_helpers/y/format";
import { type FieldShown, labelledValue } from "app/_templates/post-view/fields/fieldFrame";
import { FieldViewBase } from "./FieldViewBase";

export class FieldViewDate extends FieldViewBase {
  override readonly name = "fieldViewDate";
  protected override readonly template = (field: FieldShown) =>
    labelledValue(field, (stored) => unixDateToAbrDate(dayHere(stored), true));
}
