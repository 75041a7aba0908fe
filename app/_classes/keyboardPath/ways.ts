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

/** By its id as well: it may have been drawn anew meanwhile. */
const isSame = (element: Element | null, other: Element | null) =>
  element === other || Boolean(element?.id && element.id === other?.id);

/** The heading may come late, and be drawn more than once. Whoever has gone on from where he was stays there. */
export function followToPlace(route: string, opener: Element | null): void {
  watch.abort();
  if (route === comesLater) return;
  // The panes change places a moment after the address.
  lookOnChanges(50, () => {
    const { activeElement } = document;
    if (isAwaited() || !(isSame(activeElement, opener) || isLost(activeElement))) return;
    const pane = panes[route] ?? titleBar();
    const heading = headingIn(pane);
    if (!heading) return;
    // The search's tray stays open beside its results, but lies over what is opened from there.
    if (pane !== "headerBarSection") ZELTO.searchView.closeTray();
    focus(heading);
  });
}

/** What is pressed may take itself away under the same address, and give the keyboard to nobody. */
export function stayNear(pressed: Element, pane: string): void {
  lookOnChanges(200, () => {
    if (isShown(pressed) || document.activeElement !== document.body) return;
    if (pane === "navView") focusMenu();
    else focusTitle();
  });
}

const focusMenu = () => document.querySelector<HTMLElement>("#navView input")?.focus();

export function focusTitle(): void {
  const title = headingIn(titleBar());
  if (title) focus(title);
}

/** The row of the open post. */
function openRow(): HTMLElement | null {
  return document.querySelector(`#postListView .postListSelected a, #p${ZELTO.postListView.openPostId} a`);
}

export function stepUp(target: HTMLElement): void {
  if (target.closest("#postView, #infoView")) {
    const row = openRow();
    if (flags.device === MOBILE) ZELTO.tweens.onList();
    if (row && isShown(row)) row.focus();
    else focusTitle();
  } else if (target.closest("#postListView")) {
    focusTitle();
  } else if (target.matches("#mainPanel h1")) {
    focusMenu();
  }
}
