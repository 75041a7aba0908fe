import { type Action, combineReducers, type Reducer } from "redux";

declare global {
  /** Slices that are loaded with their screens. Each is declared by the module that adds it. */
  interface LateSlices {}
}

const reducers: Record<string, Reducer> = {};
let reduceAll: Reducer = (state) => state;

export function joinSlices(more: Record<string, (state: never, action: never) => unknown>): void {
  Object.assign(reducers, more);
  reduceAll = combineReducers(reducers);
}

/**
 * Adds a slice to the store. It exists as soon as its module is loaded, so code that reads it has to import that
 * module, or an action that does.
 */
export function joinSlice<Name extends keyof LateSlices>(
  name: Name,
  reducer: (
    state: LateSlices[Name]["state"] | undefined,
    action: LateSlices[Name]["action"],
  ) => LateSlices[Name]["state"],
): void {
  joinSlices({ [name]: reducer });
  window.ZELTO?.store?.dispatch({ type: "STORE__JOINED" });
}

/** The store's only reducer. It stays the same function when slices are added. */
export const reduceJoined = (state: unknown, action: Action) => reduceAll(state, action);
