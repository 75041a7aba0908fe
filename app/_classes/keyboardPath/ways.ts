import { flags, MOBILE } from "app/_helpers/y/platform";

/** The pane whose heading a member reads first, by route. For all other routes it is the title bar. */
const panes: Record<string, string | undefined> = {
  viewPost: "postView",
  members: "postView",
  loopDetailsView: "infoView",
  subscribeSettings: "infoView",
  notificationSettings: "infoView",
  searchSplash: "infoView",
};

/** The route of a member's page, which moves the focus itself once it is drawn. */
const comesLater = "memberProfile";

const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true });

function isLost(element: Element | null): boolean {
  return !element || element === document.body || Boolean(element.closest("[inert]")) || !isShown(element);
}

/** Whether the loader covers posts and information: the content under it is still that of the former place. */
const isAwaited = () => document.getElementById("postLoading")?.style.zIndex === "20";

const titleBar = () => (ZELTO.wideScreenView.visible ? "widePluginView" : "headerBarSection");

function headingIn(pane: string): HTMLElement | undefined {
  const headings = document.getElementById(pane)?.querySelectorAll<HTMLElement>("h1, h2, #wideScreenIFrame");
  return [...(headings ?? [])].find(isShown);
}

/** The comment that a post has led its reader to meanwhile. It is led to once. */
function newCommentIn(pane: string): HTMLElement | null | undefined {
  const comment = document.getElementById(pane)?.querySelector<HTMLElement>("[id^=comment][autofocus]");
  comment?.removeAttribute("autofocus");
  return comment;
}

function focus(element: HTMLElement): void {
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
}

let watch = new AbortController();

/** Calls `look` after every change of the page, until the member does something else. */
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

/** Whether two elements are the same one. It may have been drawn anew meanwhile, so its id and its address count too. */
const isSame = (element: Element | null, other: Element | null) =>
  element === other ||
  ["id", "href"].some(
    (name) => element?.getAttribute(name) && element.getAttribute(name) === other?.getAttribute(name),
  );

/**
 * Moves the focus to the heading of the new place, which may be drawn late and more than once. If the member has moved
 * the focus meanwhile, it stays there.
 */
export function followToPlace(route: string, opener: Element | null): void {
  watch.abort();
  if (route === comesLater) return;
  // The panes move a moment after the address has changed.
  lookOnChanges(50, () => {
    const { activeElement } = document;
    // The results follow each filter, and the member goes on to the next one.
    if (activeElement?.closest("#searchTrayContainer")) return;
    if (isAwaited() || !(isSame(activeElement, opener) || isLost(activeElement))) return;
    const pane = panes[route] ?? titleBar();
    const place = newCommentIn(pane) ?? headingIn(pane);
    if (place) focus(place);
  });
}

/**
 * A pressed element may disappear without a change of the address, and the focus with it. Then the focus moves to a
 * place nearby.
 */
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
