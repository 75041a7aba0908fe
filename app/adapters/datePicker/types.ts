export interface DatePickerOptions {
  /** How the field writes a day, in the date library's words: "YYYY/MM/DD". */
  format: string;
  /** Further formats in which the field's text may be when it is read. */
  alsoReads?: string[];
  /** A second press on the chosen day empties the field, and so does its cross. */
  isClearable?: boolean;
  /** The earliest day, "YYYY-MM-DD". */
  earliest?: string;
  /** How many months are shown beside each other, if there is room. */
  months?: 1 | 2;
  /** The edge of the field at which the calendar is placed; "left" if not given. */
  edge?: "left" | "right";
  /** False: the member cannot choose a year. */
  hasYears?: boolean;
  onClose?: (text: string) => void;
}

export interface DatePicker {
  /** Sets the earliest day, or allows any day again without one. An earlier day in the field stays. */
  setEarliest(day?: string): void;
  hide(): void;
  remove(): void;
}
