import { isByKey } from "app/_helpers/DomLibrarySetup/gestures";

const writing = "input, select, textarea, [contenteditable=true]";

/**
 * Whether the focus moves to the screen that opens: always, only if it has lost its place, or never. The last press
 * decides.
 */
let lead: "always" | "whenLost" | "never" = "never";

type Ways = typeof import("./ways");
let ways: Ways | undefined;
let coming: Promise<void> | undefined;

/**
 * Runs a step. The first key press fetches the code for it, which members without a keyboard never need. Once it is
 * there, each step is done before the next key.
 */
function go(step: (ways: Ways) => void): void {
  if (ways) {
    step(ways);
    return;
  }
  coming ??= import("./ways").then((module) => {
    ways = module;
  });
  // The waiting steps run in their order. If the code cannot be fetched, the focus stays where the browser leaves it.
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
  // The pane is looked up now, because the element may be gone a moment later.
  const pane = activeElement?.closest("#navView, #postListView, #widePluginView")?.id;
  go((ways) => opens && activeElement && pane && ways.stayNear(activeElement, pane));
}

function takePointer(): void {
  lead = "never";
}

/** Screen readers press buttons without a key event. */
function takeClick(event: MouseEvent): void {
  if (event.isTrusted && isByKey(event)) lead = "always";
}

window.addEventListener("keydown", takeKey, true);
window.addEventListener("pointerdown", takePointer, true);
window.addEventListener("click", takeClick, true);

/** Called when the panes are in the route's layout. Members who came there by a key find the focus at its heading. */
export function followToPlace(route: string): void {
  if (lead === "never") return;
  const opener = lead === "always" ? document.activeElement : null;
  go((ways) => ways.followToPlace(route, opener));
}

export const focusTitle = () => go((ways) => ways.focusTitle());

/**
 * Escape moves the focus one step up, as a phone's button does: from a post to its row, to the title of the list, to
 * the menu.
 */
export function stepUp({ target }: Pick<KeyboardEvent, "target">): void {
  if (target instanceof HTMLElement && !target.matches(writing)) go((ways) => ways.stepUp(target));
}
