import { loadFailed } from "app/_helpers/loadFailed";
import { t } from "app/_helpers/translator";
import { errorMsg, id } from "app/_helpers/y/feedback";
import { reload } from "app/_helpers/y/session";

/**
 * Says that code which a member needs could not be fetched, and offers to load the page again: a new release has removed
 * the files of the old one. Without a place, a toast says so; without a network it says that. Component screens have `<LoadFailed>`.
 */
export function partMissing(place?: Element | null): void {
  if (!place && !navigator.onLine) {
    errorMsg(t("weak_network_signal"));
    return;
  }
  const text = t("part_not_loaded");
  if (!place) errorMsg(text, Number.POSITIVE_INFINITY);
  const box = place ?? id("errorMsgTxt");
  if (box) loadFailed(box, reload, text);
}
