/*
 * Draws the e-mail settings in two layers: a box, and inside its table one row for each address.
 * Calls to drawAddresses build the box only if the table is not there yet, then work out each
 * row's marks from the settings and replace the rows as a whole.
 */
import "app/_css/settings/pane.css";
import "app/_css/settings/email.css";
import { registerTemplates, render } from "app/_helpers/render";
import emailRowsTemplate from "app/_templates/settings/emailRowsTemplate.html?raw";
import emailSettingsTemplate from "app/_templates/settings/emailSettingsTemplate.html?raw";
import type { EmailSettings } from "app/types/people";
import jQuery from "jquery";
import { isShown } from "./addresses";

registerTemplates({ emailSettingsTemplate, emailRowsTemplate });

/** Draws the box without its addresses. They are drawn separately, so that a text that is being typed stays. */
export function drawBox(place: Element): void {
  jQuery(place).html(render("emailSettingsTemplate"));
}

export function drawAddresses(place: Element, settings: Partial<EmailSettings>): void {
  const { addresses = [], email_primary, email_corporate } = settings;
  if (!place.querySelector("#emailTable")) drawBox(place);
  const rows = addresses.map((address) => ({
    ...address,
    isPrimary: address.email === email_primary,
    isCorporate: address.email === email_corporate,
    isShown: isShown(settings, address),
  }));
  const table = jQuery(place).find("#emailTable tbody");
  // Replacing the rows removes the focused control, so its aria-label is kept to find its
  // successor. Without this, a keyboard user would lose their place at each redraw.
  const focused = table.find(":focus").attr("aria-label");
  table.html(render("emailRowsTemplate", { rows }));
  if (focused)
    table
      .find("[aria-label]")
      .filter((_, each) => each.getAttribute("aria-label") === focused)
      .trigger("focus");
}
