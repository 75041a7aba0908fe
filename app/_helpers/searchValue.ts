/**
 * A name or another value in the address of a search. Only what would end it or begin another one is escaped: members read
 * these addresses, and keep them.
 */
export const searchValue = (value: unknown): string =>
  String(value ?? "").replace(/[%&#+=]/g, (character) => encodeURIComponent(character));
