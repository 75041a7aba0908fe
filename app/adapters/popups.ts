/**
 * The libraries add their calendars and small forms to the page itself, outside of any dialog. An open dialog that
 * keeps the focus inside would take it back from them, so it must not notice that they have it.
 */
document.body.addEventListener("focusin", (event) => {
  if ((event.target as Element).closest(".vc, .jodit-popup")) event.stopPropagation();
});
