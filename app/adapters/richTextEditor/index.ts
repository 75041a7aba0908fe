import { partMissing } from "app/_helpers/partMissing";
import { isMarkup, sanitize } from "app/_helpers/sanitize";
import { caretIn, endOf, placeCaret } from "./caret";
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

/** Lets the author edit markup as it reads: in a text area they would see its tags. */
function editAsItReads(area: HTMLTextAreaElement, onInput: () => void): HTMLElement {
  const box = document.createElement("div");
  box.className = "bareText rich";
  box.contentEditable = String(!area.disabled);
  box.role = "textbox";
  box.ariaMultiLine = "true";
  box.ariaLabel = area.ariaLabel ?? area.labels[0]?.textContent ?? "";
  box.innerHTML = String(sanitize(area.value, { keepsClasses: true }));
  box.oninput = () => {
    area.value = box.innerHTML;
    onInput();
  };
  // Pasted and dropped markup could cover the page. Its words are enough until the editor is there.
  box.onbeforeinput = (event) => {
    if (!event.dataTransfer) return;
    event.preventDefault();
    document.execCommand("insertText", false, event.dataTransfer.getData("text/plain"));
  };
  area.after(box);
  area.style.display = "none";
  return box;
}

/**
 * Turns a text area into a rich-text editor, whose code is fetched when the first one is made. Until then, if it cannot
 * be loaded, the text is edited without any tools. For texts with "<htmlcode>" the text area itself is the editor.
 */
export function richTextEditor(area: HTMLTextAreaElement, options: RichTextOptions = {}): RichTextEditor {
  editors.get(area)?.remove();
  let createKit: (() => RichTextKit) | undefined;
  let kit: RichTextKit | undefined;
  let bare: HTMLElement | undefined;
  let isRemoved = false;
  const typed = () => kit || options.onChange?.(area.value);
  area.addEventListener("input", typed);

  function removeBare(): void {
    if (!bare) return;
    bare.remove();
    bare = undefined;
    area.style.display = "";
  }

  function makeKit(): void {
    if (isRemoved) return;
    const hadFocus = [area, bare].includes(document.activeElement as HTMLTextAreaElement);
    const caret = bare && caretIn(bare);
    removeBare();
    if (isCode(area.value)) return;
    if (createKit) kit = createKit();
    else if (!options.isText && isMarkup(area.value)) bare = editAsItReads(area, typed);
    if (hadFocus) editor.focus(caret);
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
    focus(caret) {
      if (kit) kit.focus(caret);
      else if (bare) {
        bare.focus();
        if (!caret || !placeCaret(bare, caret)) placeCaret(bare, endOf(bare));
      } else focusArea(area);
    },
    remove() {
      // The text area may have a new editor by now.
      if (isRemoved) return;
      isRemoved = true;
      editors.delete(area);
      area.removeEventListener("input", typed);
      removeBare();
      kit?.remove();
    },
  };
  editors.set(area, editor);
  const more = options.more?.();
  if (code && !(more instanceof Promise)) begin(code, more);
  else {
    makeKit();
    Promise.all([import("./kit"), more]).then(
      ([module, further]) => begin(module, further),
      () => isRemoved || partMissing(),
    );
  }
  return editor;
}
