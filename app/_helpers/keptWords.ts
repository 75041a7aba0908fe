import { isLoggedIn } from "app/_helpers/y/session";
import { allowedLocalStore, put, sessionStore } from "app/_helpers/y/storage";
import { omit } from "es-toolkit";

type Entries<Words> = Record<string, Words>;

const read = <Value>(store: Storage | null, place: string): Entries<Value> => JSON.parse(store?.getItem(place) ?? "{}");

/** Called when the window is closed, or when the page starts anew in it. */
const leavers = new Set<() => void>();
let isLeaving = false;

window.addEventListener("pagehide", ({ persisted }) => {
  // The browser may bring the page back as it was.
  if (persisted) return;
  isLeaving = true;
  for (const leave of leavers) leave();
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
  const all = () => read<Words>(sessionStore(), place());
  const write = (entries: Entries<Words>) => put(sessionStore(), place(), JSON.stringify(entries));

  /** Several windows may have left words for one key. */
  const allLeft = () => read<Words[]>(allowedLocalStore(), place());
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

  /** Keys of the words that this page has left for other windows. */
  const moved = new Set<string>();
  const leave = () => {
    // A member who has signed out leaves nothing behind for the next person at this device.
    if (!allowedLocalStore() || !isLoggedIn()) return;
    for (const [key, words] of Object.entries(all()).filter(([, each]) => outlive(each))) {
      const left = allLeft();
      writeLeft({ ...left, [key]: [words, ...(left[key] ?? [])] });
      write(omit(all(), [key]));
      moved.add(key);
    }
  };
  leavers.add(leave);

  return {
    all,
    /** Stores the words of a key; without words the key is removed. */
    keep(key: string, words?: Words): void {
      // The last words may arrive when the page is already closing, after its words were left for others.
      if (moved.delete(key)) takeFirst(key);
      const kept = all();
      if (words === undefined && !(key in kept)) return;
      write({ ...kept, [key]: words as Words });
      if (isLeaving) leave();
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
