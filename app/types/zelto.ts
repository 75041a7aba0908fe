/**
 * The one global object through which the subsystems meet. Each member is declared by the module that makes it:
 *
 *     declare global {
 *       interface Zelto { postListView: PostListView }
 *     }
 */
declare global {
  interface Zelto {}

  /** Exists once `ready` has run; modules may name it when they load, but not read it. */
  var ZELTO: Zelto;
  var zelto: Zelto;
  var brevanta: Zelto;

  /** Debug logging, switched off. */
  var d___: (...values: unknown[]) => void;
  var p: (...values: unknown[]) => void;
}

export {};
