import type { Markup } from "app/_helpers/html";

/** An entry of a select box. Screens may add further values that they draw. */
export interface Choice {
  id: string;
  text: string;
  [detail: string]: unknown;
}

/** A page of results from the service. There may be more when the service gave a full page of 30. */
export interface FoundChoices {
  choices: Choice[];
  isFull: boolean;
}

export interface SelectBoxOptions {
  /** The entries that are chosen at the start. For a `select` its own value counts. */
  chosen?: Choice[];
  /** How many entries can be chosen. If left out, any number, or for a `select` as many as it allows itself. */
  maxItems?: number;
  placeholder?: string;
  /**
   * Looks up entries for a text, 100 ms after the last key. It is called once for each text and page, until the member
   * leaves the field.
   */
  lookUp?: (text: string, page: number) => Promise<FoundChoices>;
  /** Looks up the first page as soon as the member comes to the field, before they type. */
  offersAtOnce?: boolean;
  /** Makes an entry from a text that the member typed; undefined refuses the text. */
  create?: (text: string) => Choice | undefined;
  /**
   * Splits a pasted text into entries. If left out, the keys that end an entry also split the text. The last piece
   * stays in the field as typed text.
   */
  split?: (text: string) => string[];
  /** Further keys that end an entry, beside Enter, the comma, ";" and line breaks: " " for hashtags. */
  endKeys?: string;
  drawOption?: (choice: Choice) => Markup;
  drawChosen?: (choice: Choice) => Markup;
  /** The message when nothing matches the typed text. */
  noResults?: (text: string) => string | Markup;
  /** False: a list to choose from, without a field to type in. */
  isSearchable?: boolean;
  isReadOnly?: boolean;
  /** Called when the member has chosen or removed an entry, but not when code changes the box. */
  onChange?: (chosen: Choice[]) => void;
}

/**
 * A select box in place of a field. The field holds the ids, joined by ",", and raises "change" when the member changes
 * them.
 */
export interface SelectBox {
  chosen(): Choice[];
  /** Replaces the chosen entries. */
  choose(choices: Choice[]): void;
  add(choice: Choice): void;
  /** Shows an entry under another text, and leaves what is chosen or typed. */
  rename(id: string, text: string): void;
  /** Call it after code has changed the options or the value of the `select` below. */
  sync(): void;
  setReadOnly(isReadOnly: boolean): void;
  focus(): void;
  /** Removes the box and shows the field again, with its present value. */
  remove(): void;
}

/** The operations of the fetched part of a box. */
export type SelectKit = Omit<SelectBox, "add">;
