import { fieldEditTextarea } from "app/_templates/post-edit/fields-for-edit/fieldEditTextarea";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type RichTextEditor, richTextEditorOf } from "app/adapters/richTextEditor";
import { FieldEditBase } from "./FieldEditBase";

/** Holds markup. `ZELTO.vexEditor` makes it a rich-text editor once all fields stand in the page, and hears its changes. */
export class FieldEditTextarea extends FieldEditBase {
  override readonly name = "fieldEditTextarea";
  /** As it is stored: with "&lt;" decoded, what somebody wrote about tags would become tags. */
  protected override readonly template = (field: FieldDrawing) =>
    fieldEditTextarea({ ...field, value: this.options.fieldVal });

  private get editor(): RichTextEditor | undefined {
    const [area] = this.$("textarea") as JQuery<HTMLTextAreaElement>;
    return area && richTextEditorOf(area);
  }

  /** Empty paragraphs are no text. */
  protected override isFilled(): boolean {
    return super.isFilled() && !this.editor?.isEmpty();
  }

  override cleanup(): void {
    super.cleanup();
    this.editor?.remove();
  }
}
