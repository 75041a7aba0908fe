import type { SwitchedSession } from "app/types/signIn";
import { requestOrThrow } from "./request";
import { saveBeforeLeaving } from "./unsaved";
import { clearCookies, getCookie, reload, setCookie } from "./y/session";

/** The keys of the member's own session, while they act as another one. */
const wayBack = ["original_shared_key", "original_session_key", "original_user_id"] as const;

export const isActing = (): boolean => getCookie("original_shared_key") !== false;

const storedValues = (names: readonly string[]) =>
  names.map((name) => `&${name}=${encodeURIComponent(getCookie(name) || "")}`).join("");

/** A page switches once: the switch ends it. */
let isSwitching = false;

/**
 * Starts the page anew as the member whose keys the answer brings. Without both keys in it everything stays as it is,
 * and the new page belongs to the same member as before.
 */
async function goOnWith(address: string, keep: (session: SwitchedSession) => void): Promise<void> {
  if (isSwitching) return;
  isSwitching = true;
  try {
    // Unsaved texts belong to the member who wrote them.
    await saveBeforeLeaving();
    const session = await requestOrThrow<SwitchedSession | undefined>(address);
    if (session?.shared_key && session.session_key) keep(session);
  } catch {
    // After a failure the new page still belongs to the same member as before.
  }
  reload();
}

function storeKeys({ shared_key, session_key }: SwitchedSession): void {
  setCookie("session_key", session_key);
  setCookie("shared_key", shared_key);
}

/**
 * Forgets the original session. Signing in always starts one of the member's own, even if the last session ended while
 * somebody acted as another member.
 */
export const forgetActing = (): void => clearCookies([...wayBack]);

/** The page starts anew as this member. `parameters` join the address: "&isNative=1". */
export const actAs = (userId: string, parameters = ""): Promise<void> =>
  goOnWith(`/su/${userId}/sessions/0.json?no_location_forward=1${parameters}`, (session) => {
    clearCookies(["shared_key", "session_key"]);
    // Somebody who switches again, to a third member, still returns to their own session.
    if (session.original_session_key) for (const name of wayBack) setCookie(name, String(session[name] ?? ""));
    storeKeys(session);
  });

/** The keys of the original session as parameters of an address, so that the service knows the way back too. */
export const ownSession = (): string => (isActing() ? storedValues(wayBack) : "");

/** The page starts anew with the member's own session. `traces` are cookies that are deleted with the keys. */
export const returnToSelf = (traces: string[] = []): Promise<void> =>
  goOnWith(`/exit/1/sessions/0.json?no_location_forward=1${storedValues(wayBack.slice(0, 2))}`, (session) => {
    clearCookies([...wayBack, "session_key", "shared_key", ...traces]);
    storeKeys(session);
  });
