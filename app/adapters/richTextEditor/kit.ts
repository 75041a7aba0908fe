import { escapeHtml } from "app/_helpers/html";
import { isMarkup, sanitize } from "app/_helpers/sanitize";
import { t } from "app/_helpers/translator";
import { nameOf } from "app/adapters/nameOf";
import "app/adapters/popups";
import { mapValues } from "es-toolkit";
import { MODE_SOURCE, MODE_WYSIWYG } from "jodit/esm/core/constants.js";
import { Jodit } from "jodit/esm/jodit.js";
import english from "jodit/esm/langs/en.js";
import { Table } from "jodit/esm/modules/table/table.js";
import "jodit/esm/plugins/backspace/backspace.js";
import "jodit/esm/plugins/bold/bold.js";
import "jodit/esm/plugins/clean-html/clean-html.js";
import "jodit/esm/plugins/clipboard/clipboard.js";
import "jodit/esm/plugins/color/color.js";
import "jodit/esm/plugins/delete/delete.js";
import "jodit/esm/plugins/dtd/dtd.js";
import "jodit/esm/plugins/enter/enter.js";
import "jodit/esm/plugins/focus/focus.js";
import "jodit/esm/plugins/font/font.js";
import "jodit/esm/plugins/hotkeys/hotkeys.js";
import "jodit/esm/plugins/hr/hr.js";
import "jodit/esm/plugins/indent/indent.js";
import "jodit/esm/plugins/link/link.js";
import "jodit/esm/plugins/mobile/mobile.js";
import "jodit/esm/plugins/ordered-list/ordered-list.js";
import "jodit/esm/plugins/paste/paste.js";
import "jodit/esm/plugins/paste-from-word/paste-from-word.js";
import "jodit/esm/plugins/placeholder/placeholder.js";
import "jodit/esm/plugins/redo-undo/redo-undo.js";
import "jodit/esm/plugins/size/size.js";
import "jodit/esm/plugins/source/source.js";
import "jodit/esm/plugins/sticky/sticky.js";
import "jodit/esm/plugins/toolbar-navigation/toolbar-navigation.js";
import "jodit/esm/plugins/wrap-nodes/wrap-nodes.js";
import { caretIn, placeCaret } from "./caret";
import { joinToolsByKey } from "./toolKeys";
import type { RichTextKit, RichTextOptions } from "./types";
// Imported after the tools, whose own icons these replace.
import "./icons";
import "jodit/es2021/jodit.min.css";
import "./richTextEditor.css";

/** The kit's names of its tools, with the phrases that members read. */
const names = {
  Bold: "editor_bold",
  Italic: "editor_italic",
  Underline: "editor_underline",
  "Text color": "editor_color",
  "Font size": "editor_font_size",
  "Insert Ordered List": "editor_numbers",
  "Insert Unordered List": "editor_bullets",
  "Insert Horizontal Line": "editor_rule",
  Undo: "editor_undo",
  Redo: "editor_redo",
  "Change mode": "editor_source",
  "Insert link": "editor_link",
  URL: "editor_link_address",
  Text: "editor_link_text",
  "Open in new tab": "editor_link_tab",
  Unlink: "editor_unlink",
  Insert: "insert_snippet",
  Update: "update",
};

Object.assign(Jodit.lang, { en: english });
// The tool for colours needs the module for tables.
Object.assign(Jodit.modules, { Table });

/** Settings by which stored tables, empty boxes, players and inline styles stay exactly as they are. */
const keepsStoredHtml = {
  defaultTimeout: 0,
  sourceEditor: "area",
  beautifyHTML: false,
  cleanHTML: {
    removeEmptyElements: false,
    fillEmptyParagraph: false,
    replaceNBSP: false,
    replaceOldTags: false,
    safeLinksTarget: false,
    sandboxIframesInContent: false,
    convertUnsafeEmbeds: false,
    denyTags: "script,object,embed,wbr",
  },
  askBeforePasteHTML: false,
  askBeforePasteFromWord: false,
  defaultActionOnPasteFromWord: "insert_as_html",
};

const sourceView = ".jodit-source__mirror";

const usualTools = [
  "bold",
  "italic",
  "underline",
  "|",
  "brush",
  "fontsize",
  "|",
  "ul",
  "ol",
  "|",
  "link",
  "hr",
  "|",
  "undo",
  "redo",
];

/**
 * Makes members' texts safe before the editor draws them. Classes and data stay, because the text is sent back to the
 * service.
 */
