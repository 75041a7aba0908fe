/**
 * A number equals its text form. Ids and flags come as either: as text from addresses, attributes and older records,
 * as numbers from everywhere else.
 */
// biome-ignore lint/suspicious/noDoubleEquals: the language's own loose comparison is the rule that records follow
export const looselyEqual = (one: unknown, other: unknown): boolean => one == other;
