import { allowedLocalStore, sessionStore } from "./y/storage";

/** Texts that somebody writes are stored under names that begin so. What follows is their kind and their author. */
const start = "text_";

export const placeOfTexts = (kind: string, author: number): string => `${start}${kind}_${author}_`;

/** The names under which texts of a kind are stored for a member, by whatever page. */
export function namesOfTexts(place: string): string[] {
  const names = [sessionStore(), allowedLocalStore()].flatMap((store) => Object.keys(store ?? {}));
  return [...new Set(names)].filter((name) => name.startsWith(place));
}

/** Each page holds a lock while it lives, and stores its texts with its name. */
export const lockOf = (page: string) => `page_${page}`;

/** Under this name a window stores which page it shows. */
export const pageOfWindow = "page_of_texts";

/**
 * Call it when a member signs out. Their texts then wait in this window alone, and leave nothing behind for the next
 * member at this device. Other windows still write theirs, and take them away themselves when their session ends.
 */
export async function hideTexts(): Promise<void> {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const [local, session] = [allowedLocalStore(), sessionStore()];
  if (!local || !session) return;
  const own = session.getItem(pageOfWindow);
  const isElsewhere = (name: string) => {
    const [page = ""] = name.split("_").slice(3);
    return page !== own && held.some((lock) => lock.name === lockOf(page));
  };
  for (const name of namesOfTexts(start)) {
    const text = local.getItem(name);
    if (text === null || isElsewhere(name)) continue;
    session.setItem(name, text);
    local.removeItem(name);
  }
}
