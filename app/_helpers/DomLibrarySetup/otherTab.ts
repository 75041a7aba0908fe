import { isInShell } from "app/_helpers/y/platform";

/** Whether a click on a link asks the browser for another tab or window. Shells have none. */
export function opensAnotherTab(click: Partial<MouseEvent>, target: Element): boolean {
  const isAsked = Boolean(click.ctrlKey || click.metaKey || click.shiftKey) && !isInShell();
  return isAsked && target.closest("a[href], area[href]") !== null;
}
