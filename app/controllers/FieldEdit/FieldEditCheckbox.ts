/*
 * Draws a yes-or-no field and sends it as 1 or 0, where the inherited `val` would give the input's
 * value whether ticked or not.
 */
import { fieldEditCheckbox } from "app/_templates/post-edit/fields-for-edit/fieldEditCheckbox";
import type { Flag } from "app/types/flags";
import { FieldEditBase } from "./FieldEditBase";

export class FieldEditCheckbox extends FieldEditBase {
  override readonly name = "fieldEditCheckbox";
  protected override readonly template = fieldEditCheckbox;

  override handlers() {
    return { ...super.handlers(), change: this.markDirty };
  }

  override val(): Flag {
    // An input that is not in the page counts as 0.
    return this.$editElement.prop("checked") ? 1 : 0;
  }
}
