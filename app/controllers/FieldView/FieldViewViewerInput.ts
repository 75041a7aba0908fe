import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewViewerInput } from "app/_templates/post-view/fields/fieldViewViewerInput";
import { FieldViewBase } from "./FieldViewBase";
import { questionOf } from "./question";

/** Where a reader answers the post. The page of the post hears the taps. */
export class FieldViewViewerInput extends FieldViewBase {
  override readonly name = "fieldViewViewerInput";
  protected override readonly template = (field: FieldShown) =>
    fieldViewViewerInput(field, questionOf(field.model?.attributes ?? {}, this.fieldOptions, this.options.value));
}
