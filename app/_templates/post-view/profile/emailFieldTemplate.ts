import { html, type Markup } from "app/_helpers/html";

/**
 * An address on a member's page. The e-mail settings draw the addresses anew when the member changes which ones are
 * shown.
 */
export const emailField = (address: string): Markup =>
  html`<div class="profileLinkContainer"><a class="proValue rich sEmail" href="mailto:${address}" data-email="${address}">${address}</a></div>`;
