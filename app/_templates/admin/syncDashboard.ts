/*
 * Builds the markup of the directory sync pages: the lists of sign-in servers and syncs, the form
 * that creates or edits one, and the section of attribute mappings. Both kinds of record are first
 * brought to the common shape Item, so one set of functions draws either list. No clicks are
 * handled here; the buttons of a row carry what a handler needs as data attributes. The body of
 * the form and the list of attributes start as empty elements.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { AuthServer, SyncSetting, UserAttributeMapping } from "app/types/directorySync";

export type ListName = "auth" | "sync";

/** A row of either list: a sign-in server or a sync. */
interface Item {
  /**
   * A server_id or a sync_setting_id, so it identifies a record only together with the name of its
   * list.
   */
  id: number;
  title: string;
  type: string;
  activity: string;
  isActive: boolean;
  /** The button of the row beside "edit". */
  action?: "start" | "pause";
}

/**
 * A missing or empty name falls back to the type. A server without users has an empty activity and
 * counts as inactive. It gets no action, so "edit" is the one button its row can have.
 */
const serverItem = ({ server_id: id, name, type, user_count }: AuthServer): Item => ({
  id,
  title: name || type,
  type,
  activity: user_count ? `${user_count} Users` : "",
  isActive: Boolean(user_count),
});

/**
 * The action is the opposite of the present state: an active sync can be paused, any other can be
 * started.
 */
const syncItem = ({ sync_setting_id: id, name, type, last_time_run, active }: SyncSetting): Item => ({
  id,
  title: name || type,
  type,
  activity: last_time_run ? `Last Activity: ${last_time_run}` : "",
  isActive: Boolean(active),
  action: active ? "pause" : "start",
});

/** The icons of a row's buttons, by the keys of their phrases. */
const actions = { start: "fa-play", pause: "fa-pause", edit: "fa-pencil" };

/**
 * The title is part of the aria-label because the same button occurs in several rows, and the bare
 * action wouldn't tell them apart.
 */
const control = (action: keyof typeof actions, list: ListName, { title, type }: Item) => {
  const label = t(action);
  return html`<button type="button" class="controlButton iconButton" data-action="${action}" data-list="${list}" data-type="${type}" title="${label}" aria-label="${label} ${title}">
    <i class="fa ${actions[action]}" aria-hidden="true"></i>
  </button>`;
};

/**
 * Takes the list first so that the result can be passed to map. The id is on the element around
 * the buttons, not on the buttons themselves. A row has buttons only if its type is exactly
 * "ldap", in lower case.
 */
const drawItem = (list: ListName) => (item: Item) =>
  html`<li class="syncItem">
  <div class="syncItemText">
    <h4>${item.title}</h4>
    <div><span class="syncDot ${item.isActive && "on"}" role="img" aria-label="${item.isActive ? "Active" : "Inactive"}"></span>${item.activity}</div>
  </div>
  <div class="syncControls" data-id="${item.id}">
    ${item.type === "ldap" && [item.action && control(item.action, list, item), control("edit", list, item)]}
  </div>
</li>`;

/**
 * The id of the add button is made from the list name, authAddNew or syncAddNew, so a renamed
 * ListName changes it too.
 */
const section = (list: ListName, heading: string, about: string, items: Item[]) => html`<section class="syncBlock">
  <div class="syncBlockHead">
    <h3>${heading}</h3>
    <button type="button" id="${list}AddNew" class="addNewButton">${t("add_new")}</button>
  </div>
  <p>${about}</p>
  <ul class="syncItems">${items.map(drawItem(list))}</ul>
</section>`;

const dashboard = (content: Markup) => html`<h2>${t("ad_sync_dashboard_header")}</h2>
  <div id="syncDashboardBody">${content}</div>`;

export const syncLists = (servers: AuthServer[], settings: SyncSetting[]): Markup =>
  dashboard(html`${section(
    "auth",
    t("authentication"),
    "Setup authentication using LDAP, Google, Okta, OneLogin, or ADFS",
    servers.map(serverItem),
  )}
  ${section("sync", t("sync"), "Automatically sync users from Active Directory or Google", settings.map(syncItem))}`);

/** The directory types: their names in the list, with the values that choose the form. */
const types = {
  LDAP: "LDAP",
  Google: "Google",
  Okta: "Okta",
  OneLogin: "OneLogin",
  ADFS: "ADFS",
  "Remote (Custom)": "Remote",
};

/** The page with the form of a server or a sync. Without a type, the member chooses one. */
export const syncForm = (list: ListName, isEditing: boolean, type?: string): Markup =>
  dashboard(html`<section class="syncBlock" id="syncForm">
    <div class="syncBlockHead">
      <h3>${t(isEditing ? "edit" : "create")} ${list === "auth" ? "Auth" : "Sync"}</h3>
      <button type="button" class="cancelButton">${t("back_cancel")}</button>
    </div>
    <div id="syncTypeLabel">${t("select_sync_type")}</div>
    <div id="syncType">
      <button type="button" class="custom-dropdown-button main" aria-describedby="syncTypeLabel" aria-expanded="false" ${type && html`disabled`}>
        <span>${type ?? "select type"}</span><i class="fa fa-caret-down" aria-hidden="true"></i>
      </button>
      <ul class="custom-dropdown-list popupList">${Object.entries(types).map(
        ([text, value]) =>
          html`<li><button type="button" class="custom-dropdown-item main" data-value="${value}">${text}</button></li>`,
      )}</ul>
    </div>
    <div id="syncFormBody"></div>
  </section>`);

/**
 * Only the heads are drawn here. The list below them starts empty, for items such as attributeRow
 * builds.
 */
export const attributesSection = (): Markup => html`<div class="syncBlockHead">
    <h3>${t("user_attributes")}</h3>
    <button type="button" id="syncAddNewAttribute" class="addNewButton">${t("add_new")}</button>
  </div>
  <div class="attributeRow attributeHeads"><span>AD Attribute</span><span>Profile Field</span></div>
  <ul id="attributeRows"></ul>
  <button type="button" id="navigateToGroupMap" class="linkButton">To sync groups, please use the User Mapping tab</button>`;

export const attributeRow = ({ ad_field_name, zelto_field_name }: UserAttributeMapping): Markup => {
  const label = `${t("remove")} ${ad_field_name}`;
  // The row carries no id of the mapping. Both names are on the button instead, so that a handler
  // can tell which pair to delete.
  return html`<li class="attributeRow">
    <span>${ad_field_name}</span><span>${zelto_field_name}</span>
    <button type="button" class="uAControlButton iconButton" data-action="delete" data-attribute="${ad_field_name}" data-field="${zelto_field_name}" title="${t("remove")}" aria-label="${label}"><i class="fa fa-times" aria-hidden="true"></i></button>
  </li>`;
};
