import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewViewerInput } from "app/_templates/post-view/fields/fieldViewViewerInput";
import { FieldViewBase } from "./FieldViewBase";
import { questionOf } from "./question";

/** Where a reader answers the post. The page of the post hears the taps. */
export class FieldViewViewerInput extends FieldViewBase {
  override readonly name = "fieldViewViewerInput";
  protected override readonly template = (field: FieldShown) =>
    fieldViewViewerInput(field, questionOf(field.model?.attributes ?? {}, this.fieldOptions, this.answer));

  /** After a tick the page keeps the answer alone, and beside it that it needs an approval. */
  private get answer(): unknown {
    const { value, model } = this.options;
    const { require_approval } = model?.get("content")?.form[this.field_name] ?? {};
    return require_approval ? { viewer_input: value, require_approval } : value;
  }
}
