import { isEqual, isPlainObject, mapValues } from "es-toolkit";

/**
 * Values that are saved together. What the member has not changed since `before` stays as others have made it by now,
 * in `latest`.
 */
export const mergeValues = <Values extends object>(edited: Values, before: Values, latest: Values): Values =>
  mapValues(edited as Record<string, unknown>, (value, key) =>
    isEqual(value, before[key as keyof Values]) ? latest[key as keyof Values] : value,
  ) as Values;

/** The same for values that hold others, each of which is chosen by itself. */
export function mergeDeeply<Value>(edited: Value, before: unknown, latest: unknown): Value {
  if (isEqual(edited, before)) return latest as Value;
  if (!isPlainObject(edited) || !isPlainObject(before) || !isPlainObject(latest)) return edited;
  const own = edited as Record<string, unknown>;
  return mapValues({ ...latest, ...own }, (_, key) => mergeDeeply(own[key], before[key], latest[key])) as Value;
}

/**
 * A list that is saved as a whole: what the member has added and taken away since `before`, and for the rest what
 * others have made of it by now, in `latest`.
 */
export function mergeList<Item>(
  chosen: Item[],
  before: Item[],
  latest: Item[],
  keyOf: (item: Item) => unknown,
): Item[] {
  const keysOf = (list: Item[]) => new Set(list.map(keyOf));
  const [wanted, known, present] = [keysOf(chosen), keysOf(before), keysOf(latest)];
  const kept = latest.filter((item) => wanted.has(keyOf(item)) || !known.has(keyOf(item)));
  return [...kept, ...chosen.filter((item) => !known.has(keyOf(item)) && !present.has(keyOf(item)))];
}
