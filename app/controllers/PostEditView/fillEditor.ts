import { stripTags } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import { richTextEditorOf } from "app/adapters/richTextEditor";
import jQuery from "jquery";
import type { NewPostOptions } from "./PostEditViewBase";

/** The editor has set itself up by then. */
const openingTime = 250;

/** Begins the post that is being opened in the tray. The title is one of another post, the body is markup. */
export function fillEditor(title: string, body: string): void {
  setTimeout(() => {
    jQuery("#postEditTitle")
      .val(stripTags(richText(title)))
      .trigger("change");
    const [area] = jQuery<HTMLTextAreaElement>("#editFieldsBox .fieldEditTextarea");
    if (!area) return;
    const editor = richTextEditorOf(area);
    // An editor that is still on its way begins with what stands in its text area.
    if (editor) editor.setHtml(body);
    else area.value = body;
    editor?.focus();
  }, openingTime);
}

/**
 * Opens a new post in the tray, and begins it once it stands there. One that is minimised comes back as it was left. Where
 * the member may not write nothing opens: then the next post that he edits must not get the words.
 */
export function beginPost(isPrivate: 0 | 1, options: NewPostOptions, begin: () => void): void {
  const { hooks, postEditView } = ZELTO;
  const beginNew = () => postEditView.model.isNew() && begin();
  if (!postEditView.isMinimised()) hooks.once("postEdit:render", beginNew);
  postEditView.loadEditorNew(isPrivate, options);
}
