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
    appRouter: { navigate(path: string, options?: { trigger?: boolean; replace?: boolean }): void };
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
