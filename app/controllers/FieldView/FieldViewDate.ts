import { unixDateToAbrDate } from "app/_helpers/y/format";
import { type FieldShown, labelledValue } from "app/_templates/post-view/fields/fieldFrame";
import { FieldViewBase } from "./FieldViewBase";

/** A day is the same for everybody: it is read in UTC. */
export class FieldViewDate extends FieldViewBase {
  override readonly name = "fieldViewDate";
  protected override readonly template = (field: FieldShown) =>
    labelledValue(field, (seconds) => unixDateToAbrDate(seconds as number, true));
}
