import { isByKey } from "app/_helpers/DomLibrarySetup/gestures";

const writing = "input, select, textarea, [contenteditable=true]";

/** What the last press asks for: to lead the keyboard to what opens, or only where it has lost its place. */
let lead: "always" | "whenLost" | "never" = "never";

type Ways = typeof import("./ways");
let ways: Ways | undefined;
let coming: Promise<void> | undefined;

/** The first key fetches the rest: who never uses one does without. From then on each step is done before the next key. */
function go(step: (ways: Ways) => void): void {
  if (ways) {
    step(ways);
    return;
  }
  coming ??= import("./ways").then((module) => {
    ways = module;
  });
  // In their order. Without the code the keyboard stays where the browser leaves it.
  coming.then(
    () => ways && step(ways),
    () => {
      coming = undefined;
    },
  );
}

function takeKey({ key, target }: KeyboardEvent): void {
  const isWriting = target instanceof Element && target.matches(writing);
  const opens = key === "Enter" || (key === " " && !isWriting);
  lead = opens ? "always" : "whenLost";
  const { activeElement } = document;
  // Now: a moment later it may be gone.
  const pane = activeElement?.closest("#navView, #postListView, #widePluginView")?.id;
  go((ways) => opens && activeElement && pane && ways.stayNear(activeElement, pane));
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
  if (lead === "never") return;
  const opener = lead === "always" ? document.activeElement : null;
  go((ways) => ways.followToPlace(route, opener));
}

export const focusTitle = () => go((ways) => ways.focusTitle());

/** Escape leads one step up, as a phone's button does: from a post to its row, to the title of the list, to the menu. */
export function stepUp({ target }: Pick<KeyboardEvent, "target">): void {
  if (target instanceof HTMLElement && !target.matches(writing)) go((ways) => ways.stepUp(target));
}
