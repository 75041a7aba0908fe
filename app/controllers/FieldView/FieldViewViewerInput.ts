import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewViewerInput } from "app/_templates/post-view/fields/fieldViewViewerInput";
import { FieldViewBase } from "./FieldViewBase";
import { questionOf } from "./question";

/** The buttons by which a reader answers the post. The post page handles the taps. */
export class FieldViewViewerInput extends FieldViewBase {
  override readonly name = "fieldViewViewerInput";
  protected override readonly template = (field: FieldShown) =>
    fieldViewViewerInput(field, questionOf(field.model?.attributes ?? {}, this.fieldOptions, this.answer));

  /** After a tick, the value is the answer alone, and `require_approval` is beside it. */
  private get answer(): unknown {
    const { value, model } = this.options;
    const { require_approval } = model?.get("content")?.form[this.field_name] ?? {};
    return require_approval ? { viewer_input: value, require_approval } : value;
  }
}
