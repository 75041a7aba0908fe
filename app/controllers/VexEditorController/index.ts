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
 * Turns the text areas of posts and comments into rich-text editors, and connects them with the post editor and the
 * post's page. A text area always contains the same HTML as its editor.
 */
export class VexEditorController {
  /** The text fields of the post editor. */
  readonly target = "textarea.fieldEditTextarea";
  /** The text area for comments. */
  readonly commentTarget = "textarea#replyTextAreaNew";
  /** The editor whose advanced options were opened last, and the kind of its text area. */
  curEditor?: Jodit;
  curTarget = this.target;
  /** The last HTML of each text field in the post editor, by the field's number. Kept for plug-ins. */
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
    // Screens that draw their text areas anew leave behind the editors of the old ones.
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

  /** Called before the post editor reads its fields to publish them. */
  syncTextAreas(): void {
    for (const { area } of this.textFields()) richTextEditorOf(area)?.closeSource();
  }

  /** The values for a draft. Fields with an open source view have the text of that view, exactly as it is. */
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

  /** Puts one of the member's own comments into the editor, to be changed. */
  loadCommentContents(): void {
    const comment = ZELTO.postView?.replyData.commentModel;
    if (comment) this.editorOf(this.commentTarget)?.setHtml(joinTags(comment.get("content")?.body ?? ""));
  }

  resetCommentBox(): void {
    this.closeCodeView();
    this.editorOf(this.commentTarget)?.setHtml("");
  }

  /** Inserts a block of code at the caret. Without a text, the block is empty, to type into. */
  insertCodeSnippet(area: HTMLTextAreaElement, text = ""): void {
    richTextEditorOf(area)?.run("insertCode", text);
  }

  setTempContent(): void {
    this.tempContent = { ...this.areasOf(this.target).map(({ value }) => value) };
  }

  /** Focuses an editor. It waits half a second, because the editor may still be moving to another place. */
  focusOnEditor(selector: string): void {
    setTimeout(() => this.editorOf(selector)?.focus(), 500);
  }

  /** Runs a command in all editors of the same kind as the one whose options were opened last. */
  runInAll(command: string): void {
    for (const area of this.areasOf(this.curTarget)) richTextEditorOf(area)?.run(command);
  }

  private areasOf = (selector: string) => [...document.querySelectorAll<HTMLTextAreaElement>(selector)];

  private editorOf(selector: string) {
    const [area] = this.areasOf(selector);
    return area && richTextEditorOf(area);
  }

  /** The text fields of the form in the post editor. */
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
