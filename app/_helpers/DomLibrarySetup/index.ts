/**
 * What the whole page needs of the DOM library. Gestures and the additions to element sets come with the signed-in
 * shell: see `gestures` and `elements`.
 */
import jQuery from "jquery";
import { opensAnotherTab } from "./otherTab";
import "./requests";

declare global {
  interface Window {
    $: typeof jQuery;
    jQuery: typeof jQuery;
  }
}

// Templates and plug-in code use the library as a global of the page.
window.$ = jQuery;
window.jQuery = jQuery;

// Links never navigate by themselves: screens act on "tap" or on handlers of their own. In the capture phase, so that
// no handler can keep the click from getting here. A click that opens another tab is the browser's, and no handler's.
document.addEventListener(
  "click",
  (event) => {
    if (!(event.target instanceof Element)) return;
    if (opensAnotherTab(event, event.target)) event.stopImmediatePropagation();
    else if (event.target.closest("a, area")) event.preventDefault();
  },
  true,
);

// A window that comes back may have got another keyboard, zoom or screen meanwhile: layouts measure again.
for (const change of ["focus", "blur"]) {
  window.addEventListener(change, () => window.dispatchEvent(new Event("resize")));
}
