import type { Jodit } from "jodit/esm/jodit.js";
import type { RichTextEditor, RichTextOptions } from "./types";

export type * from "./types";

const editors = new WeakMap<HTMLTextAreaElement, RichTextEditor>();

/** The editor of a text area, where it has one. */
export const richTextEditorOf = (area: HTMLTextAreaElement): RichTextEditor | undefined => editors.get(area);

/** What is left of a text that was deleted counts as nothing. */
const isBlank = (markup: string) => /^(\s|&nbsp;|<\/?(p|br|div)[^<>]*>)*$/i.test(markup);

/**
 * Turns a text area into a rich-text editor, whose code is fetched when the first one is made. Until then, and where it
 * cannot be had, the text area itself can be used. Texts with "<htmlcode>" stay there: the editor would take their styles
 * and scripts away.
 */
export function richTextEditor(area: HTMLTextAreaElement, options: RichTextOptions = {}): RichTextEditor {
  editors.get(area)?.remove();
  let kit: { editor: Jodit; setHtml(markup: string): void; remove(): void } | undefined;
  let isRemoved = false;
  const typed = () => options.onChange?.(area.value);
  area.addEventListener("input", typed);

  const ready = import("./kit").then(({ createKit }) => {
    if (isRemoved || area.value.includes("<htmlcode>")) return new Promise<never>(() => {});
    area.removeEventListener("input", typed);
    const hadFocus = document.activeElement === area;
    kit = createKit(area, options);
    if (hadFocus) kit.editor.focus();
    return kit.editor;
  });
  // The text area goes on being the editor.
  ready.catch(() => {});

  const editor: RichTextEditor = {
    ready,
    html: () => area.value,
    setHtml(markup) {
      if (kit) kit.setHtml(markup);
      else area.value = markup;
    },
    isEmpty: () => isBlank(area.value),
    focus: () => (kit ? kit.editor.focus() : area.focus()),
    remove() {
      isRemoved = true;
      editors.delete(area);
      area.removeEventListener("input", typed);
      kit?.remove();
    },
  };
  editors.set(area, editor);
  return editor;
}
