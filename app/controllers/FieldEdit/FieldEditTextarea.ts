import { fieldEditTextarea } from "app/_templates/post-edit/fields-for-edit/fieldEditTextarea";
import { richTextEditorOf } from "app/adapters/richTextEditor";
import { FieldEditBase } from "./FieldEditBase";

/** `ZELTO.vexEditor` makes it a rich-text editor once all fields stand in the page, and tells the post of changes. */
export class FieldEditTextarea extends FieldEditBase {
  override readonly name = "fieldEditTextarea";
  protected override readonly template = fieldEditTextarea;

  /** Empty paragraphs are no text. */
  protected override isFilled(): boolean {
    const area = this.$("textarea").get(0) as HTMLTextAreaElement | undefined;
    return super.isFilled() && !(area && richTextEditorOf(area)?.isEmpty());
  }
}
