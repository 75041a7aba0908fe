export class WhoViewed {}

export class PrereqListModal {}

export class HistoryModal {}

export class ClonePostMsgModal {}

export const setupVideoPlayer = (_element: Element): void => {};

export const videoAnalytics = {};

declare global {
  interface Zelto {
    prereqListModal: PrereqListModal;
    postHistory: HistoryModal;
    clonePostMsgModal: ClonePostMsgModal;
    setupVideoPlayer: typeof setupVideoPlayer;
    videoAnalytics: typeof videoAnalytics;
  }
}
