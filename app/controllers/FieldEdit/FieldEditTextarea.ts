import { fieldEditTextarea } from "app/_templates/post-edit/fields-for-edit/fieldEditTextarea";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type RichTextEditor, richTextEditorOf } from "app/adapters/richTextEditor";
import { FieldEditBase } from "./FieldEditBase";

/** A text with markup. `ZELTO.vexEditor` adds the rich-text editor once all fields are in the page. */
export class FieldEditTextarea extends FieldEditBase {
  override readonly name = "fieldEditTextarea";
  /** The value is drawn as it is stored: if "&lt;" were decoded, a text about tags would turn into tags. */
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
