import { stripTags } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import { richTextEditorOf } from "app/adapters/richTextEditor";
import jQuery from "jquery";

/** The editor has set itself up by then. */
const openingTime = 250;

/** Begins the post that is being opened in the tray. The title is one of another post, the body is markup. */
export function fillEditor(title: string, body: string): void {
  setTimeout(() => {
    jQuery("#postEditTitle")
      .val(stripTags(richText(title)))
      .trigger("change");
    const [area] = jQuery<HTMLTextAreaElement>("#editFieldsBox textarea");
    if (!area) return;
    const editor = richTextEditorOf(area);
    // An editor that is still on its way begins with what stands in its text area.
    if (editor) editor.setHtml(body);
    else area.value = body;
    editor?.focus();
  }, openingTime);
}
