const milliseconds = 150;

/** One list is open at a time. */
let closeOpened = () => {};

/**
 * Opens or closes the list behind a "more" button. It opens a little to the left of the button and always within the
 * window; a click anywhere else closes it, and so does Escape.
 */
export function toggleDropdown(list: JQuery, button: JQuery, distance: number): void {
  const isOpen = button.attr("aria-expanded") === "true";
  closeOpened();
  if (isOpen) return;

  const away = new AbortController();
  closeOpened = () => {
    closeOpened = () => {};
    away.abort();
    button.attr("aria-expanded", "false");
    list.fadeOut(milliseconds);
  };
  const isWithin = (target: EventTarget | null) =>
    [list, button].some((part) => part.get(0)?.contains(target as Element));
  // On its way down: some controls let no event come back up.
  const options = { capture: true, signal: away.signal };
  document.addEventListener("click", ({ target }) => isWithin(target) || closeOpened(), options);
  document.addEventListener("keydown", ({ key }) => key === "Escape" && closeOpened(), options);

  button.attr("aria-expanded", "true");
  list.stop(true, true).css("display", "block");
  const frame = list.offsetParent().offset()?.left ?? 0;
  const furthest = innerWidth - (list.outerWidth() ?? 0) - 8;
  const left = Math.min((button.offset()?.left ?? 0) - distance, furthest);
  list
    .css("left", left - frame)
    .hide()
    .fadeIn(milliseconds);
}
