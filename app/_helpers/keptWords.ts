import { put, sessionStore } from "app/_helpers/y/storage";

/**
 * What somebody is writing, until the service has it: it waits in this window's own storage while the page starts anew or its
 * session ends, and comes back to the member who wrote it. A window may see several members.
 */
export function keptWords<Words>(kind: string) {
  const place = () => `${kind}_${ZELTO.store.getState().userSettings.user_id}`;
  const all = (): Record<string, Words> => JSON.parse(sessionStore()?.getItem(place()) ?? "{}");
  return {
    all,
    /** Without words nothing waits there any more. */
    keep(key: string, words?: Words): void {
      const kept = all();
      if (words === undefined && !(key in kept)) return;
      put(sessionStore(), place(), JSON.stringify({ ...kept, [key]: words }));
    },
  };
}
