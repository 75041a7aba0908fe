import type { Jodit } from "jodit/esm/jodit.js";

/** What a screen settles about its editor. All else is the same everywhere. */
export interface RichTextOptions {
  placeholder?: string;
  /** Names the text for those who do not see its label. */
  label?: string;
  /** The tools in their order, by the kit's names and those of `controls`; "|" parts them. */
  tools?: string[];
  /** The tools where the editor is narrower than 400 px. */
  fewTools?: string[];
  minHeight?: number;
  maxHeight?: number;
  /** The member has changed the text. Code that sets it raises nothing. */
  onChange?: (html: string) => void;
  /** Hears keys before the editor does. True: the editor never hears of this one. */
  onKey?: (event: KeyboardEvent) => boolean;
  /** Cleans pasted markup once more; what could run is out already. */
  onPaste?: (markup: string) => string;
  /** Gets the kit's own editor, for mentions, code blocks and the source view: each time that one is made. */
  onMade?: (editor: Jodit) => void;
  /** Further settings of the kit, such as `controls` for own tools. */
  kit?: object;
  /** Options whose code is fetched together with the kit's: at once when it is there. */
  more?: () => Promise<RichTextOptions> | RichTextOptions;
}

/** Where the caret stands: the way to its node, and the place in there. */
export type Caret = readonly number[];

/** A rich-text editor over a text area, which always holds the same HTML. */
export interface RichTextEditor {
  html(): string;
  /** Texts of members are made safe on their way in. */
  setHtml(markup: string): void;
  isEmpty(): boolean;
  /** What stands in the HTML source view, while that one is open. */
  source(): string | undefined;
  /** Takes over what was typed there. */
  closeSource(): void;
  /** Runs a command of the kit's, or one that `onMade` has registered. */
  run(command: string, value?: string): void;
  /** Where somebody is typing in it. */
  caret(): Caret | undefined;
  /** The caret stays where it is, or goes behind the last word. */
  focus(caret?: Caret): void;
  /** Shows the text area again, with the last HTML. Before its place is drawn anew. */
  remove(): void;
}

/** The fetched part of an editor. */
export interface RichTextKit extends Omit<RichTextEditor, "html" | "isEmpty"> {
  editor: Jodit;
}
