import type { RichTextEditor, RichTextKit, RichTextOptions } from "./types";

export type * from "./types";

const editors = new WeakMap<HTMLTextAreaElement, RichTextEditor>();

/** The editor of a text area, if it has one. */
export const richTextEditorOf = (area: HTMLTextAreaElement): RichTextEditor | undefined => editors.get(area);

/** Whether a text is empty. Tags and blanks that stay when a text is deleted do not count. */
export const isBlank = (markup: string) => /^(\s|&nbsp;|<\/?(p|br|div)[^<>]*>)*$/i.test(markup);

/**
 * The fetched code. With it, further editors are made at once, so that nobody types into the markup of the bare text
 * area.
 */
let code: typeof import("./kit") | undefined;

/** Focuses a text area with the caret behind the last word, before the closing tags of markup. */
function focusArea(area: HTMLTextAreaElement): void {
  area.focus();
  const end = area.value.search(/(<\/\w+>\s*)*$/);
  area.setSelectionRange(end, end);
}

/** Whether a text is pasted code: the kit would remove its styles and scripts. */
const isCode = (markup: string) => markup.includes("<htmlcode>");

/**
 * Turns a text area into a rich-text editor, whose code is fetched when the first one is made. Until then, if it cannot
 * be loaded, and for texts with "<htmlcode>", the text area itself is the editor.
 */
export function richTextEditor(area: HTMLTextAreaElement, options: RichTextOptions = {}): RichTextEditor {
  editors.get(area)?.remove();
  let createKit: (() => RichTextKit) | undefined;
  let kit: RichTextKit | undefined;
  let isRemoved = false;
  const typed = () => kit || options.onChange?.(area.value);
  area.addEventListener("input", typed);

  function makeKit(): void {
    if (!createKit || isRemoved || isCode(area.value)) return;
    const hadFocus = document.activeElement === area;
    kit = createKit();
    if (hadFocus) kit.focus();
  }

  function begin(module: typeof import("./kit"), more?: RichTextOptions): void {
    code = module;
    createKit = () => module.createKit(area, { ...options, ...more });
    makeKit();
  }

  const editor: RichTextEditor = {
    html: () => area.value,
    setHtml(markup) {
      if (kit && !isCode(markup)) {
        kit.setHtml(markup);
        return;
      }
      kit?.remove();
      kit = undefined;
      area.value = markup;
      makeKit();
    },
    isEmpty: () => isBlank(area.value),
    source: () => kit?.source(),
    closeSource: () => kit?.closeSource(),
    run: (command, value) => kit?.run(command, value),
    caret: () => kit?.caret(),
    focus: (caret) => (kit ? kit.focus(caret) : focusArea(area)),
    remove() {
      // The text area may have a new editor by now.
      if (isRemoved) return;
      isRemoved = true;
      editors.delete(area);
      area.removeEventListener("input", typed);
      kit?.remove();
    },
  };
  editors.set(area, editor);
  const more = options.more?.();
  if (code && !(more instanceof Promise)) begin(code, more);
  else
    Promise.all([import("./kit"), more]).then(
      ([module, further]) => begin(module, further),
      () => {},
    );
  return editor;
}
