import { delay } from "es-toolkit";

/** With `isLastChance` the window may be gone before any answer comes. */
type Save = (isLastChance: boolean) => Promise<unknown>;

/** Milliseconds for what is still being written. */
const patience = 3000;

const saves = new Set<Save>();

/** For what somebody is writing: `save` is called when it would be the last chance. */
export const saveInTime = (save: Save) => void saves.add(save);

/** Resolves when the service has answered, however it did. */
const saveAllNow = (isLastChance = false) => Promise.allSettled([...saves].map((save) => save(isLastChance)));

/** For who ends the session: what comes later belongs to nobody, or to another member. */
export const saveBeforeLeaving = () => Promise.race([saveAllNow(), delay(patience)]);

// A window that is closed is hidden first, and so is an app that a phone puts aside and may end later.
document.addEventListener("visibilitychange", () => document.hidden && void saveAllNow(true));
