import { isByKey } from "app/_helpers/DomLibrarySetup/gestures";
import { flags, MOBILE } from "app/_helpers/y/platform";

/** What a member reads first of what has opened, beside the pane that covers all others. */
const panes: Record<string, string | undefined> = {
  viewPost: "postView",
  members: "postView",
  loopDetailsView: "infoView",
  subscribeSettings: "infoView",
  notificationSettings: "infoView",
  searchSplash: "infoView",
};

/** The page of a member says so itself once it is there. */
const comesLater = "memberProfile";

const writing = "input, select, textarea, [contenteditable=true]";

/** What the last press asks for: to lead the keyboard to what opens, or only where it has lost its place. */
let lead: "always" | "whenLost" | "never" = "never";

function takeKey({ key, target }: KeyboardEvent): void {
  const isWriting = target instanceof Element && target.matches(writing);
  const opens = key === "Enter" || (key === " " && !isWriting);
  lead = opens ? "always" : "whenLost";
  if (opens) stayOnScreen(document.activeElement);
}

window.addEventListener("keydown", takeKey, true);
window.addEventListener(
  "pointerdown",
  () => {
    lead = "never";
  },
  true,
);
// Screen readers press without a key.
window.addEventListener(
  "click",
  (event) => {
    if (event.isTrusted && isByKey(event)) lead = "always";
  },
  true,
);

const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true });

function isLost(element: Element | null): boolean {
  return !element || element === document.body || Boolean(element.closest("[inert]")) || !isShown(element);
}

/** The loader that lies over posts and information: what stands under it is still that of the place before. */
const isAwaited = () => document.getElementById("postLoading")?.style.zIndex === "20";

const titleBar = () => (ZELTO.wideScreenView.visible ? "widePluginView" : "headerBarSection");

function headingIn(pane: string): HTMLElement | undefined {
  const headings = document.getElementById(pane)?.querySelectorAll<HTMLElement>("h1, h2, #wideScreenIFrame");
  return [...(headings ?? [])].find(isShown);
}

function focus(element: HTMLElement): void {
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
}

let watch = new AbortController();

/** Looks after every change of the page until the member does something else. */
function lookOnChanges(delay: number, look: () => void): void {
  watch.abort();
  watch = new AbortController();
  const { signal } = watch;
  let isLookingSoon = false;
  const lookSoon = () => {
    if (isLookingSoon) return;
    isLookingSoon = true;
    setTimeout(() => {
      isLookingSoon = false;
      if (!signal.aborted) look();
    }, delay);
  };
  const observer = new MutationObserver(lookSoon);
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ["class", "style", "inert"] });
  signal.addEventListener("abort", () => observer.disconnect());
  for (const press of ["keydown", "pointerdown"])
    window.addEventListener(press, () => watch.abort(), { capture: true, signal });
  lookSoon();
}

/**
 * Whoever has opened a place by a key finds the keyboard at its heading, as soon as that stands there. It may be drawn more
 * than once.
 */
export function followToPlace(route: string): void {
  watch.abort();
  if (lead === "never" || route === comesLater) return;
  const before = lead === "always" ? document.activeElement : null;
  // The panes change places a moment after the address.
  lookOnChanges(50, () => {
    const { activeElement } = document;
    if (isAwaited() || (activeElement !== before && !isLost(activeElement))) return;
    const heading = headingIn(panes[route] ?? titleBar());
    if (heading) focus(heading);
  });
}

/** A screen that changes under the same address may take the pressed button away, and give the keyboard to nobody. */
function stayOnScreen(pressed: Element | null): void {
  if (!pressed?.closest("#mainPanel")) return;
  lookOnChanges(200, () => {
    if (!pressed.isConnected && document.activeElement === document.body) focusTitle();
  });
}

export function focusTitle(): void {
  const title = headingIn(titleBar());
  if (title) focus(title);
}

/** The row of the open post. */
function openRow(): HTMLElement | null {
  return document.querySelector(`#postListView .postListSelected a, #p${ZELTO.postListView.openPostId} a`);
}

/** Escape leads one step up, as a phone's button does: from a post to its row, to the title of the list, to the menu. */
export function stepUp(event: Pick<KeyboardEvent, "target">): void {
  const { target } = event;
  if (!(target instanceof HTMLElement) || target.matches(writing)) return;
  if (target.closest("#postView, #infoView")) {
    const row = openRow();
    if (flags.device === MOBILE) ZELTO.tweens.onList();
    if (row && isShown(row)) row.focus();
    else focusTitle();
  } else if (target.closest("#postListView")) {
    focusTitle();
  } else if (target.matches("#mainPanel h1")) {
    document.querySelector<HTMLElement>("#navView input")?.focus();
  }
}
