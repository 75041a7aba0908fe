/**
 * The kits hang their calendars and small forms into the page itself. A dialog that keeps the keyboard to itself would
 * take it back from them, so it does not hear that they have it.
 */
document.body.addEventListener("focusin", (event) => {
  if ((event.target as Element).closest(".vc, .jodit-popup")) event.stopPropagation();
});
