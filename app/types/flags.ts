export type Flag = 0 | 1;

/** Some flags are sent as text. Not all code that reads them treats 1 and "1" as equal. */
export type TextFlag = "0" | "1";
