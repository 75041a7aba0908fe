/*
 * Two number inputs that differ from the general one in name and template only. The inherited
 * `val` gives their content as text, not as a number.
 */
import { fieldEditInputDouble, fieldEditInputInt } from "app/_templates/post-edit/fields-for-edit/fieldEditNumber";
import { FieldEditInput } from "./FieldEditInput";

export class FieldEditInputLong extends FieldEditInput {
  override readonly name = "fieldEditInputInt";
  protected override readonly template = fieldEditInputInt;
}

export class FieldEditInputDouble extends FieldEditInput {
  override readonly name = "fieldEditInputDouble";
  protected override readonly template = fieldEditInputDouble;
}
