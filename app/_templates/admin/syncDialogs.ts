import { t } from "app/_helpers/translator";
import "app/_css/admin/sync-dialogs.css";
import { html, type Markup } from "app/_helpers/html";
import type { SyncResult } from "app/types/directorySync";

const dialog = (id: string, heading: string, content: Markup) => html`<div id="${id}" class="syncDialog">
  <h2>${heading}</h2>
  ${content}
</div>`;

const button = (id: string, key: string) => html`<button type="button" id="${id}" class="button">${t(key)}</button>`;
const link = (id: string, key: string) => html`<button type="button" id="${id}" class="linkButton">${t(key)}</button>`;

/** Tells the result of a save. After a new server the dialog offers to set up its sync. */
export function resultDialog({ type, success, msgBody, passed, edit }: SyncResult): Markup {
  const goesOn = type === "Auth" && passed && !edit;
  const buttons = goesOn
    ? html`${button("adModalButtonConfirm", "confirm")}${link("adModalLink", "sync_later")}`
    : button("adModalButtonClose", "got_it");
  return dialog("adModal", t("sync_modal_header", { type, success }), html`<p>${msgBody}</p>${buttons}`);
}

export const confirmDialog = (): Markup =>
  dialog(
    "syncConfirmModal",
    t("confirm_authentication_type"),
    html`<p>${t("auth_type_confirm_body")}</p>
      ${button("syncConfirmModalConfirm", "confirm")}${link("syncConfirmModalLink", "cancel")}`,
  );

/** Asks for a directory attribute and its profile field. Browsers and password managers must not fill in the name. */
export const attributeDialog = (): Markup =>
  dialog(
    "attributeModal",
    t("attribute_setup"),
    html`<label for="adAttributeName">${t("ad_attribute_name")}</label>
      <input id="adAttributeName" type="text" name="fakeinputoverride" autocomplete="new-input" data-lpignore="true">
      <label for="uaAttributeModalDropdown">${t("brevanta_profile_field")}</label>
      <input id="uaAttributeModalDropdown" autocomplete="nope">
      ${button("uAButtonConfirm", "confirm")}`,
  );
