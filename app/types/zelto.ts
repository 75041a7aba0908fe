/**
 * The one global object through which the subsystems meet. Each member is declared by the module that makes it:
 *
 *     declare global {
 *       interface Zelto { postListView: PostListView }
 *     }
 */
declare global {
  interface Zelto {
    // What others need of screens that are not built yet. A screen that is built declares itself and takes its line away.
    loopView?: { loadLoop(room: object, second: unknown, silent: boolean): void };
    postEditView?: { isPM?: boolean | number };
    appView?: {
      navView: { navBubbleUpdate(selector: string, count: number): void };
      width?: number;
      height?: number;
    };
    tweens: {
      mobileState: string | false;
      toMobile(): void;
      toTablet(): void;
      onNav(): void;
      onList(): void;
      onInfo(): void;
    };
    routeTweens: { route(name: string): void; routeSelection(text: string): void; infoUp(): void };
    subHeader: {
      altHeader(markup: string): void;
      switchIcon(markup: string): void;
      hideAlt(): void;
      setFolderFilter(folderId: number | string | false): void;
    };
    postList: { newList(kind: number | string, folderId?: number | string | false, query?: string | false): void };
    postListView: { setFolderFilter(folderId: number | string | false): void };
    searchView: { loadForm(): void };
    engagementAnalytics: { start(): void };
    DropView?: {
      nativeUpload(uploadId: number, percent: number, file: object): void;
      nativeSuccess(uploadId: number, answer: unknown): void;
      nativeFailure(uploadId: number, error: object): void;
    };
    notificationListActions?: { displayMore(id: number | string, updates: object[]): void };
  }

  /** Exists from `ready` on; modules may name it when they load, but not read it. */
  var ZELTO: Zelto;
  var zelto: Zelto;
  var brevanta: Zelto;

  /** Debug logging, switched off. */
  var d___: (...values: unknown[]) => void;
  var p: (...values: unknown[]) => void;
}

export {};
