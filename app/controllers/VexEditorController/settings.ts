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

/** The entries of the advanced options. Under the names of the kit's own tools they would lose their text. */
const commands: Record<string, string> = { menuOutdent: "outdent", menuIndent: "indent", menuUndo: "undo" };

/** The menu acts on all editors of its kind at once, but a block of code goes where the caret is. */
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
  // Further up the page makes attachments of pictures.
  if (isCode) event.stopPropagation();
}

/** What the editors of posts and comments have in common, and their heights. */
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
