import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";

/** The button that opens the list of those who have read the post or comment above it. */
export function viewsButton(): Markup {
  const text = t("views");
  return html`<button type="button" class="whoViewBtn" aria-label="${text}"><i class="viewIcon fa fa-eye" aria-hidden="true"></i><span class="viewsCountMobile mobileCount"></span><span class="viewsCount">${text}</span></button>`;
}
