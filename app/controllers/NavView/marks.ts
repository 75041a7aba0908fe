import { html } from "app/_helpers/html";
import jQuery from "jquery";

/** A mark on menu entries, and on the sections that contain them. */
interface Mark {
  suffix: string;
  className: string;
  sectionClass: string;
}

const unread: Mark = { suffix: "Bubble", className: "navUnread", sectionClass: "updates" };
const online: Mark = { suffix: "OnlineBubble", className: "navOnline onlineGreen", sectionClass: "onlineUpdates" };

/** The search is limited to the menu itself, because the filter shows copies of entries with the same ids. */
const find = (selector: string) => jQuery("#leftNavLinks").find(selector);

/** The mark of an entry. It is created if the entry has none yet. */
function markOf(selector: string, { suffix, className }: Mark, content = html``): JQuery {
  const entry = find(selector).first();
  const id = `${entry.attr("id")}${suffix}`;
  const mark = entry.children(`#${CSS.escape(id)}`);
  if (mark.length > 0 || entry.length === 0) return mark;
  const markup = html`<div class="${className}" id="${id}" style="display: none">${content}</div>`;
  return jQuery(String(markup)).appendTo(entry);
}

function show(mark: JQuery, isShown: boolean, { className, sectionClass }: Mark): void {
  const sections = mark.parents(".navSection");
  if (isShown) {
    mark.stop(true, true).addClass("unread").fadeIn();
    sections.addClass(sectionClass);
  } else if (mark.hasClass("unread")) {
    mark.stop(true, true).removeClass("unread").fadeOut();
    const marked = `.${className.split(" ")[0]}.unread`;
    sections.filter((_, section) => jQuery(section).find(marked).length === 0).removeClass(sectionClass);
  }
}

export function markUnread(selector: string, count: number): void {
  const text = count > 99 ? "99+" : count < 0 ? "" : String(count);
  const number = (className: string) => html`<div class="${className}">${text}</div>`;
  const mark = markOf(selector, unread, html`${number("unreadNum")}${number("unreadNum crossFade")}`);
  if (mark.children(".crossFade").text() !== text) mark.fastCrossFade(1, text);
  show(mark, count > 0, unread);
}

export const markOnline = (selector: string, count: number): void => show(markOf(selector, online), count > 0, online);
