import { isLoggedIn } from "app/_helpers/y/session";
import { allowedLocalStore, put, sessionStore } from "app/_helpers/y/storage";
import { omit } from "es-toolkit";

type Entries<Words> = Record<string, Words>;

const read = <Value>(store: Storage | null, place: string): Entries<Value> => JSON.parse(store?.getItem(place) ?? "{}");

/** Before the window goes, or the page starts anew in it. */
const leavers = new Set<() => void>();
let isLeaving = false;

window.addEventListener("pagehide", ({ persisted }) => {
  // The browser may bring the page back as it was.
  if (persisted) return;
  isLeaving = true;
  for (const leave of leavers) leave();
});

/**
 * What somebody is writing, until the service has it: it waits in this window's own storage while the page starts anew or its
 * session ends, and comes back to the member who wrote it. A window may see several members.
 *
 * Words that `outlive` the window are those that nobody else will ever have: when it is closed they wait in the browser, for the
 * next window of the same member that asks for what was `left`.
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

  /** Keys of what this page has left for others: its words are the first ones there. */
  const moved = new Set<string>();
  /** In one step for each key, for the browser may end the page after any of them. Without words, what was left is taken back. */
  const leave = (key: string, words?: Words) => {
    const left = allLeft();
    const others = (left[key] ?? []).slice(moved.has(key) ? 1 : 0);
    const now = words === undefined ? others : [words, ...others];
    if (words === undefined) moved.delete(key);
    else moved.add(key);
    writeLeft(now.length > 0 ? { ...left, [key]: now } : omit(left, [key]));
  };
  // A member who has signed out leaves nothing behind for the next one at this device.
  const mayLeave = (words: Words) => isLeaving && allowedLocalStore() !== null && isLoggedIn() && outlive(words);
  leavers.add(() => {
    for (const [key, words] of Object.entries(all()).filter(([, each]) => mayLeave(each))) {
      moved.delete(key);
      leave(key, words);
      write(omit(all(), [key]));
    }
  });

  return {
    all,
    /** Without words nothing waits there any more. */
    keep(key: string, words?: Words): void {
      const isLeft = words !== undefined && mayLeave(words);
      // The last words can come when the page is already on its way out.
      if (isLeft || moved.has(key)) leave(key, isLeft ? words : undefined);
      const kept = all();
      if (isLeft) write(omit(kept, [key]));
      else if (words !== undefined || key in kept) write({ ...kept, [key]: words as Words });
    },
    /** Takes over what a closed window has left, of one key or of all, but for what is written here by now. Gives just that. */
    takeLeft(only?: string): Entries<Words> {
      const kept = all();
      const keys = Object.keys(allLeft()).filter((key) => !(key in kept) && (only === undefined || key === only));
      const taken = Object.fromEntries(keys.map((key) => [key, takeFirst(key) as Words]));
      if (keys.length > 0) write({ ...kept, ...taken });
      return taken;
    },
  };
}
