import { isLoggedIn } from "app/_helpers/y/session";
import { allowedLocalStore, put, sessionStore } from "app/_helpers/y/storage";
import { isPlainObject, omit, omitBy } from "es-toolkit";

type Entries<Words> = Record<string, Words>;

/** What cannot be read counts as nothing. */
function read<Value>(store: Storage | null, place: string, isValue: (value: unknown) => boolean): Entries<Value> {
  try {
    const entries = JSON.parse(store?.getItem(place) ?? "{}");
    return isPlainObject(entries) ? (omitBy(entries, (value) => !isValue(value)) as Entries<Value>) : {};
  } catch {
    return {};
  }
}

interface Leaver {
  /** Leaves words for other windows. */
  leave: () => void;
  /** Takes them back. */
  stay: () => void;
}

const leavers = new Set<Leaver>();
/** Whether the window is being closed, or the page is starting anew in it. */
let isLeaving = false;

function leavePage(): void {
  isLeaving = true;
  for (const { leave } of leavers) leave();
}

function stayOnPage(): void {
  isLeaving = false;
  for (const { stay } of leavers) stay();
}

/**
 * Firefox may end a closing page when it first uses the storage that windows share, so this does not wait for "pagehide".
 * Links to letters and downloads begin the same way, but the page stays.
 */
function leaveEarly(): void {
  leavePage();
  setTimeout(stayOnPage, 1000);
}

window.addEventListener("pagehide", ({ persisted }) => {
  // A page that persists may come back as it was.
  if (!persisted) leavePage();
});

/**
 * Keeps what somebody is writing until the service has it. The words wait in this window's own storage while the page
 * starts anew or its session ends, and come back to the member who wrote them: several members may use one window.
 *
 * `outlive` names the words that exist nowhere else. When the window is closed they wait in the browser, until another
 * window of the same member fetches them with `takeLeft`.
 */
export function keptWords<Words>(kind: string, outlive: (words: Words) => boolean = () => false) {
  const place = () => `${kind}_${ZELTO.store.getState().userSettings.user_id}`;
  const all = () => read<Words>(sessionStore(), place(), (words) => words !== null);
  const write = (entries: Entries<Words>) => put(sessionStore(), place(), JSON.stringify(entries));

  /** Several windows may have left words for one key. */
  const allLeft = () => read<Words[]>(allowedLocalStore(), place(), Array.isArray);
  const writeLeft = (entries: Entries<Words[]>) => {
    if (Object.keys(entries).length > 0) put(allowedLocalStore(), place(), JSON.stringify(entries));
    else allowedLocalStore()?.removeItem(place());
  };
  const takeFirst = (key: string): Words | undefined => {
    const left = allLeft();
    const [first, ...others] = left[key] ?? [];
    if (first !== undefined) writeLeft(others.length > 0 ? { ...left, [key]: others } : omit(left, [key]));
    return first;
  };

  /** The words, as text, that this page has left for other windows. Those may add their own, or take these. */
  const moved = new Map<string, string>();
  const ownIndex = (key: string) => (allLeft()[key] ?? []).findIndex((each) => JSON.stringify(each) === moved.get(key));
  /**
   * Leaves the words of a key for other windows, in place of those that this page left before; without words it only takes
   * those back. One write does it all: a closing page may end after any of them.
   */
  const leave = (key: string, words?: Words) => {
    const left = allLeft();
    const own = ownIndex(key);
    const others = (left[key] ?? []).filter((_, index) => index !== own);
    const now = words === undefined ? others : [words, ...others];
    if (words === undefined) moved.delete(key);
    else moved.set(key, JSON.stringify(words));
    writeLeft(now.length > 0 ? { ...left, [key]: now } : omit(left, [key]));
  };
  // A member who has signed out leaves nothing behind for the next one at this device.
  const mayLeave = (words: Words) => isLeaving && allowedLocalStore() !== null && isLoggedIn() && outlive(words);
  leavers.add({
    leave() {
      for (const [key, words] of Object.entries(all()).filter(([, each]) => mayLeave(each))) {
        moved.delete(key);
        leave(key, words);
        write(omit(all(), [key]));
      }
    },
    stay() {
      for (const [key, text] of moved) {
        if (ownIndex(key) >= 0) write({ ...all(), [key]: JSON.parse(text) });
        leave(key);
      }
    },
  });

  return {
    all,
    /** Stores the words of a key; without words the key is removed. */
    keep(key: string, words?: Words): void {
      const isLeft = words !== undefined && mayLeave(words);
      if (words !== undefined && outlive(words)) window.addEventListener("beforeunload", leaveEarly);
      // The last words may arrive when the page is already closing.
      if (isLeft || moved.has(key)) leave(key, isLeft ? words : undefined);
      const kept = all();
      if (isLeft) write(omit(kept, [key]));
      else if (words !== undefined || key in kept) write({ ...kept, [key]: words as Words });
    },
    /**
     * Takes over the words that a closed window has left, for one key or for all, except for keys that have words here
     * by now. Returns what it took over.
     */
    takeLeft(only?: string): Entries<Words> {
      const kept = all();
      const keys = Object.keys(allLeft()).filter((key) => !(key in kept) && (only === undefined || key === only));
      const taken = Object.fromEntries(keys.map((key) => [key, takeFirst(key) as Words]));
      if (keys.length > 0) write({ ...kept, ...taken });
      return taken;
    },
  };
}
