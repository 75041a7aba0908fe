import { type Action, combineReducers, type Reducer } from "redux";

declare global {
  /** Slices that come with their screens. Each is declared by the module that joins it. */
  interface LateSlices {}
}

const reducers: Record<string, Reducer> = {};
let reduceAll: Reducer = (state) => state;

export function joinSlices(more: Record<string, (state: never, action: never) => unknown>): void {
  Object.assign(reducers, more);
  reduceAll = combineReducers(reducers);
}

/** A slice is there as soon as its module has loaded: who reads it imports that module, or an action that does. */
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

/** The one reducer of the store. It stays the same while slices join. */
export const reduceJoined = (state: unknown, action: Action) => reduceAll(state, action);
