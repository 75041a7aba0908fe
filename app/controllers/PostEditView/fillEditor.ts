import { stripTags } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import { richTextEditorOf } from "app/adapters/richTextEditor";
import jQuery from "jquery";
import type { NewPostOptions } from "./PostEditViewBase";

/** Milliseconds after which the fields of the editor are ready. */
const openingTime = 250;

/** Fills in the post that is being opened in the tray. The title comes from another post, the body is markup. */
export function fillEditor(title: string, body: string): void {
  setTimeout(() => {
    jQuery("#postEditTitle")
      .val(stripTags(richText(title)))
      .trigger("change");
    const [area] = jQuery<HTMLTextAreaElement>("#editFieldsBox .fieldEditTextarea");
    if (!area) return;
    const editor = richTextEditorOf(area);
    // A rich-text editor whose code is still being loaded starts with the value of its text area.
    if (editor) editor.setHtml(body);
    else area.value = body;
    editor?.focus();
  }, openingTime);
}

/**
 * Opens a new post in the tray, and calls `begin` once it is drawn. A minimised post comes back as it was left instead.
 * If the member may not create posts, none opens, and the next post that they edit must not get the words.
 */
export function beginPost(isPrivate: 0 | 1, options: NewPostOptions, begin: () => void): void {
  const { hooks, postEditView } = ZELTO;
  const beginNew = () => postEditView.model.isNew() && begin();
  if (!postEditView.isMinimised()) hooks.once("postEdit:render", beginNew);
  postEditView.loadEditorNew(isPrivate, options);
}
