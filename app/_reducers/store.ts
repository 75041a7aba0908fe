/*
 * Ties the Redux types of the app together and gives components hooks that know them. AppAction
 * joins the actions of the slices imported here with those that other modules declare in the
 * global interface LateSlices, so a late slice widens the union by declaration merging and needs
 * no edit here. Dispatch, thunks and the store are typed from that union and from RootState.
 */
import { useDispatch, useSelector } from "react-redux";
import type { Store } from "redux";
import type { ThunkAction, ThunkDispatch } from "redux-thunk";
import type { AppSettingsAction } from "./appSettingsReducer";
import type { ChatMembersAction } from "./chatMembersReducer";
import type { ChatAction } from "./chatReducer";
import type { FormBuilderAction } from "./formBuilderReducer";
import type { LoginAction } from "./loginReducer";
import type { MenuAction } from "./menuReducer";
import type { ModalAction } from "./modalReducer";
import type { NotificationAction } from "./notificationsReducer";
import type { OnlineMemberAction } from "./onlineMembersReducer";
import type { RootState } from "./reducers";
import type { SearchAction } from "./searchReducer";
import type { UserSettingsAction } from "./userSettingsReducer";
import type { WebsocketAction } from "./websocketReducer";

export type { RootState };

/**
 * All actions that can be dispatched. A slice's actions are declared beside its reducer; those of the shell are joined
 * here.
 */
export type AppAction =
  | AppSettingsAction
  | ChatAction
  | ChatMembersAction
  | FormBuilderAction
  | LoginAction
  | MenuAction
  | ModalAction
  | NotificationAction
  | OnlineMemberAction
  | SearchAction
  | UserSettingsAction
  | WebsocketAction
  | { type: "STORE__JOINED" }
  | LateSlices[keyof LateSlices]["action"];

/** An action that is a function of the store's dispatch. */
export type Thunk<Result = void> = ThunkAction<Result, RootState, undefined, AppAction>;
export type AppDispatch = ThunkDispatch<RootState, undefined, AppAction>;
/**
 * Omit takes the plain dispatch out first. In a bare intersection it would stay as an overload and
 * let through actions that AppAction doesn't have.
 */
export type AppStore = Omit<Store<RootState>, "dispatch"> & { dispatch: AppDispatch };

declare global {
  interface Zelto {
    store: AppStore;
  }
}

export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch = useDispatch.withTypes<AppDispatch>();
