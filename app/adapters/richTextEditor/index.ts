import type { RichTextEditor, RichTextKit, RichTextOptions } from "./types";

export type * from "./types";

const editors = new WeakMap<HTMLTextAreaElement, RichTextEditor>();

/** The editor of a text area, where it has one. */
export const richTextEditorOf = (area: HTMLTextAreaElement): RichTextEditor | undefined => editors.get(area);

/** What is left of a text that was deleted counts as nothing. */
export const isBlank = (markup: string) => /^(\s|&nbsp;|<\/?(p|br|div)[^<>]*>)*$/i.test(markup);

/** Once it has been fetched every editor stands at once: what is typed before would go into the bare markup. */
let code: typeof import("./kit") | undefined;

/** Behind the last word, also where the text is markup. */
function focusArea(area: HTMLTextAreaElement): void {
  area.focus();
  const end = area.value.search(/(<\/\w+>\s*)*$/);
  area.setSelectionRange(end, end);
}

/** The kit would take the styles and scripts of these texts away. */
const isCode = (markup: string) => markup.includes("<htmlcode>");

/**
 * Turns a text area into a rich-text editor, whose code is fetched when the first one is made. Until then, where it cannot
 * be had, and for texts with "<htmlcode>", the text area itself is the editor.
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
      // By now the text area may have another one.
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
