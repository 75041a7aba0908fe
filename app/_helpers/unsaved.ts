import { delay } from "es-toolkit";

/** Saves what somebody is writing. With `isLastChance` the window may be closed before any answer arrives. */
type Save = (isLastChance: boolean) => Promise<unknown>;

/** How long the end of a session waits for unsaved texts, in milliseconds. */
const patience = 3000;

const saves = new Set<Save>();

/** Registers `save` for texts that somebody is writing. It is called at the last chance to save them. */
export const saveInTime = (save: Save) => void saves.add(save);

/** Resolves when the service has answered, whatever it said. */
const saveAllNow = (isLastChance = false) => Promise.allSettled([...saves].map((save) => save(isLastChance)));

/** Call it before a session ends: a text that is saved later would belong to nobody, or to another member. */
export const saveBeforeLeaving = () => Promise.race([saveAllNow(), delay(patience)]);

// A window is hidden before it is closed. So is an app that a phone puts into the background and may end later.
document.addEventListener("visibilitychange", () => document.hidden && void saveAllNow(true));
