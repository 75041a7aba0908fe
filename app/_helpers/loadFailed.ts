import "app/_css/client-main/states.css";
import jQuery from "jquery";
import { html, type Markup } from "./html";

/**
 * Says in the place of a list or a pane that its content could not be fetched, and offers to try again. The text is what
 * happened; the usual words when left out. Component screens have `<LoadFailed>`.
 */
export function loadFailed(place: Element, retry: () => void, text?: string | Markup): void {
  const notice = html`<div class="loadFailed" role="alert">
    <p>${text ?? ZELTO.___.t("encountered_error")}</p>
    <button type="button">${ZELTO.___.t("reload")}</button>
  </div>`;
  jQuery(place).html(String(notice)).find("button").one("tap", retry);
}