const safe = (markup: string) => String(sanitize(markup, { keepsClasses: true }));

/** A plain text keeps its lines, and "<" in it is a character: "less <than ten". */
const asMarkup = (text: string) =>
  !text || isMarkup(text) ? text : `<p>${text.replace(/<(?=[a-z/!])/gi, "&lt;").replace(/\r?\n/g, "<br>")}</p>`;

/** At the end of a text the browser draws no plain blank, and the next word would join the last one. */
const withLastBlank = (markup: string) => markup.replace(/ (?=(<\/\w+>)*$)/, "&nbsp;");

export function createKit(area: HTMLTextAreaElement, options: RichTextOptions): RichTextKit {
  const { tools = usualTools, fewTools = ["bold", "ul", "link", "undo"], onChange, onKey } = options;
  let isQuiet = false;
  /** The text as it was set, and as the editor writes it: a plain text gets a paragraph. */
  let stored = area.value;
  let untouched: string | undefined;

  const editor = Jodit.make(area, {
    ...keepsStoredHtml,
    language: "en",
    i18n: { en: mapValues(names, (key) => t(key)) },
    hidePoweredByJodit: true,
    statusbar: false,
    theme: "house",
    editorClassName: "needsclick",
    tabIndex: 0,
    disabled: area.disabled,
    placeholder: options.placeholder ?? "",
    showPlaceholder: Boolean(options.placeholder),
    buttons: tools,
    buttonsMD: tools,
    buttonsSM: tools,
    buttonsXS: fewTools,
    minHeight: options.minHeight ?? 120,
    ...(options.maxHeight && { maxHeight: options.maxHeight }),
    link: { modeClassName: false, noFollowCheckbox: false },
    colorPickerDefaultTab: "color",
    showBrowserColorPicker: false,
    toolbarSticky: false,
    // The kit's own tooltips would draw labels from members' texts as markup.
    useNativeTooltip: true,
    events: {
      beforeSetNativeEditorValue(text: { value: string }) {
        text.value = withLastBlank(safe(asMarkup(text.value)));
      },
      // The kit writes its text back at every click. A text that nobody has changed stays exactly as it was set.
      afterGetValueFromEditor(text: { value: string }, consumer?: unknown) {
        if (consumer === undefined && text.value === untouched) text.value = stored;
      },
    },
    ...options.kit,
  } as never);

  function keep(markup: string): void {
    stored = markup;
    untouched = editor.value;
    area.value = markup;
    // Undoing would bring back the text of another record.
    editor.history.clear();
    isQuiet = false;
  }
  keep(stored);

  const text = editor.editor;
  text.setAttribute("role", "textbox");
  text.setAttribute("aria-multiline", "true");
  text.setAttribute("aria-label", options.label || nameOf(area) || options.placeholder || "");
  // Listens in the capture phase, because the kit would have inserted the line break already.
  const hearKey = (event: Event) => {
    if (!onKey?.(event as KeyboardEvent)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  text.addEventListener("keydown", hearKey, { capture: true });
  const leaveTools = joinToolsByKey(editor);
  // The kit would read a pasted "<b>" as markup, even if it was copied as text.
  editor.e.on("processPaste", (_event: Event, pasted: unknown, types: string) =>
    types === "text/plain;" ? escapeHtml(String(pasted)).replace(/\r?\n/g, "<br>") : undefined,
  );
  editor.e.on("beforePasteInsert", (markup: unknown) => {
    if (typeof markup !== "string") return markup;
    // Classes of another page would take on the look of ours.
    const clean = String(sanitize(markup));
    return options.onPaste?.(clean) ?? clean;
  });
  editor.e.on("change", () => isQuiet || onChange?.(area.value));
  const isSourceOpen = () => editor.getRealMode() === MODE_SOURCE;
  options.onMade?.(editor);

  return {
    editor,
    caret: () => caretIn(text),
    focus(caret = caretIn(text)) {
      editor.focus();
      if (!caret || !placeCaret(text, caret)) editor.s.setCursorIn(text, false);
    },
    setHtml(markup) {
      isQuiet = true;
      untouched = undefined;
      editor.value = markup;
      keep(markup);
    },
    source: () => (isSourceOpen() ? editor.container.querySelector<HTMLTextAreaElement>(sourceView)?.value : undefined),
    closeSource: () => isSourceOpen() && editor.setMode(MODE_WYSIWYG),
    run: (command, value) => editor.execCommand(command, false, value),
    remove() {
      leaveTools();
      editor.destruct();
    },
  };
}
