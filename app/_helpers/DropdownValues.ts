import { decodeURIComponentSafe, keyValue } from "app/_helpers/y/format";

/**
 * The choices of a drop-down field as the service stores them: encoded, joined by commas. Older lists are plain text.
 */
export const DropdownValues = {
  read: (stored: string | number | null | undefined): string[] => keyValue(stored).map(({ key }) => key),

  write: (choices: string[]): string =>
    choices.map((choice) => encodeURIComponent(choice).replace(/[.!*'()]/g, "\\$&")).join(","),

  /** A single choice. Older posts hold it encoded, as the form does: decode both sides before you compare them. */
  decode: (choice: unknown): string => decodeURIComponentSafe(choice).replaceAll("\\", ""),
};

/** A single checkbox of the form builder has no choices: its "values" says whether it starts ticked. */
export const isSingleBox = (values: unknown) => ["0", "1"].includes(String(values));

/** The choice as the form writes it, or undefined if the form has none like it. Task lists store "High" for "high". */
export const offeredAs = (choice: string, offered: string[]): string | undefined =>
  offered.find((each) => each === choice) ?? offered.find((each) => each.toLowerCase() === choice.toLowerCase());
