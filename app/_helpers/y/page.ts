import { hideModal } from "app/_actions/modalActions";
import { openAddress, safeAddress } from "app/_helpers/addresses";
import { desktopShell } from "app/_helpers/desktopShell";
import { unmount } from "app/_helpers/mount";
import type { AppStore } from "app/_reducers/store";
import { flags, isDesktopApp, isIE9 } from "./platform";

// Looking up and marking elements

const byClass = (name: string) => document.getElementsByClassName(name);

export { byClass as class };

export const hasClass = (element: Element, name: string) => element.classList.contains(name);
export const addClass = (element: Element, name: string) => element.classList.add(name);
export const removeClass = (element: Element, name: string) => element.classList.remove(name);

export function forEachNodesOnClass(name: string, run: (element: Element) => void): void {
  for (const element of [...byClass(name)]) run(element);
}

// Where things are

export function isOutOfViewport(element: Element) {
  const box = element.getBoundingClientRect();
  const top = box.top < 0;
  const left = box.left < 0;
  const bottom = box.bottom > innerHeight;
  const right = box.right > innerWidth;
  return {
    top,
    left,
    bottom,
    right,
    any: top || left || bottom || right,
    all: top && left && bottom && right,
  };
}

export function isElementVisibleInViewPort(selector: string): boolean {
  const element = document.querySelector(selector);
  return element !== null && !isOutOfViewport(element).any;
}

/**
 * The box to scroll when the keyboard covers a field, and the box inside it that holds the field. Returns the page's
 * body when nothing around the field scrolls.
 */
export function getScrollParents(
  element: Element,
  countHidden = false,
): HTMLElement | { parent: Element; lastParent: Element | null } {
  const { position } = getComputedStyle(element);
  const scrolls = countHidden ? /auto|scroll|hidden/ : /auto|scroll/;
  let lastParent: Element | null = null;
  for (let parent = element.parentElement; parent && position !== "fixed"; parent = parent.parentElement) {
    const style = getComputedStyle(parent);
    if (position === "absolute" && style.position === "static") continue;
    const overflow = style.overflow + style.overflowY + style.overflowX;
    // The boxes of the rich-text editor scroll by themselves.
    if (scrolls.test(overflow) && !parent.getAttribute("class")?.startsWith("fr-")) return { parent, lastParent };
    lastParent = parent;
  }
  return document.body;
}

const widthOf = (id: string) => document.getElementById(id)?.offsetWidth ?? 0;

export function fixRightPaneWidth(selector = ""): void {
  const element = selector && document.querySelector<HTMLElement>(selector);
  if (!element) return;
  const panelIsShown = document.getElementById("mainPanel")?.style.opacity === "1";
  element.style.width = panelIsShown ? `${innerWidth - widthOf("navWrapper")}px` : "100%";
}

/** Panes over the whole main panel end at the window's edge, also beside a pinned menu. */
export function correctPluginFrameWidth(menuIsPinned: unknown): void {
  const besideMenu = menuIsPinned && flags.device !== "MOBILE";
  const width = `${besideMenu ? innerWidth - widthOf("navWrapper") : widthOf("mainPanel")}px`;
  for (const id of ["widePluginView", "memberManagementContainer"]) {
    const pane = document.getElementById(id);
    if (pane) pane.style.width = width;
  }
}

// Fading

export function unfade(element: HTMLElement): void {
  element.style.opacity = "1";
  element.style.visibility = "visible";
}

/** Fades an element out in ten steps, from the opacity that `unfade` gave. */
export function fadeOut(element: HTMLElement, time: number, done?: () => void): void {
  const opacity = Number(element.style.opacity);
  if (opacity > 0) {
    element.style.opacity = (opacity - 0.1).toFixed(2);
    setTimeout(fadeOut, time / 10, element, time, done);
    return;
  }
  element.style.visibility = "hidden";
  done?.();
}

// Files and the clipboard

export function downloadFile(address: string): void {
  if (!isDesktopApp()) openAddress(address);
  else if (safeAddress(address)) desktopShell.send("download-btn", { url: address });
}

/** Returns false when the browser refused. */
export function copyToClipboard(text: string): boolean {
  const before = document.activeElement as HTMLElement | null;
  const area = document.createElement("textarea");
  area.value = text;
  area.readOnly = true;
  // At the height of the visible part of the page, because selecting the text scrolls to it.
  area.style.cssText = `position: absolute; top: ${scrollY}px; left: -9999px`;
  document.body.append(area);
  area.select();
  try {
    return document.execCommand("copy");
  } catch {
    return false;
  } finally {
    area.remove();
    before?.focus({ preventScroll: true });
  }
}

// Changing the page

/** Runs a script of the app's own service. */
export function add_text_to_script_head(text: string, id?: string): void {
  const script = document.createElement("script");
  if (id) script.id = id;
  script.text = text;
  document.head.append(script);
}

export function add_html_string_to_head(markup: string, position: InsertPosition = "beforeend"): void {
  document.head.insertAdjacentHTML(position, markup);
}

/**
 * Replaces an element's content and returns the element to use from then on: outside the phone shell a copy takes the
 * old one's place.
 */
export function replaceHtml(element: HTMLElement, markup: string, className = ""): HTMLElement {
  const inPlace = flags.isNative || isIE9;
  const shown = inPlace ? element : (element.cloneNode(false) as HTMLElement);
  shown.innerHTML = markup;
  shown.className = className;
  if (!inPlace) element.replaceWith(shown);
  return shown;
}

export function unmountComponent(selector = "#wideScreenViewContent"): void {
  const element = document.querySelector(selector);
  if (element?.hasChildNodes()) unmount(element);
}

export const globalHideModal = (store: AppStore) => store.dispatch(hideModal());
