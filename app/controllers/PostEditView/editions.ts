import { allowedLocalStore, put } from "app/_helpers/y/storage";

/** How many edits are remembered, the newest ones. */
const most = 100;

const place = () => `editions_${ZELTO.store.getState().userSettings.user_id}`;

type Entry = [id: number, edition: number, found?: Record<string, string>];

function stored(): Entry[] {
  try {
    const entries = JSON.parse(allowedLocalStore()?.getItem(place()) ?? "[]");
    return Array.isArray(entries) ? entries : [];
  } catch {
    return [];
  }
}

const without = (id: number) => stored().filter(([other]) => other !== id);
const write = (entries: Entry[]) => put(allowedLocalStore(), place(), JSON.stringify(entries.slice(-most)));

/**
 * The edition of a post that an edit has begun with. While the edit waits, the post may be published by somebody else,
 * whose text its author has not seen.
 */
export const editionOfEdit = (id: number): number | undefined => stored().find(([other]) => other === id)?.[1];

/** What its author found when the edit began, to tell their own changes from those of others. */
export const foundByEdit = (id: number) => stored().find(([other]) => other === id)?.[2];

export function rememberEdition(id: number, edition: number | undefined, found?: Record<string, string>): void {
  if (edition !== undefined) write([...without(id), [id, edition, ...(found ? [found] : [])] as Entry]);
}

export function forgetEdition(id: number): void {
  if (editionOfEdit(id) !== undefined) write(without(id));
}
