import type { Markup } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { requestOrThrow } from "app/_helpers/request";
import { loadingAreaSection } from "app/_templates/client-main/training-overall/loadingAreaSection";
import jQuery from "jquery";

/** A screen that loads one thing at a time. */
export interface Lockable {
  loadLock: boolean;
  /** Runs after each load, for what had to wait for its end. */
  onFree?: () => void;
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
  try {
    const answer = await requestOrThrow<Answer>(path);
    // The member may have gone on meanwhile: another screen stands there now.
    if (place.isConnected) jQuery(place).html(String(draw(answer ?? ({} as Answer)) ?? ""));
  } catch {
    loadFailed(place, () => fillPlace(screen, place, path, draw));
  } finally {
    screen.loadLock = false;
    screen.onFree?.();
  }
  // The field or button that was used has been drawn anew.
  if (before && document.activeElement === document.body) document.getElementById(before)?.focus();
}

/** Shows what the button of a row opens, and closes it in all other rows. */
export async function fillDetails<Answer>(
  screen: Lockable,
  button: HTMLElement,
  holderClass: string,
  path: string,
  draw: (answer: Answer) => Markup | undefined,
): Promise<void> {
  const [holder] = jQuery(button).closest("li").children(`.${holderClass}`);
  if (!holder || screen.loadLock) return;
  jQuery(`.${holderClass}`).empty();
  await fillPlace(screen, holder, path, draw);
}
