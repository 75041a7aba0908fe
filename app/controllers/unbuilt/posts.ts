export class WhoViewed {}

export class HistoryModal {}

export const setupVideoPlayer = (_element: Element): void => {};

export const videoAnalytics = {};

declare global {
  interface Zelto {
    postHistory: HistoryModal;
    setupVideoPlayer: typeof setupVideoPlayer;
    videoAnalytics: typeof videoAnalytics;
  }
}
