/*
 * Views for fields that are shown as text: inputs, checkboxes, labels and relational fields. They
 * differ in the template they use; the input chooses between two when it is drawn, and the
 * checkbox replaces `getHTML`.
 */
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldFrame } from "app/_templates/post-view/fields/fieldFrame";
import {
  fieldViewDefault,
  fieldViewLabelField,
  fieldViewRelational,
} from "app/_templates/post-view/fields/fieldViewText";
import { drawPastedCode } from "app/controllers/PostView/postFrames/frames";
import { FieldViewBase } from "./FieldViewBase";

/** Texts and numbers. Code that members pasted is shown in a frame. */
export class FieldViewInput extends FieldViewBase {
  protected override readonly template = (field: FieldShown) => {
    const { value, model } = field;
    // The type check comes first because numbers have no `includes`.
    const isCode = typeof value === "string" && value.includes("<htmlcode>");
    return isCode ? fieldFrame(field, drawPastedCode(value, model?.get("display_user_name"))) : fieldViewDefault(field);
  };
}

/** Shows the label of a ticked box, and nothing for the others. */
export class FieldViewCheckbox extends FieldViewBase {
  protected override readonly template = fieldViewDefault;

  /**
   * Two spaces are drawn in place of the stored value, since an empty text would draw nothing.
   * This skips the base's mapping, filter, prefix and suffix.
   */
  override getHTML(): string {
    return this.options.value ? this.draw("  ") : "";
  }
}

export class FieldViewLabel extends FieldViewBase {
  override readonly name = "fieldViewLabelField";
  protected override readonly template = fieldViewLabelField;
}

export class FieldViewRelational extends FieldViewBase {
  override readonly name = "fieldViewRelational";
  protected override readonly template = fieldViewRelational;
}
