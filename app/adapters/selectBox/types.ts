import type { Markup } from "app/_helpers/html";

/** An entry of a select box. Screens may add to it what they draw. */
export interface Choice {
  id: string;
  text: string;
  [detail: string]: unknown;
}

/** A page of what the service found. There may be more when the service gave a full page of 30. */
export interface FoundChoices {
  choices: Choice[];
  isFull: boolean;
}

export interface SelectBoxOptions {
  /** What is chosen at the start; the field's own value counts for a `select`. */
  chosen?: Choice[];
  /** Left out: as many as the member likes, in a `select` as it says itself. */
  maxItems?: number;
  placeholder?: string;
  /** Asked 100 ms after the last key; each text and page once, until the member leaves the field. */
  lookUp?: (text: string, page: number) => Promise<FoundChoices>;
  /** Looks up the first page as soon as the member comes to the field, before he types. */
  offersAtOnce?: boolean;
  /** Makes an entry of a text that the member typed himself; undefined refuses it. */
  create?: (text: string) => Choice | undefined;
  /** Parts a pasted text into entries, by the same signs where it is left out. The last piece stays typed. */
  split?: (text: string) => string[];
  /** End an entry beside Enter, the comma, ";" and line breaks: " " for hashtags. */
  endKeys?: string;
  drawOption?: (choice: Choice) => Markup;
  drawChosen?: (choice: Choice) => Markup;
  /** Said when nothing fits the typed text. */
  noResults?: (text: string) => string | Markup;
  /** False: a list to choose from, without a field to type in. */
  isSearchable?: boolean;
  isReadOnly?: boolean;
  /** The member has chosen or taken away. Code that changes the box raises nothing. */
  onChange?: (chosen: Choice[]) => void;
}

/** A select box in the place of a field. The field keeps the ids, joined by ",", and raises "change" for the member. */
export interface SelectBox {
  chosen(): Choice[];
  /** Replaces what is chosen. */
  choose(choices: Choice[]): void;
  add(choice: Choice): void;
  /** After code has changed the `select` below: its options or its value. */
  sync(): void;
  setReadOnly(isReadOnly: boolean): void;
  focus(): void;
  /** Gives the field back as it was, with its present value. */
  remove(): void;
}

/** What the fetched part of a box can do. */
export type SelectKit = Omit<SelectBox, "add">;
