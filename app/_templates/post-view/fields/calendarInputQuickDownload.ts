/*
 * Draws a row of links, one for each calendar service, that all lead to the same event address and
 * differ only in the `cal` parameter.
 */
import { appAddress } from "app/_helpers/addresses";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";

const calendars = ["Google", "Outlook", "iCal", "Yahoo"];

/** Links that add an event to the member's own calendar. */
export const calendarInputQuickDownload = ({ post_id }: { post_id: number }): Markup => {
  const links = calendars.map((name, index) => {
    // The displayed name doubles as the parameter in lower case, so renaming an entry also changes
    // the request: "iCal" becomes `cal=ical`.
    const address = appAddress(`/ics_for_post/${post_id}/events.json?cal=${name.toLowerCase()}`);
    // No separator stands before the first link, so four links get three.
    const separator = index > 0 && html`<span class="addToCalendarSeperator" aria-hidden="true">|</span>`;
    return html`${separator}<a class="addToCalendarLink offsite" href="${address}">${name}</a>`;
  });
  return html`<div class="addToCalendarContainer fieldEditLabelType">
    <span class="addToCalendarHeader"><i class="fa fa-calendar-plus-o" aria-hidden="true"></i>&nbsp;&nbsp;${t("add_to_my_calendar")}</span>
    <span class="addToCalendarLinks">${links}</span>
  </div>`;
};
