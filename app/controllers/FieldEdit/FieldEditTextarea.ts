import { fieldEditTextarea } from "app/_templates/post-edit/fields-for-edit/fieldEditTextarea";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { richTextEditorOf } from "app/adapters/richTextEditor";
import { FieldEditBase } from "./FieldEditBase";

/** Holds markup. `ZELTO.vexEditor` makes a rich-text editor of it once the whole form is drawn, and hears its changes. */
export class FieldEditTextarea extends FieldEditBase {
  override readonly name = "fieldEditTextarea";
  /** As it is stored: with "&lt;" decoded, what somebody wrote about tags would become tags. */
  protected override readonly template = (field: FieldDrawing) =>
    fieldEditTextarea({ ...field, value: this.options.fieldVal });

  override cleanup(): void {
    super.cleanup();
    const [area] = this.$("textarea") as JQuery<HTMLTextAreaElement>;
    if (area) richTextEditorOf(area)?.remove();
  }
}
