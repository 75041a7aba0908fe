/*
 * Builds the markup of a dialog that lists the versions of a post. `historyModal` maps the
 * versions to rows through `item`, which puts the line from `info` into its toggle button. A
 * version's position in the array decides its wording and the `data-key` of its buttons, so the
 * array has to start with the oldest version.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { PostVersionRecord } from "app/types/posts";

/** The time and author of a version. The first version was created, all others are edited ones. */
function info({ unix_created_timestamp, display_user_name }: PostVersionRecord, index: number): Markup {
  // Without a timestamp the formatting is skipped, so no made-up date appears.
  const time =
    unix_created_timestamp && ZELTO.dateLibrary.unix(unix_created_timestamp).format("MMM DD YYYY, h:mm:ss a");
  return html`<span class="historyItemInfo">
    <span class="historyTimestamp">${time}${index === 0 && html` <span class="historyOriginal">${t("original")}</span>`}</span>
    <span class="historyEditedBy">${t(index === 0 ? "created_by" : "edited_by")}${display_user_name}</span>
  </span>`;
}

/**
 * The toggle, views and acceptances buttons of a row carry the same index into `history`, so a
 * handler needs that same array in the same order. The content box starts empty, with the toggle
 * marked as closed.
 */
const item = (version: PostVersionRecord, index: number) => html`
  <li class="historyModalItem">
    <button type="button" class="historyItemToggle" data-key="${index}" aria-expanded="false">
      <i class="fa fa-chevron-right" aria-hidden="true"></i>${info(version, index)}
    </button>
    <div class="historyControls">
      <button type="button" class="historyWhoViewed" data-key="${index}"><i class="fa fa-eye" aria-hidden="true"></i> ${t("views")}</button>
      ${version.form_type_name === "policy" && html`<button type="button" class="historyAccepted" data-key="${index}"><i class="fa fa-check" aria-hidden="true"></i> ${t("acceptances")}</button>`}
    </div>
    <div class="historyItemContent"></div>
  </li>`;

export const historyModal = (history: PostVersionRecord[]): Markup => html`
  <div id="historyModalContainer">
    <button type="button" id="historyModalClose" class="dialogClose iconButton" aria-label="${t("cancel_send")}"><i class="fa fa-times" aria-hidden="true"></i></button>
    <h2 id="historyModalHeader">${t("post_history")}</h2>
    <ol id="historyModalBody">${history.map(item)}</ol>
    ${history.length === 0 && html`<p id="historyNoResults" class="emptyLine">NO POST HISTORY</p>`}
  </div>`;
