import { isByKey } from "app/_helpers/DomLibrarySetup/gestures";
import type { Lead } from "./ways";

const writing = "input, select, textarea, [contenteditable=true]";

let lead: Lead = "never";

/** The first press fetches the rest: who never uses a key does without. */
function go(step: (ways: typeof import("./ways")) => void): void {
  import("./ways").then(step, () => {});
}

function takeKey({ key, target }: KeyboardEvent): void {
  const isWriting = target instanceof Element && target.matches(writing);
  const opens = key === "Enter" || (key === " " && !isWriting);
  lead = opens ? "always" : "whenLost";
  const { activeElement } = document;
  // Now: a moment later it may be gone.
  const pane = activeElement?.closest("#navView, #postListView, #widePluginView")?.id;
  if (opens && activeElement && pane) go((ways) => ways.stayNear(activeElement, pane));
}

function takePointer(): void {
  lead = "never";
}

/** Screen readers press without a key. */
function takeClick(event: MouseEvent): void {
  if (event.isTrusted && isByKey(event)) lead = "always";
}

window.addEventListener("keydown", takeKey, true);
window.addEventListener("pointerdown", takePointer, true);
window.addEventListener("click", takeClick, true);

/** The panes stand as the route wants them: whoever has come there by a key finds the keyboard at its heading. */
export function followToPlace(route: string): void {
  if (lead !== "never") go((ways) => ways.followToPlace(route, lead));
}

export const focusTitle = () => go((ways) => ways.focusTitle());

/** Escape leads one step up, as a phone's button does: from a post to its row, to the title of the list, to the menu. */
export function stepUp({ target }: Pick<KeyboardEvent, "target">): void {
  if (target instanceof HTMLElement && !target.matches(writing)) go((ways) => ways.stepUp(target));
}
