import { joinTags } from "app/_helpers/joinTags";
import { richTextEditor, richTextEditorOf } from "app/adapters/richTextEditor";
import type { Jodit } from "jodit/esm/jodit.js";

type Values = Record<string, unknown>;

let settings: typeof import("./settings") | undefined;

async function fetchSettings(): Promise<typeof import("./settings")> {
  settings = await import("./settings");
  return settings;
}

/**
 * Turns the text areas of posts and comments into rich-text editors, and keeps what is typed there between the editors, the
 * post editor and the post page. A text area always holds the same HTML as its editor.
 */
export class VexEditorController {
  /** Text fields of the post editor. */
  readonly target = "textarea.fieldEditTextarea";
  /** Where comments are written. */
  readonly commentTarget = "textarea#replyTextAreaNew";
  /** Whose advanced options were opened last: the editor, and the kind of its text area. */
  curEditor?: Jodit;
  curTarget = this.target;
  /** The last HTML of each text field of the post editor, by its place among them. Kept for plug-ins. */
  tempContent: Record<number, string> = {};
  private areas: HTMLTextAreaElement[] = [];

  constructor() {
    const { hooks } = ZELTO;
    hooks.on("postEdit:render", () => this.startEditors(this.target));
    hooks.on("fetched:post", () => this.startEditors(this.commentTarget));
    hooks.on("postView:editComment", () => this.loadCommentContents());
    hooks.on("postView:commentReset", () => this.resetCommentBox());
    hooks.on("beforePublish:comment", () => this.closeCodeView());
  }

  startEditors(selector: string): void {
    // Screens draw their text areas anew, and so take them away from under their editors.
    for (const area of this.areas) if (!area.isConnected) richTextEditorOf(area)?.remove();
    const fresh = this.areasOf(selector).filter((area) => !richTextEditorOf(area));
    this.areas = [...this.areas.filter((area) => area.isConnected), ...fresh];
    for (const area of fresh) {
      const isComment = area.matches(this.commentTarget);
      richTextEditor(area, {
        onChange: () => (isComment ? ZELTO.postView?.markDirty() : ZELTO.postEditView.markDirty(200)),
        more: () => settings?.settingsFor(isComment) ?? fetchSettings().then((code) => code.settingsFor(isComment)),
      });
    }
  }

  /** Before the post editor reads its fields to publish them. */
  syncTextAreas(): void {
    for (const { area } of this.textFields()) richTextEditorOf(area)?.closeSource();
  }

  /** For drafts: with the texts of open source views just as they stand there. */
  getCodeContents<Given extends Values>(values: Given): Given {
    const sources = this.textFields()
      .map(({ name, area }) => [name, richTextEditorOf(area)?.source()])
      .filter(([, source]) => source !== undefined);
    return { ...values, ...Object.fromEntries(sources) };
  }

  cleanPublish<Given extends Values>(values: Given): Given {
    for (const { name } of this.textFields()) {
      const text = values[name];
      if (typeof text === "string") Object.assign(values, { [name]: joinTags(text) });
    }
    return values;
  }

  closeCodeView(): void {
    this.editorOf(this.commentTarget)?.closeSource();
  }

  /** A comment of the member's own comes back to be edited. */
  loadCommentContents(): void {
    const comment = ZELTO.postView?.replyData.commentModel;
    if (comment) this.editorOf(this.commentTarget)?.setHtml(joinTags(comment.get("content")?.body ?? ""));
  }

  resetCommentBox(): void {
    this.closeCodeView();
    this.editorOf(this.commentTarget)?.setHtml("");
  }

  /** Puts a block of code where the caret is. Without a text it is there to be typed into. */
  insertCodeSnippet(area: HTMLTextAreaElement, text = ""): void {
    richTextEditorOf(area)?.run("insertCode", text);
  }

  setTempContent(): void {
    this.tempContent = { ...this.areasOf(this.target).map(({ value }) => value) };
  }

  /** A moment later, for the editor may be on its way to another place. */
  focusOnEditor(selector: string): void {
    setTimeout(() => this.editorOf(selector)?.focus(), 500);
  }

  /** Runs a command in all editors of the kind whose options were opened last. */
  runInAll(command: string): void {
    for (const area of this.areasOf(this.curTarget)) richTextEditorOf(area)?.run(command);
  }

  private areasOf = (selector: string) => [...document.querySelectorAll<HTMLTextAreaElement>(selector)];

  private editorOf(selector: string) {
    const [area] = this.areasOf(selector);
    return area && richTextEditorOf(area);
  }

  /** Of the form in the post editor. */
  private textFields(): { name: string; area: HTMLTextAreaElement }[] {
    return ZELTO.postEditView.fields.flatMap(({ id, options }) =>
      this.areasOf(`#${id} ${this.target}`).map((area) => ({ name: options.settings.name, area })),
    );
  }
}

declare global {
  interface Zelto {
    vexEditor: VexEditorController;
  }
}
