import jQuery from "jquery";

const seconds = 0.15;

/**
 * Opens or closes the list behind a "more" button. It opens a little to the left of the button and always within the
 * window; a tap anywhere else closes it.
 */
export function toggleDropdown(list: JQuery, button: JQuery, distance: number): void {
  const close = () => {
    button.attr("aria-expanded", "false");
    list.fadeOut(1000 * seconds);
  };
  if (list.is(":visible")) {
    close();
    return;
  }
  button.attr("aria-expanded", "true");
  list.css("display", "block");
  const frame = list.offsetParent().offset()?.left ?? 0;
  const furthest = innerWidth - (list.outerWidth() ?? 0) - 8;
  const left = Math.min((button.offset()?.left ?? 0) - distance, furthest);
  list
    .css("left", left - frame)
    .hide()
    .fadeIn(1000 * seconds);
  // The tap that opens it is still on its way up.
  setTimeout(() => {
    jQuery("#client").one("tap", ({ target }) => {
      if (![list, button].some((part) => part.get(0)?.contains(target as Element))) close();
    });
  });
}
