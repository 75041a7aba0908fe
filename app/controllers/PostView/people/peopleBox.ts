import { html, type Markup } from "app/_helpers/html";
import { closePopup, openPopup } from "app/_helpers/popup";
import { t } from "app/_helpers/translator";
import jQuery from "jquery";

export interface PeopleBox {
  /** The line above the names: a title, or tabs. */
  head: HTMLElement;
  /** The scrolling element for the names. `listInPages` fills it page by page. */
  names: HTMLElement;
  /** Aborted when the box closes. */
  signal: AbortSignal;
}

const narrowest = 280;
const highest = 360;
/** With this much room below the button the box opens there, where people look for it. */
const enough = 240;
const gap = 4;
const edge = 8;

/** A member's name, which links to their page. `more` comes after the name. */
export const personRow = (userId: number | string, name: string, more: unknown = "", className = ""): Markup =>
  html`<a class="appLink pWName ${className}" href="/members/${userId}/profiles"><span>${name}</span>${more}</a>`;

/** Places the box within the page: below the button, or above it if there is too little room below and more above. */
function placeBox(box: HTMLElement, button: HTMLElement, page: HTMLElement): void {
  const frame = page.getBoundingClientRect();
  const view = (page.closest(".scrollablePadB") ?? document.documentElement).getBoundingClientRect();
  const { top, bottom, left, width } = button.getBoundingClientRect();
  const ownWidth = Math.min(Math.max(width, narrowest), frame.width - 2 * edge);
  const below = Math.min(view.bottom, innerHeight) - bottom;
  const above = top - Math.max(view.top, 0);
  const isBelow = below >= enough || below >= above;
  jQuery(box).css({
    width: ownWidth,
    left: Math.max(edge, Math.min(left, frame.right - edge - ownWidth) - frame.left),
    [isBelow ? "top" : "bottom"]: isBelow ? bottom - frame.top + gap : frame.bottom - top + gap,
    maxHeight: Math.min(highest, Math.max(isBelow ? below : above, enough / 2) - 2 * gap),
  });
}

/**
 * Opens a box over the post with the people behind a button, such as those who like the post. `name` is the id and
 * class of the box; those of its parts begin with it. A second tap on the button closes the box, and returns nothing.
 */
export function openPeopleBox(button: HTMLElement, name: string, title: unknown = ""): PeopleBox | undefined {
  const isOpen = button.getAttribute("aria-expanded") === "true";
  closePopup();
  const page = button.closest<HTMLElement>("#postContainer, #historyModalContainer");
  if (isOpen || !page) return undefined;
  const markup = html`<div id="${name}" class="peopleBox ${name}">
    <div class="peopleBoxTop">
      <div class="peopleBoxHead">${title}</div>
      <button type="button" id="${name}X" class="peopleBoxClose ${name}X" aria-label="${t("cancel_send")}"><i class="fa fa-times" aria-hidden="true"></i></button>
    </div>
    <div id="${name}Names" class="peopleBoxNames ${name}Names"></div>
  </div>`;
  const box = jQuery(String(markup)).appendTo(page);
  const [element, head, names] = [box, box.find(".peopleBoxHead"), box.find(".peopleBoxNames")].map(([one]) => one);
  if (!element || !head || !names) return undefined;
  placeBox(element, button, page);
  box.find(".peopleBoxClose").on("tap", closePopup);
  const closing = new AbortController();
  openPopup(element, button, () => {
    closing.abort();
    box.remove();
  });
  return { head, names, signal: closing.signal };
}
