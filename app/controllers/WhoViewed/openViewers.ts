import { html } from "app/_helpers/html";
import { mailCsv } from "app/_helpers/mailCsv";
import { closePopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { confirmMsg } from "app/_helpers/y/feedback";
import { openPeopleTabs, type PeopleRow } from "app/controllers/PostView/people/peopleTabs";
import jQuery from "jquery";
import { viewerRows, type WhoViewedReply } from "./viewerRows";

export interface Viewed {
  postId: number;
  loopId: number;
  /** The times at which the text was created and last edited. */
  since: number;
  edit?: number | string;
  /**
   * The id of the comment, or 0 for the post itself. If it is set, the member may notify those who have not read the
   * text, and has a button for it.
   */
  notifyFor?: number;
  onTotal?: (total: number) => void;
}

const notifyRow = (): PeopleRow => ({
  key: "notify",
  markup: html`<div class="notifyContainer"><button type="button" id="wVNotifyAll" class="button">${t("notify_all")}</button></div>`,
});

async function notifyAll(button: HTMLButtonElement, postId: number, commentId: number): Promise<void> {
  button.disabled = true;
  try {
    await requestOrThrow(`/renotify/${postId}/notifications/${commentId}.json`, { method: "POST" });
    closePopup();
    confirmMsg("Success", "All unread members have been notified", "Close");
  } catch (failure) {
    button.disabled = false;
    tellFailure(failure);
  }
}

/** Opens a list below the button, of the members who have read a text and of those who have not. */
export function openViewers(button: HTMLElement, viewed: Viewed, suffix = ""): void {
  const { postId, loopId, since, edit, notifyFor, onTotal } = viewed;
  const csvName = `whoViewedCSV${suffix}`;
  const query = new URLSearchParams({
    since: String(since),
    ...(edit && { edit: String(edit) }),
    loop_id: String(loopId),
  });
  const ask = async (path: string, signal: AbortSignal) => {
    const reply = await requestOrThrow<WhoViewedReply>(`${path}/${postId}?${query}`, { signal });
    return { total: reply.total, rows: viewerRows(reply, ZELTO.store.getState().userSettings.user_id, csvName) };
  };
  const viewers = async (signal: AbortSignal) => {
    const list = await ask("/who_viewed", signal);
    onTotal?.(list.total);
    return list;
  };
  const others = async (signal: AbortSignal) => {
    const { total, rows } = await ask("/unread/0/who_viewed", signal);
    return { total, rows: rows.length > 0 && notifyFor !== undefined ? [notifyRow(), ...rows] : rows };
  };
  openPeopleTabs(
    button,
    "whoViewed",
    [
      { id: "wVViewers", text: "Viewed", load: viewers },
      { id: "wVUnread", text: "Unread", listName: "Unread", load: others },
    ],
    suffix,
  );
  const box = jQuery(`#whoViewed${suffix}`);
  box.on("tap", "#wVNotifyAll", ({ currentTarget }) => notifyAll(currentTarget, postId, notifyFor ?? 0));
  box.on("tap", `.${csvName}`, () => {
    closePopup();
    mailCsv(`/all/0/who_viewed/${postId}?loop_id=${loopId}&since=${since}`, "send_to");
  });
}
