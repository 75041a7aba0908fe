/*
 * Registers the slices needed from the start and exports the root reducer with the type of the
 * whole state. Slices that join later are handled by the same `reduceJoined`.
 */
import type { Action, Reducer, StateFromReducersMapObject } from "redux";
import { appSettingsReducer } from "./appSettingsReducer";
import { chatMembersReducer } from "./chatMembersReducer";
import { chatReducer } from "./chatReducer";
import { formBuilderReducer } from "./formBuilderReducer";
import { joinSlices, reduceJoined } from "./joinSlice";
import { loginReducer } from "./loginReducer";
import { menuReducer } from "./menuReducer";
import { modalReducer } from "./modalReducer";
import { notificationsReducer } from "./notificationsReducer";
import { onlineMembersReducer } from "./onlineMembersReducer";
import { searchReducer } from "./searchReducer";
import { userSettingsReducer } from "./userSettingsReducer";
import { websocketReducer } from "./websocketReducer";

/**
 * The slices of the shell; the others are added by their screens (`joinSlice`). Two keys end in "Reducer" in the state
 * itself.
 */
const firstSlices = {
  appSettings: appSettingsReducer,
  loginSettings: loginReducer,
  onlineMembersReducer,
  websocket: websocketReducer,
  chatReducer,
  chatMembers: chatMembersReducer,
  modals: modalReducer,
  forms: formBuilderReducer,
  search: searchReducer,
  menu: menuReducer,
  notifications: notificationsReducer,
  userSettings: userSettingsReducer,
};

joinSlices(firstSlices);

/**
 * Late slices are typed as present although their code may not have run yet, so the compiler gives
 * no warning when one is read too early. A new slice shows up here once its file extends
 * `LateSlices`.
 */
export type RootState = StateFromReducersMapObject<typeof firstSlices> & {
  [Name in keyof LateSlices]: LateSlices[Name]["state"];
};

export default reduceJoined as Reducer<RootState, Action>;
