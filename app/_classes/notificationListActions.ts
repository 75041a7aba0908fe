import { startRelativeTime } from "app/_helpers/DomLibrarySetup/relativeTime";
import { render } from "app/_helpers/render";
import type { Notification } from "app/types/inbox";
import jQuery from "jquery";
import "app/_css/post-list/inbox.css";

type Id = number | string;
type Tap = JQuery.TriggeredEvent & { $funcParent?: JQuery };

/** Addresses whose screens remove the loader when they are drawn. Other screens do not. */
const endsLoading = /^\/(posts|loops)\//;

/** The pressed button disappears, so the focus moves to the next one in the row. */
function moveKeyboard(row: JQuery, next?: HTMLElement): void {
  const focused = document.activeElement;
  const wasThere = focused === document.body || row.find(".nLBottom").get(0)?.contains(focused);
  if (wasThere) next?.focus({ preventScroll: true });
}

/** The actions of the controls in a row of the inbox. The list calls them by the names in the row's markup. */
export const notificationListActions = {
  /** Rows whose other updates are being loaded. */
  eCache: {} as Record<Id, JQuery>,

  notificationDetailTemplate: (update: Partial<Notification> & { show?: 0 | 1 }) =>
    render("notificationDetailTemplate", update),

  more({ currentTarget }: Tap): void {
    const row = jQuery<HTMLElement>(currentTarget);
    const id = row.attr("data-id") ?? "";
    this.eCache[id] = row;
    row.find(".nLMore").slideUp();
    row.find(".nLLoading").slideDown();
    ZELTO.notifications.get(id)?.getMore();
  },

  /** Unfolds the row. The latest update, which the row shows already, is the first. */
  displayMore(id: Id, updates: Notification[]): void {
    const row = this.eCache[id];
    if (!row) return;
    delete this.eCache[id];
    const lines = updates.map((update, i) => this.notificationDetailTemplate({ ...update, show: i === 0 ? 1 : 0 }));
    row.find(".nLLoading").slideUp();
    row.find(".nLCollapse").slideDown();
    const section = row.find(".nLSection").html(lines.join(""));
    section.find("time").each((_, time) => startRelativeTime(time));
    section.find(".nLDetail:hidden").slideDown(100).fadeTo(200, 1);
    moveKeyboard(row, section.find<HTMLElement>(".nLDetail").get(1));
  },

  collapse({ currentTarget }: Tap): void {
    const row = jQuery<HTMLElement>(currentTarget);
    row.find(".nLDetail:not(:first-child)").slideUp();
    row.find(".nLCollapse").slideUp();
    moveKeyboard(row, row.find<HTMLElement>(".nLMore").slideDown().get(0));
  },

  /** Opens the post or page that the row is about, at the comment of the tapped line. */
  goToHref(event: Tap): void {
    event.$funcParent ??= jQuery<HTMLElement>(event.target);
    const line = event.$funcParent;
    const row = line.closest(".postListItem").addClass("postListRead");
    const address = row.attr("data-href") ?? "";
    const comment = Number(line.attr("data-comment_id"));
    jQuery(".notifySelected").removeClass("notifySelected");
    row.find(".nLItemInside").add(line).addClass("notifySelected");
    line.removeClass("unviewed");
    if (comment) ZELTO.rightPanePostView.scrollToCommmentNext = comment;
    if (endsLoading.test(address)) ZELTO.tweens.infoLoading();
    setTimeout(() => ZELTO.appRouter.navigate(address, { trigger: true }), 10);
  },
};

declare global {
  interface Zelto {
    notificationListActions: typeof notificationListActions;
  }
}
