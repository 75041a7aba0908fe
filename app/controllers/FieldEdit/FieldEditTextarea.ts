import { fieldEditTextarea } from "app/_templates/post-edit/fields-for-edit/fieldEditTextarea";
import { type RichTextEditor, richTextEditor } from "app/adapters/richTextEditor";
import { FieldEditBase } from "./FieldEditBase";

/** What is typed is worth more than what is chosen: it is saved almost at once. */
const soon = 200;

export class FieldEditTextarea extends FieldEditBase {
  override readonly name = "fieldEditTextarea";
  protected override readonly template = fieldEditTextarea;
  private editor?: RichTextEditor;

  override handlers() {
    return { ...super.handlers(), keydown: this.markDirty };
  }

  override afterRender(): void {
    const area = this.$("textarea").get(0) as HTMLTextAreaElement;
    if (area.disabled) return;
    this.editor = richTextEditor(area, { onChange: () => ZELTO.postEditView.markDirty(soon) });
  }

  override cleanup(): void {
    super.cleanup();
    this.editor?.remove();
  }
}
