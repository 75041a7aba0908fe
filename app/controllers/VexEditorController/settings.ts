import { flags } from "app/_helpers/y/platform";
import type { RichTextOptions } from "app/adapters/richTextEditor";
import { textControls } from "app/adapters/richTextEditor/textControls";
import type { Jodit } from "jodit/esm/jodit.js";
import { hearCodeKey, insertCodeBlock, pasteIntoCode } from "./codeBlocks";
import { memberSuggestions } from "./memberSuggestions";
import { isPicture, withoutForeignStyle } from "./pasting";

const tools = [
  ...["bold", "italic", "underline", "fontsize", "|", "ol", "ul", "|", "colour", "link", "|"],
  ...["undo", "redo", "|", "source", "dropdown"],
];
const fewTools = ["bold", "italic", "underline", "|", "ol", "ul", "colour", "dropdown"];

/**
 * The entries of the advanced options, with the kit's commands. Their names must differ from those of the kit's own
 * tools, or they would lose their text.
 */
const commands: Record<string, string> = { menuOutdent: "outdent", menuIndent: "indent", menuUndo: "undo" };

/** The menu's commands apply to all editors of the same kind, but a block of code is inserted only at the caret. */
const dropdown = {
  icon: "more",
  tooltip: "Advanced options",
  list: {
    menuOutdent: "Outdent",
    menuIndent: "Indent",
    menuCode: "Insert Code",
    ...(flags.isNative && { menuUndo: "Undo" }),
  },
  popup(editor: Jodit): void {
    const { vexEditor } = ZELTO;
    vexEditor.curEditor = editor;
    vexEditor.curTarget = editor.element.matches(vexEditor.target) ? vexEditor.target : vexEditor.commentTarget;
  },
  childExec(editor: Jodit, _current: unknown, { control }: { control: { name: string } }): void {
    const command = commands[control.name];
    if (command) ZELTO.vexEditor.runInAll(command);
    else ZELTO.vexEditor.insertCodeSnippet(editor.element as HTMLTextAreaElement);
  },
};

function hearPaste(editor: Jodit, event: ClipboardEvent): void {
  const isCode = pasteIntoCode(editor, event);
  if (!isCode && !isPicture(event.clipboardData)) return;
  event.preventDefault();
  editor.e.stopPropagation("paste");
  // The page must not turn pictures into attachments if the text has gone into a block of code.
  if (isCode) event.stopPropagation();
}

/** The common settings for the editors of posts and comments, with their different heights. */
export function settingsFor(isComment: boolean): RichTextOptions {
  const isLow = isComment || flags.isNative;
  let kit: Jodit;
  const members = memberSuggestions({ areMentioned: !isComment });
  return {
    tools,
    fewTools,
    minHeight: isLow ? 125 : 300,
    maxHeight: isLow ? 300 : 500,
    onKey: (event) => members.hear(event) || hearCodeKey(kit, event),
    onPaste: withoutForeignStyle,
    onMade(editor) {
      kit = editor;
      members.attach(editor);
      editor.registerCommand("insertCode", (_command: string, _second: unknown, text?: string) =>
        insertCodeBlock(editor, text),
      );
      editor.e.on("paste", (event: ClipboardEvent) => hearPaste(editor, event), { top: true });
    },
    kit: { controls: { ...textControls, dropdown } },
  };
}
