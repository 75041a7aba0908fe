import { appAddress } from "app/_helpers/addresses";
import { requestOrThrow } from "app/_helpers/request";
import { statusOf } from "app/_helpers/ServiceError";
import jQuery from "jquery";

/** Seconds of playing that count at once. */
const step = 5;
/** A report waits for further steps. */
const reportDelay = 10_000;

/** Raised on what lies over the answers of a post: its page asks whether the member has now seen what he must. */
const tellRequirements = () => jQuery(".requireOverlay").trigger("complete");

/**
 * How long the member has watched the video that plays. A report brings the total since it began to play, never what came
 * after the last report: the service keeps the highest.
 */
export const videoAnalytics = {
  /** 0: none has played yet. */
  currentAtomId: 0,
  totalSecondsWatched: 0,
  /** Where the last step was counted, or where the member has jumped to. */
  lastDurationEvent: 0,
  userId: 0,
  videoDuration: 0,
  /** Timer of the next report. */
  lastCallback: 0,

  /** The player tells where it is, several times a second. */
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
    // Kept alive: the member may be leaving.
    requestOrThrow(appAddress(`/track_user_view_time/0/videos?${query}`), { keepalive: true }).then(
      () => isSeen && tellRequirements(),
      (failure) => isSeen && this.sendLastAgain(atom_id, statusOf(failure)),
    );
  },

  /** Other reports are made good by the next, which brings the total again. The last one of a film has none. */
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
