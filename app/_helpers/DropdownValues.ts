import { decodeURIComponentSafe, keyValue } from "app/_helpers/y/format";

/** The choices of a drop-down field as the service stores them: encoded, joined by commas. Older lists are plain text. */
export const DropdownValues = {
  read: (stored: string | number | null | undefined): string[] => keyValue(stored).map(({ key }) => key),

  write: (choices: string[]): string =>
    choices.map((choice) => encodeURIComponent(choice).replace(/[.!*'()]/g, "\\$&")).join(","),

  /** A single choice. Older posts hold theirs as the form has it: decode both sides before they are compared. */
  decode: (choice: unknown): string => decodeURIComponentSafe(choice).replaceAll("\\", ""),
};

/** A single box of the form builder has no choices: its "values" says how it starts. */
export const isSingleBox = (values: unknown) => ["0", "1"].includes(String(values));
