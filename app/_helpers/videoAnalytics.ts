import { appAddress } from "app/_helpers/addresses";
import { requestOrThrow } from "app/_helpers/request";
import { statusOf } from "app/_helpers/ServiceError";
import jQuery from "jquery";

/** Playing time is counted in steps of so many seconds. */
const step = 5;
/** A report waits so many milliseconds for further steps. */
const reportDelay = 10_000;

/**
 * Tells the overlay that covers the answers of a post. The post's page then asks whether the member has watched all
 * that is required.
 */
const tellRequirements = () => jQuery(".requireOverlay").trigger("complete");

/**
 * Counts how long the member has watched the present video. Each report has the total since the video began to play,
 * not only the time since the last report: the service keeps the highest figure.
 */
export const videoAnalytics = {
  /** The video that is counted; 0 before the first one plays. */
  currentAtomId: 0,
  totalSecondsWatched: 0,
  /** Where the last step was counted, or where the member has jumped to. */
  lastDurationEvent: 0,
  userId: 0,
  videoDuration: 0,
  /** Timer of the next report. */
  lastCallback: 0,

  /** The player tells its position here, several times a second. */
  playing(atomId: number, duration: number, position: number, userId: number): void {
    if (atomId !== this.currentAtomId) {
      this.sendStats();
      Object.assign(this, { currentAtomId: atomId, userId, totalSecondsWatched: 0, lastDurationEvent: 0 });
    } else if (position === duration) {
      this.totalSecondsWatched = duration;
      this.videoDuration = duration;
      clearTimeout(this.lastCallback);
      this.sendStats();
    } else if (position - step > this.lastDurationEvent) {
      this.lastDurationEvent = position;
      this.totalSecondsWatched += step;
      this.videoDuration = duration;
      clearTimeout(this.lastCallback);
      this.lastCallback = window.setTimeout(() => this.sendStats(), reportDelay);
    }
  },

  sendStats(): void {
    const { currentAtomId: atom_id, userId: user_id, totalSecondsWatched, videoDuration: video_duration } = this;
    if (!atom_id || totalSecondsWatched <= 0) return;
    const isSeen = totalSecondsWatched >= video_duration;
    const report = { seconds_watched: totalSecondsWatched, user_id, atom_id, video_duration };
    const query = new URLSearchParams(Object.entries(report).map(([name, value]) => [name, String(value)]));
    // The request is kept alive because the member may be leaving the page.
    requestOrThrow(appAddress(`/track_user_view_time/0/videos?${query}`), { keepalive: true }).then(
      () => isSeen && tellRequirements(),
      (failure) => isSeen && this.sendLastAgain(atom_id, statusOf(failure)),
    );
  },

  /**
   * Sends the last report of a film again after a failure. Other reports need no repetition: the next one brings the
   * total again.
   */
  sendLastAgain(atomId: number, status: number): void {
    const mayYetArrive = status === 0 || status >= 500;
    if (!mayYetArrive) tellRequirements();
    else if (atomId === this.currentAtomId) {
      clearTimeout(this.lastCallback);
      this.lastCallback = window.setTimeout(() => this.sendStats(), reportDelay);
    }
  },
};

window.addEventListener("beforeunload", () => videoAnalytics.sendStats());

declare global {
  interface Zelto {
    videoAnalytics: typeof videoAnalytics;
  }
}
