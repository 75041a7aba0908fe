import type { Markup } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { requestOrThrow } from "app/_helpers/request";
import { loadingAreaSection } from "app/_templates/client-main/training-overall/loadingAreaSection";
import jQuery from "jquery";

/** A screen that loads one thing at a time. */
export interface Lockable {
  loadLock: boolean;
}

/**
 * Asks the service for what belongs into a place, and draws it there; an answer that says nothing leaves it empty. Whatever
 * is asked for while the screen still loads is dropped.
 */
export async function fillPlace<Answer>(
  screen: Lockable,
  place: HTMLElement,
  path: string,
  draw: (answer: Answer) => Markup | undefined,
): Promise<void> {
  if (screen.loadLock) return;
  screen.loadLock = true;
  const before = document.activeElement?.id;
  jQuery(place).html(String(loadingAreaSection()));
  let show: () => void;
  try {
    const answer = await requestOrThrow<Answer>(path);
    show = () => jQuery(place).html(String(draw(answer) ?? ""));
  } catch {
    show = () => loadFailed(place, () => fillPlace(screen, place, path, draw));
  } finally {
    screen.loadLock = false;
  }
  show();
  // The field or button that was used has been drawn anew.
  if (before && document.activeElement === document.body)
    place.querySelector<HTMLElement>(`#${CSS.escape(before)}`)?.focus();
}
