import type { Markup } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { requestOrThrow } from "app/_helpers/request";
import { loadingAreaSection } from "app/_templates/client-main/training-overall/loadingAreaSection";
import jQuery from "jquery";

/** A screen that loads only one thing at a time. */
export interface Lockable {
  loadLock: boolean;
  /** Called after each request, for anything that had to wait for its end. */
  onFree?: () => void;
}

/**
 * Loads data from the service, and draws it into an element. The element stays empty if the answer has no data. A
 * request is ignored while another one is running.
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
    // The element may have been replaced by another screen by now.
    if (place.isConnected) jQuery(place).html(String(draw(answer ?? ({} as Answer)) ?? ""));
  } catch {
    loadFailed(place, () => fillPlace(screen, place, path, draw));
  } finally {
    screen.loadLock = false;
    screen.onFree?.();
  }
  // The focused field or button may have been drawn anew, and has then lost the focus.
  if (before && document.activeElement === document.body) document.getElementById(before)?.focus();
}

/** Loads the details of a row below its button, and removes those of all other rows. */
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
