import smile from "@fortawesome/fontawesome-free/svgs/regular/face-smile.svg?raw";
import type { RichTextOptions } from "app/adapters/richTextEditor";
import { hearCodeKey, insertCodeBlock } from "app/controllers/VexEditorController/codeBlocks";
import { Picker } from "emoji-mart";
import { Icon } from "jodit/esm/core/ui/icon.js";
import type { Jodit } from "jodit/esm/jodit.js";
import { emojiData } from "./emoji";
import { filesOf, pasteDropped, pasteText } from "./pasting";
import { showCaret } from "./showCaret";
import { type MemberSearch, roomSuggestions } from "./suggestions";

Icon.set("smile", smile);

const looks = {
  set: "native",
  emojiSize: 16,
  emojiButtonSize: 28,
  previewPosition: "none",
  theme: "light",
  autoFocus: true,
};

/** Corrects the picker's roles for screen readers: it marks plain buttons as list entries, and its tabs not at all. */
function mendMarks(root: ShadowRoot): void {
  const mend = () => {
    root.querySelector("#nav")?.setAttribute("role", "tablist");
    for (const tab of root.querySelectorAll("#nav button:not([role])")) tab.setAttribute("role", "tab");
    for (const emoji of root.querySelectorAll("button[aria-posinset]")) {
      for (const name of ["aria-posinset", "aria-setsize", "aria-selected"]) emoji.removeAttribute(name);
    }
  };
  new MutationObserver(mend).observe(root, { childList: true, subtree: true });
}

function emojiPopup(editor: Jodit, _current: unknown, close: () => void): HTMLElement {
  const onEmojiSelect = ({ native }: { native: string }) => {
    close();
    // The emoji comes to the caret, which the picker had taken away until it closed.
    editor.s.insertHTML(native);
    editor.synchronizeValues();
  };
  const picker = new Picker({ data: emojiData, ...looks, dynamicWidth: true, onEmojiSelect }) as unknown as HTMLElement;
  // The kit looks for a place for the picker before it is drawn, so its size is given here.
  Object.assign(picker.style, {
    display: "block",
    width: "min(320px, 100vw - 110px)",
    height: "min(400px, 100dvh - 200px)",
  });
  if (picker.shadowRoot) mendMarks(picker.shadowRoot);
  // The kit doesn't see into the picker: it would take a press in there for one outside, and close.
  for (const press of ["mousedown", "touchstart"]) {
    picker.addEventListener(press, (event) => event.stopPropagation(), { passive: true });
  }
  return picker;
}

const controls = {
  insertCodeButton: { icon: "source", tooltip: "Insert Code", exec: (editor: Jodit) => insertCodeBlock(editor) },
  emojiButton: { icon: "smile", tooltip: "Emoji", popup: emojiPopup },
};

const tools = ["bold", "italic", "underline", "|", "hr", "insertCodeButton", "---", "emojiButton"];

function beginLine(editor: Jodit, event: KeyboardEvent): void {
  const wasInCode = getSelection()?.focusNode?.parentElement?.closest("code");
  if (hearCodeKey(editor, event)) return;
  if (wasInCode) {
    editor.execCommand("enter");
    return;
  }
  editor.s.insertHTML("&nbsp;");
  editor.execCommand("enter", false, { shiftKey: true } as never);
}

export interface Composer {
  /** Only devices with a real keyboard send by Enter and have the tools. */
  isMobile: boolean;
  /** The markup of what was written before the editor was there. */
  begun: () => string;
  searchMembers: MemberSearch;
  onKeyPress: () => void;
  onEnterPress: () => void;
  onFiles: (files: File[]) => void;
  onMade: (suggestions: ReturnType<typeof roomSuggestions>) => void;
}

export function getConfig(composer: Composer): RichTextOptions {
  const { isMobile } = composer;
  let editor: Jodit;
  let suggestions: ReturnType<typeof roomSuggestions>;

  const paste = (event: Event) => {
    if (!(event instanceof ClipboardEvent)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    pasteText(editor, event);
    showCaret(editor);
    const files = filesOf(event);
    if (files.length > 0) composer.onFiles(files);
  };
  return {
    tools,
    fewTools: tools,
    minHeight: 32,
    kit: { controls, toolbar: !isMobile, toolbarAdaptive: false, toolbarButtonSize: "small", height: "auto" },
    onMade(made) {
      editor = made;
      const begun = composer.begun();
      suggestions = roomSuggestions(made, composer.searchMembers);
      made.editor.addEventListener("paste", paste, { capture: true });
      made.editor.addEventListener("beforeinput", (event) => pasteDropped(made, event));
      // The kit lets no other listener hear of "blur".
      made.editor.addEventListener("focusout", suggestions.close);
      composer.onMade(suggestions);
      // The text comes last, because the listeners to its change ask for the editor's markup.
      if (begun) made.value = begun;
    },
    onKey(event) {
      if (event.isComposing) return false;
      if (suggestions.hear(event)) return true;
      composer.onKeyPress();
      if (isMobile || event.key !== "Enter") return false;
      if (event.shiftKey) {
        beginLine(editor, event);
        showCaret(editor);
      } else composer.onEnterPress();
      return true;
    },
  };
}
