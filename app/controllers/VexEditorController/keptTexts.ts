/** A text that was typed into a field of the post editor. */
export interface KeptText {
  /** The field's. */
  name: string;
  markup: string;
}

/**
 * The texts for the fields of another form, in their order: a field takes back what was typed under its name. What is left
 * goes by its place, so that a text that was begun in one form goes on in the next. Undefined: nothing was typed for it.
 */
export function textsFor(names: string[], kept: KeptText[]): (string | undefined)[] {
  const isTaken = (name: string) => names.includes(name);
  return names.map((name, place) => {
    const own = kept.find((text) => text.name === name);
    const before = kept[place];
    return (own ?? (before && !isTaken(before.name) ? before : undefined))?.markup;
  });
}
