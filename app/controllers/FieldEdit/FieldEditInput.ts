/*
 * Draws a plain input, also the base of the number inputs, and marks the post as changed on each
 * change event.
 */
import { fieldEditInput } from "app/_templates/post-edit/fields-for-edit/fieldEditInput";
import { FieldEditBase } from "./FieldEditBase";

export class FieldEditInput extends FieldEditBase {
  override readonly name: string = "fieldEditInput";
  protected override readonly template = fieldEditInput;

  override handlers() {
    return { ...super.handlers(), change: this.markDirty };
  }
}
