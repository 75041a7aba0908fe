/*
 * Draws a drop-down and marks the post as changed on a new pick; its value is read by the base
 * class.
 */
import { fieldEditDropdown } from "app/_templates/post-edit/fields-for-edit/fieldEditDropdown";
import { FieldEditBase } from "./FieldEditBase";

export class FieldEditDropDown extends FieldEditBase {
  override readonly name = "fieldEditDropdown";
  protected override readonly template = fieldEditDropdown;

  override handlers() {
    return { ...super.handlers(), change: this.markDirty };
  }
}
