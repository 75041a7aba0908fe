import { useDispatch, useSelector } from "react-redux";
import type { Store, UnknownAction } from "redux";
import type { ThunkAction, ThunkDispatch } from "redux-thunk";
import type rootReducer from "./reducers";

export type RootState = ReturnType<typeof rootReducer>;

/** An action that is a function of the store's dispatch. */
export type Thunk<Result = void> = ThunkAction<Result, RootState, undefined, UnknownAction>;
export type AppDispatch = ThunkDispatch<RootState, undefined, UnknownAction>;
export type AppStore = Omit<Store<RootState>, "dispatch"> & { dispatch: AppDispatch };

declare global {
  interface Zelto {
    store: AppStore;
  }
}

export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch = useDispatch.withTypes<AppDispatch>();
