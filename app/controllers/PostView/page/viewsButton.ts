import { html, type Markup } from "app/_helpers/html";

/** Opens the list of those who have read what it stands below. */
export function viewsButton(): Markup {
  const text = ZELTO.___.t("views");
  return html`<button type="button" class="whoViewBtn" aria-label="${text}"><i class="viewIcon fa fa-eye" aria-hidden="true"></i><span class="viewsCountMobile mobileCount"></span><span class="viewsCount">${text}</span></button>`;
}
