import { allowedLocalStore, put } from "app/_helpers/y/storage";

/** How many edits are remembered, the newest ones. */
const most = 100;

const place = () => `editions_${ZELTO.store.getState().userSettings.user_id}`;

function stored(): [id: number, edition: number][] {
  try {
    const entries = JSON.parse(allowedLocalStore()?.getItem(place()) ?? "[]");
    return Array.isArray(entries) ? entries : [];
  } catch {
    return [];
  }
}

const without = (id: number) => stored().filter(([other]) => other !== id);
const write = (entries: [number, number][]) => put(allowedLocalStore(), place(), JSON.stringify(entries.slice(-most)));

/**
 * The edition of a post that an edit has begun with. While the edit waits, the post may be published by somebody else,
 * whose text its author has not seen.
 */
export const editionOfEdit = (id: number): number | undefined => stored().find(([other]) => other === id)?.[1];

export function rememberEdition(id: number, edition: number | undefined): void {
  if (edition !== undefined) write([...without(id), [id, edition]]);
}

export function forgetEdition(id: number): void {
  if (editionOfEdit(id) !== undefined) write(without(id));
}
