import { requestOrThrow } from "app/_helpers/request";
import type { MenuData } from "app/types/menu";

/** Changes go out one after the other, because each begins with the state that the one before it has left. */
let last: Promise<unknown> = Promise.resolve();

async function send(linkKey: string, isOn: boolean): Promise<void> {
  // The service toggles a star at every request, and another window may have set it already.
  const answer = await requestOrThrow<{ menu?: MenuData } | undefined>("/menu.json").catch(() => undefined);
  if (answer?.menu?.parents?.favoritesSection?.includes(linkKey) === isOn) return;
  await requestOrThrow("/favorites/1/menu.json", { method: "PUT", body: JSON.stringify({ linkKey }) });
}

/** Sets or removes the star of a menu's entry. */
export function saveStar(linkKey: string, isOn: boolean): Promise<void> {
  const saving = last.then(() => send(linkKey, isOn));
  last = saving.catch(() => {});
  return saving;
}
