/**
 * The one global object through which the subsystems meet. Each member is declared by the module that makes it:
 *
 *     declare global {
 *       interface Zelto { postListView: PostListView }
 *     }
 */
declare global {
  interface Zelto {
    /** Every change of the screen goes through `navigate(path, { trigger: true })`. */
    appRouter: {
      navigate(path: string, options?: { trigger?: boolean; replace?: boolean }): void;
      /** The room's id, 0 at home, or the name of another list. */
      currentLoop: number | string;
      /** 0: all folders. */
      currentFolder: number | string;
    };

    // What records need of the screens above them. A screen that is built declares itself and takes its line away.
    loopView?: { loadLoop(room: object, second: unknown, silent: boolean): void };
    postEditView?: { isPM?: boolean | number };
    appView?: { navView: { navBubbleUpdate(selector: string, count: number): void; myPlugins?: string[] } };
    postListView?: { newList(kind?: number | string | false): void; $list: JQuery };
    rightPanePostView?: { start(post: object, complete?: unknown): void };
    routeTweens?: { route(name: string): void };
    savedSearch?: { showSaved(answer: object): void; storeHighlights(answer: object): void };
    emailSettingsView?: { render(): void };
    notificationSettingsView?: { render(): void };
    subscribeSettingsView?: { render(): void };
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
