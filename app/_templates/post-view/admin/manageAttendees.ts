/*
 * Draws the dialog for managing a post's attendees, and the rows of its list. The dialog comes
 * with an empty list and a count of 0; each row is a separate piece of markup, built from one
 * `AttendeeShown`. Check-in is told to the two separately, through `hasCheckIn` for the dialog and
 * `isCheckedIn` for a row, so a caller must keep them in agreement or the column's heading and
 * boxes will not match.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";

/** An answer by which the list can be filtered. */
interface Tab {
  /**
   * Used twice: as the element id of the tab's button and as the value of the matching entry in
   * the select box.
   */
  id: string;
  /** The key of the tab's phrase. */
  text: string;
}

export interface AttendeeShown {
  id: string;
  name: string;
  isDisabled: boolean;
  /** The answers that can be set for the member, with the keys of their phrases. */
  choices: [value: string, text: string][];
  /**
   * Must equal the value of one of the `choices`, since the row marks an option as selected only
   * on an exact match.
   */
  chosen: string;
  /** Undefined if the post has no check-in. */
  isCheckedIn?: boolean;
}

/**
 * The first tab starts as the selected one, so the order of the tabs decides the initial filter.
 */
const tab = ({ id, text }: Tab, index: number) => html`
  <button type="button" id="${id}" class="mAFilter ${index === 0 && "selected"}" aria-pressed="${String(index === 0)}">${t(text)}</button>`;

/**
 * The filters are drawn twice from the same tabs, as buttons and as a select box, so a change to
 * `tabs` reaches both.
 */
export const manageAttendeesDialog = (title: string, tabs: Tab[], hasCheckIn = false, isNative = false): Markup => html`
  <div id="manageAttendeesModalContainer" class="${hasCheckIn && "hasCheckIn"} ${isNative && "native"}">
    <button type="button" id="mAClose" class="dialogClose iconButton" aria-label="${t("cancel_send")}"><i class="fa fa-times" aria-hidden="true"></i></button>
    <div id="manageAttendeesHeader">
      <h2 id="mATitle">${t(title)} <span id="mAStatus" role="status"></span></h2>
      <label id="mASearchBarBox">
        <i id="mASearch" class="fa fa-search" aria-hidden="true"></i>
        <input type="text" placeholder="${t("search_user")}" aria-label="${t("search_user")}" autocomplete="off">
      </label>
      <div id="mAFilters">
        ${tabs.map(tab)}
        <select class="mADropFilter" aria-label="${t("task_header_status")}">
          ${tabs.map(({ id, text }) => html`<option value="${id}">${t(text)}</option>`)}
        </select>
      </div>
    </div>
    <div id="manageAttendeesBody">
      <div id="manageAttendeesBodyHeader">
        <span id="mACount">${t("smart_members", { smart_count: 0 })}</span>
        ${hasCheckIn && html`<span id="mACheckIn">${t("check_in")}</span>`}
        <span>${t("task_header_status")}</span>
      </div>
      <div id="manageAttendeesBodyList"></div>
    </div>
  </div>`;

/**
 * The label around the box holds no text, so the member's name goes into `aria-label` to tell the
 * boxes apart.
 */
const checkIn = (id: string, name: string, isCheckedIn: boolean) => html`
  <label class="mACheckBox">
    <input type="checkbox" id="mACheck${id}" class="mACheck" data-id="${id}" aria-label="${t("check_in")}: ${name}" ${isCheckedIn && "checked"}>
  </label>`;

/** Covers the answer of a member who has just been checked in. */
const lock = (id: string) =>
  html`<div id="mALock${id}" class="mALock" hidden><i class="fa fa-lock" aria-hidden="true"></i></div>`;

/**
 * The member's id ends the ids of the row, its select box, check-in box and lock, so it must be
 * unique in the list: member 7 gets `mARow7` and `mAStatus7`.
 */
export function manageAttendeesRow({ id, name, isDisabled, choices, chosen, isCheckedIn }: AttendeeShown): Markup {
  const options = choices.map(
    ([value, text]) => html`<option value="${value}" ${value === chosen && "selected"}>${t(text)}</option>`,
  );
  // `isCheckedIn` has three cases: undefined draws neither box nor lock, false draws an empty box
  // and a hidden lock, and true draws a ticked box without a lock.
  return html`<div id="mARow${id}" class="mARow">
    <span class="mAName"><span>${name}</span>${isDisabled && html` <span class="disabledUser">${t("user_disbaled")}</span>`}</span>
    ${isCheckedIn !== undefined && checkIn(id, name, isCheckedIn)}
    <div class="mADropContainer">
      <select id="mAStatus${id}" class="mAStatus" data-id="${id}" aria-label="${t("task_header_status")}: ${name}">${options}</select>
      ${isCheckedIn === false && lock(id)}
    </div>
  </div>`;
}
