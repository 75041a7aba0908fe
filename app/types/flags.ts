export type Flag = 0 | 1;

/** A few marks travel as text; 1 and "1" are not the same to every reader. */
export type TextFlag = "0" | "1";
