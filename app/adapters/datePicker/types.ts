export interface DatePickerOptions {
  /** How the field writes a day, in the date library's words: "YYYY/MM/DD". */
  format: string;
  /** Further ways in which the field's text may stand when it is read. */
  alsoReads?: string[];
  /** A second press on the chosen day empties the field, and so does its cross. */
  isClearable?: boolean;
  /** The earliest day, "YYYY-MM-DD". */
  earliest?: string;
  /** Beside each other, where there is room. */
  months?: 1 | 2;
  /** The edge of the field at which the calendar stands: "left" unless given. */
  edge?: "left" | "right";
  /** Without a choice of years. */
  hasYears?: boolean;
  onClose?: (text: string) => void;
}

export interface DatePicker {
  /** Undefined: any day again. A day in the field stays, also when it is earlier. */
  setEarliest(day?: string): void;
  hide(): void;
  remove(): void;
}
