import { allowedLocalStore, sessionStore } from "./y/storage";

/** Texts that somebody writes are stored under names that begin so. What follows is their kind and their author. */
const start = "text_";

export const placeOfTexts = (kind: string, author: number): string => `${start}${kind}_${author}_`;

/** The names under which texts of a kind are stored for a member, by whatever page. */
export function namesOfTexts(place: string): string[] {
  const names = [sessionStore(), allowedLocalStore()].flatMap((store) => Object.keys(store ?? {}));
  return [...new Set(names)].filter((name) => name.startsWith(place));
}

/**
 * Call it when a member signs out. Their texts then wait in this window alone, and leave nothing behind for the next
 * member at this device.
 */
export function hideTexts(): void {
  const [local, session] = [allowedLocalStore(), sessionStore()];
  if (!local || !session) return;
  for (const name of namesOfTexts(start)) {
    const text = local.getItem(name);
    if (text === null) continue;
    session.setItem(name, text);
    local.removeItem(name);
  }
}
