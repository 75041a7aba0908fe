import { randomId } from "app/_helpers/randomId";
import { lockOf, namesOfTexts, pageOfWindow, placeOfTexts } from "app/_helpers/storedTexts";
import { isInShell } from "app/_helpers/y/platform";
import { isSameSession } from "app/_helpers/y/session";
import { allowedLocalStore, put, sessionStore } from "app/_helpers/y/storage";
import { delay } from "es-toolkit";
import type { Sheet } from "./Manuscript";

/**
 * The shelf on which texts wait until the service has them, each with the page that writes it. A page holds a lock while
 * it lives. The next page takes over the texts of pages whose lock is free, whether those were closed, loaded anew or
 * crashed; and a window that was duplicated leaves the texts to the first one.
 */
const page = randomId();

/** Missing on pages without https. */
const locks: LockManager | undefined = navigator.locks;
// It is never given back: the browser does that when the page ends.
void locks?.request(lockOf(page), () => new Promise(() => {}));

/** Milliseconds that the former page of this window may take to end. */
const patience = 3000;

/**
 * Without locks nobody knows which pages live, so each window keeps its texts to itself; a shell has only one window.
 * Nor do texts of members who have signed out stay where others could find them.
 */
const isShared = () => (locks !== undefined || isInShell()) && isSameSession();

export function keepText(kind: string, key: string, sheet: Sheet<unknown> | undefined, author: number): void {
  const name = `${placeOfTexts(kind, author)}${page}_${key}`;
  const stores = [sessionStore(), allowedLocalStore()];
  const store = isShared() ? (allowedLocalStore() ?? sessionStore()) : sessionStore();
  if (sheet) put(store, name, JSON.stringify(sheet));
  for (const other of stores) if (!sheet || other !== store) other?.removeItem(name);
}

/** Waits for the end of the page that this window showed before: it may still be storing its last words. */
async function formerPageEnds(): Promise<void> {
  const former = sessionStore()?.getItem(pageOfWindow);
  put(sessionStore(), pageOfWindow, page);
  if (!former || former === page) return;
  const end = locks?.request(lockOf(former), { signal: AbortSignal.timeout(patience) }, () => {});
  await Promise.race([end, delay(patience)]).catch(() => {});
}

let former: Promise<void> | undefined;

/** Takes over what pages that have ended left of a member's texts. Returns it by its keys. */
export async function takeTexts<Words>(kind: string, author: number): Promise<[key: string, Sheet<Words>][]> {
  former ??= formerPageEnds();
  await former;
  const take = async () => {
    const { held = [] } = (await locks?.query()) ?? {};
    const living = new Set([lockOf(page), ...held.map(({ name }) => name)]);
    return takeFrom<Words>(placeOfTexts(kind, author), living);
  };
  // Two pages that start at the same time must not take the same text.
  return locks ? locks.request("shelf", take) : take();
}

function takeFrom<Words>(place: string, living: Set<string | undefined>): [string, Sheet<Words>][] {
  const taken = new Map<string, Sheet<Words>>();
  for (const name of namesOfTexts(place)) {
    const [owner = "", key = ""] = name.slice(place.length).split("_");
    if (living.has(lockOf(owner))) {
      // The storage of a duplicated window has copies of texts that the first one still writes.
      if (owner !== page) sessionStore()?.removeItem(name);
      continue;
    }
    for (const store of [sessionStore(), allowedLocalStore()]) {
      const text = store?.getItem(name);
      const sheet = readSheet<Words>(text);
      if (!sheet || !text) continue;
      taken.set(key, sheet);
      // The text is never without a place, even if this page ends now.
      put(store, `${place}${page}_${key}`, text);
    }
    for (const store of [sessionStore(), allowedLocalStore()]) store?.removeItem(name);
  }
  return [...taken];
}

/** What cannot be read counts as nothing. */
function readSheet<Words>(text: string | null | undefined): Sheet<Words> | undefined {
  try {
    const sheet = JSON.parse(text ?? "null");
    return sheet?.savings ? sheet : undefined;
  } catch {
    return undefined;
  }
}
