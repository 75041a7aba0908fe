import { t } from "app/_helpers/translator";
import jQuery from "jquery";
import { html, type Markup } from "./html";

/**
 * Says in the place of a list or a pane that its content could not be fetched, and offers to try again or to do
 * something else. Without a text the usual words are shown. Component screens have `<LoadFailed>`.
 */
export function loadFailed(place: Element, retry: () => void, text?: string | Markup, button = "reload"): void {
  const notice = html`<div class="loadFailed" role="alert">
    <p>${text ?? t("encountered_error")}</p>
    <button type="button">${t(button)}</button>
  </div>`;
  jQuery(place).html(String(notice)).find("button").one("tap", retry);
}
