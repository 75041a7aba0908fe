import { followDay } from "app/_helpers/today";
import { dayMarkers } from "./dayMarkers";
import { drawRow } from "./PostListViewBase";

/** What rows say of the day: whether a task is late, and how much more came today. */
const sayings = ".isTask .postTypeBox:first-child, .nLBottom";

/** Only what has changed is replaced: the rows stay, with the keyboard, open lists and chosen posts. */
function renewRow(saying: HTMLElement): void {
  const row = saying.closest<HTMLElement>(".postListItem");
  const isInbox = ZELTO.appRouter.currentLoop === "notifications";
  const model = (isInbox ? ZELTO.notifications : ZELTO.posts).get(row?.dataset.id ?? 0);
  // An unfolded notice belongs to whoever reads it.
  if (!row || !model || row.querySelector(".nLDetail ~ .nLDetail, .nLBottom :focus")) return;
  const freshRow = drawRow(model);
  if (!freshRow) return;
  const fresh = freshRow.querySelector(sayings);
  if (fresh?.outerHTML === saying.outerHTML) return;
  if (fresh) saying.replaceWith(fresh);
  else saying.remove();
}

/** When a day has ended, the posts under "Today" are yesterday's, and what was due is late. */
followDay(() => {
  const { postListView: list } = ZELTO;
  if (list.markerFor) {
    list.markerFor = dayMarkers();
    for (const marker of list.$(".dayMarker")) {
      const fresh = list.markerAt(Number(marker.dataset.time));
      if (fresh) marker.replaceWith(fresh);
      else marker.remove();
    }
  }
  for (const saying of list.$(sayings)) renewRow(saying);
});
