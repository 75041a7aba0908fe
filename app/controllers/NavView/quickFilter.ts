/*
 * Filters the drawn menu by the typed text: the menu is hidden, and copies of the matching entries
 * are shown in `#leftNavAutoSearch`. The text in the field is the only state, so `doFilter` can
 * run again at any time, as `OlderMenu` makes it do after each drawing. The handlers here become
 * part of that class's own.
 */
import { html } from "app/_helpers/html";
import jQuery from "jquery";

const fadeTime = 150;

/** The name of an entry, without the text of its marks. */
const nameOf = (link: Element) => jQuery(link).clone().children().remove().end().text().toLowerCase();

const noMatch = (text: string) => html`<div id="leftNavNo">No matches found for &#8220;${text}&#8221;<br>
  <a class="appLink" id="leftSearchP" href="/search?q=${encodeURIComponent(text.toLowerCase())}">Search in posts &raquo;</a></div>`;

/** Shows only the entries whose names contain the typed text. */
export function doFilter(): void {
  const text = String(jQuery("#leftNavAuto").val() ?? "");
  // Completes fades that are still running, so that quick typing does not leave the menu half
  // visible.
  const links = jQuery("#leftNavLinks").stop(true, true);
  const clear = jQuery("#leftNavX").stop(true, true);
  const results = jQuery("#leftNavAutoSearch");
  if (!text) {
    results.empty();
    links.fadeIn(fadeTime);
    clear.fadeOut(fadeTime);
    return;
  }
  links.hide();
  clear.fadeIn(fadeTime).css("display", "inline");
  const found = links.find(".navLink").filter((_, link) => nameOf(link).includes(text.toLowerCase()));
  results.html(
    String(html`${found.length === 0 && noMatch(text)}<button type="button" id="leftNavClear">Show All</button>`),
  );
  // Must follow `html`, which would otherwise replace the copies. They need no handlers of their
  // own, because `OlderMenu` handles taps on entries in the results too.
  results.prepend(found.clone());
}

export function clearOut(): void {
  // Setting the value from code fires no input event, so the filter has to be run by hand.
  jQuery("#leftNavAuto").val("");
  doFilter();
}

/** Opens the search for the typed text, unless the tap on the link has already done so. */
export function doSearch(event: JQuery.TriggeredEvent): void {
  // This removes the tapped link from the page, but the event still holds the element, so its
  // address can be read afterwards.
  clearOut();
  const address = event.currentTarget.getAttribute("href");
  if (!event.isDefaultPrevented()) ZELTO.appRouter.navigate(address, { trigger: true });
}

export function openAndFocus(): void {
  ZELTO.leftQuickNav.freezeOpen();
  jQuery("#leftNavAuto").trigger("focus");
}

export const handlers = {
  "input #leftNavAuto": doFilter,
  "focusin #leftNavAuto": () => ZELTO.leftQuickNav.freezeOpen(),
  "focusout #leftNavAuto": () => ZELTO.leftQuickNav.unFreeze(),
  "submit #leftNavQuickBox": (event: JQuery.TriggeredEvent) => event.preventDefault(),
  "tap #searchMenuIcon": openAndFocus,
  "tap #leftNavX, #leftNavClear": clearOut,
  "tap #leftSearchP": doSearch,
};
