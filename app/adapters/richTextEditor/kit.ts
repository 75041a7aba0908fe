import { sanitize } from "app/_helpers/sanitize";
import { nameOf } from "app/adapters/nameOf";
import { Icon } from "jodit/esm/core/ui/icon.js";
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
import * as icons from "jodit/esm/styles/icons/index.js";
import type { RichTextOptions } from "./types";
import "jodit/es2021/jodit.min.css";
import "./richTextEditor.css";

for (const [name, svg] of Object.entries(icons)) Icon.set(name.replace("_", "-"), svg as string);
Object.assign(Jodit.lang, { en: english });
// Choosing a colour looks for tables.
Object.assign(Jodit.modules, { Table });

/** Stored tables, empty boxes, players and inline styles come back letter by letter. */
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

/** Members' texts are safe before the editor draws them; classes and data stay, for they go back to the service. */
const safe = (markup: string) => String(sanitize(markup, { keepsClasses: true }));

export function createKit(area: HTMLTextAreaElement, options: RichTextOptions) {
  const { tools = usualTools, fewTools = ["bold", "ul", "link", "undo"], onChange, onKey } = options;
  let isQuiet = true;
  const stored = area.value;
  area.value = safe(stored);

  const editor = Jodit.make(area, {
    ...keepsStoredHtml,
    hidePoweredByJodit: true,
    statusbar: false,
    theme: "house",
    editorClassName: "needsclick",
    placeholder: options.placeholder ?? "",
    showPlaceholder: Boolean(options.placeholder),
    buttons: tools,
    buttonsMD: tools,
    buttonsSM: tools,
    buttonsXS: fewTools,
    minHeight: options.minHeight ?? 120,
    ...(options.maxHeight && { maxHeight: options.maxHeight }),
    colorPickerDefaultTab: "color",
    showBrowserColorPicker: false,
    toolbarSticky: false,
    ...options.kit,
  } as never);

  const text = editor.editor;
  text.setAttribute("role", "textbox");
  text.setAttribute("aria-multiline", "true");
  text.setAttribute("aria-label", options.label || nameOf(area) || options.placeholder || "");
  // Before the kit, which would have put the line break in already.
  const hearKey = (event: Event) => {
    if (!onKey?.(event as KeyboardEvent)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  text.addEventListener("keydown", hearKey, { capture: true });
  editor.e.on("beforePasteInsert", (markup: unknown) => {
    if (typeof markup !== "string") return markup;
    const clean = safe(markup);
    return options.onPaste?.(clean) ?? clean;
  });
  editor.e.on("change", () => isQuiet || onChange?.(area.value));
  // Plain text gets a paragraph in the editor. Until the first change the text area keeps what is stored.
  area.value = stored;
  isQuiet = false;

  return {
    editor,
    setHtml(markup: string) {
      isQuiet = true;
      editor.value = safe(markup);
      isQuiet = false;
    },
    remove: () => editor.destruct(),
  };
}
