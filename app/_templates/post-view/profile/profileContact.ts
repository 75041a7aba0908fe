/*
 * Turns a member's contact entries into labelled lines. `profileContact` goes through the entries
 * in their order, `valueMarkup` picks the markup by the kind of value, and `profileLine` puts the
 * label and the result together. Phone numbers also depend on the platform flags, which are read
 * each time a number is drawn.
 */
import { html, type Markup } from "app/_helpers/html";
import { sanitize } from "app/_helpers/sanitize";
import { t } from "app/_helpers/translator";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { ContactEntry, ContactValue } from "app/controllers/PostView/profilePage/contact";
import type { Atom } from "app/types/posts";
import { emailField } from "./emailFieldTemplate";

const phoneButton = (scheme: "tel" | "sms", icon: string, number: string, text: string) =>
  html`<button type="button" class="profileDial" data-scheme="${scheme}" data-number="${number}"><i class="fa ${icon}" aria-hidden="true"></i>${text}</button>`;

/**
 * In the native app the number is itself a dial button, followed by a call button and, for a
 * mobile number, a text button. A phone's browser gets the plain number and the call button, even
 * if `isMobile` is true. Elsewhere there is just the number.
 */
function phone(number: string, isMobile: boolean): Markup {
  const isPhone = flags.isNative || flags.device === MOBILE;
  const shown = flags.isNative
    ? html`<button type="button" class="profileDial profileNumber" data-scheme="tel" data-number="${number}">${number}</button>`
    : html`<span>${number}</span>`;
  return html`${shown}${isPhone && phoneButton("tel", "fa-phone", number, t("profile_call"))}
    ${isMobile && flags.isNative && phoneButton("sms", "fa-comment", number, t("profile_text"))}`;
}

function file({ post_id, atom_id, content }: Atom): Markup {
  const { file_extension, file_name, image_name, file_size, viewable_pdf } = content;
  const address = `/posts/${post_id}/atoms/${atom_id}`;
  // A "docx" file with a truthy `viewable_pdf` gives 1, as does a "pdf" without it; a "png" with
  // neither gives 0. The number travels in `data-id`. A span and a button don't follow `href`
  // themselves, so a script has to read the address from there.
  const opens = viewable_pdf || file_extension === "pdf" ? 1 : 0;
  return html`<div class="profileFile">
    <span class="fileAtomType">${file_extension || "img"}</span>
    <span class="fileAtomInfo" data-id="${opens}" href="${address}" title="${t("click_for_preview")}">
      <span class="fileAtomName">${file_name || image_name}</span> <span class="fileAtomSize">${file_size}</span>
    </span>
    <button type="button" class="profileAtomDownloadIcon iconButton" href="${address}" title="${t("click_to_download")}" aria-label="${t("click_to_download")}"><i class="fa fa-download" aria-hidden="true"></i></button>
  </div>`;
}

type Entry = { name?: string; alias?: string; user_id?: number } | null;

function listed(entry: unknown): Markup {
  // An entry may be null, which cannot be destructured, hence the empty object. A name wins over
  // an alias, and an alias needs a user id for its link. Anything else is printed as JSON: `{
  // alias: "kim" }` without an id appears as `{"alias":"kim"}`.
  const { name, alias, user_id } = (entry as Entry) ?? {};
  if (name) return html`<div>${name}</div>`;
  if (alias && user_id) return html`<div><a class="appLink" href="/members/${user_id}/profiles">@${alias}</a></div>`;
  return html`<div>${JSON.stringify(entry)}</div>`;
}

/**
 * The result is an array, a single piece of markup or a plain string, hence the return type. Only
 * an empty "list" gets a dash; without addresses or atoms the value stays an empty array.
 */
function valueMarkup(value: ContactValue): unknown {
  switch (value.kind) {
    case "mail":
      return value.addresses.map(emailField);
    case "phone":
      return phone(value.number, value.isMobile);
    case "files":
      return value.atoms.map(file);
    case "list":
      return value.entries.length > 0 ? value.entries.map(listed) : "-";
    case "text":
      return value.text;
  }
}

/** A label and its value, on one line of the page. */
export const profileLine = (label: unknown, value: unknown, id = ""): Markup =>
  html`<div class="profileField" ${id && html`id="${id}"`}><div class="profileLabel">${label}</div><div class="profileValue">${value}</div></div>`;

export const profileContact = (entries: ContactEntry[]): Markup[] =>
  entries.map(({ id, label, value }) => profileLine(sanitize(label), valueMarkup(value), id));
