import { html, type Markup } from "app/_helpers/html";

/** An address on a member's page. His e-mail settings write these anew when he changes what his page shows. */
export const emailField = (address: string): Markup =>
  html`<div class="profileLinkContainer"><a class="proValue rich sEmail" href="mailto:${address}" data-email="${address}">${address}</a></div>`;
