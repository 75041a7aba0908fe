import type { Jodit } from "jodit/esm/jodit.js";

/** The settings in which editors differ from screen to screen. */
export interface RichTextOptions {
  placeholder?: string;
  /** Until the editor is there, the text area holds plain text, not markup. */
  isText?: boolean;
  /** The name of the text for screen readers. */
  label?: string;
  /** The tools in their order, by the kit's names and those of `controls`; "|" separates groups. */
  tools?: string[];
  /** The tools where the editor is narrower than 400 px. */
  fewTools?: string[];
  minHeight?: number;
  maxHeight?: number;
  /** The member has changed the text. Not called when code sets the text. */
  onChange?: (html: string) => void;
  /** Gets each key before the editor does. If it returns true, the editor does not get the key. */
  onKey?: (event: KeyboardEvent) => boolean;
  /** Cleans pasted markup further. Everything that could run has been removed already. */
  onPaste?: (markup: string) => string;
  /** Gets the kit's own editor, for mentions, code blocks and the source view. Called each time an editor is made. */
  onMade?: (editor: Jodit) => void;
  /** Further settings of the kit, such as `controls` for own tools. */
  kit?: object;
  /** Options whose code is fetched together with the kit's. They are given at once if that code is loaded. */
  more?: () => Promise<RichTextOptions> | RichTextOptions;
}

/** A place of the caret: the path to its node, and the place in that node. */
export type Caret = readonly number[];

/** A rich-text editor over a text area, whose value is always the same HTML. */
export interface RichTextEditor {
  html(): string;
  /** Sets the text, which is made safe first. */
  setHtml(markup: string): void;
  isEmpty(): boolean;
  /** The text of the HTML source view, while that is open. */
  source(): string | undefined;
  /** Closes the source view and takes over its text. */
  closeSource(): void;
  /** Runs a command of the kit's, or one that `onMade` has registered. */
  run(command: string, value?: string): void;
  /** The place of the caret, while the editor has the focus. */
  caret(): Caret | undefined;
  /**
   * Focuses the text, with the caret at a given place. Without one it stays where it is, or is put behind the last
   * word.
   */
  focus(caret?: Caret): void;
  /** Shows the text area again, with the last HTML. Call it before the place of the editor is drawn anew. */
  remove(): void;
}

/** The fetched part of an editor. */
export interface RichTextKit extends Omit<RichTextEditor, "html" | "isEmpty"> {
  editor: Jodit;
}
