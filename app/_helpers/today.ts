const days = new EventTarget();
const longestWait = 60_000;

/** A day is told after its first moment: only then is late what was due on it. */
const present = () => new Date(Date.now() - 1);

let day = present().toDateString();
let timer: ReturnType<typeof setTimeout>;

/** The present day, by the clock of this device. Its text only serves to be compared. */
export const today = () => day;

/** Calls `tell` whenever a day has ended, until the returned function is called. */
export function followDay(tell: () => void): () => void {
  days.addEventListener("end", tell);
  return () => days.removeEventListener("end", tell);
}

function look(): void {
  clearTimeout(timer);
  const now = present();
  // Timers stand still while a computer sleeps, so no wait is as long as a day may be.
  timer = setTimeout(look, Math.min(new Date(now).setHours(24, 0, 0, 0) - now.getTime(), longestWait));
  if (day === now.toDateString()) return;
  day = now.toDateString();
  days.dispatchEvent(new Event("end"));
}

look();
document.addEventListener("visibilitychange", look);
