import type { Thunk } from "app/_reducers/store";

export const ADD_MEMBER = "ADD_MEMBER";

export interface OnlineMemberAction {
  type: typeof ADD_MEMBER;
  user: Record<string, unknown> & { user_id: number };
  loop_ids: number[];
}

/** The member himself, before the socket says who is there. */
export const registerSelfAsOnline = (): Thunk => (dispatch, getState) => {
  const { appSettings, userSettings } = getState();
  const { user_avatar_src = "", display_user_name, user_id = 0 } = userSettings;
  const user = {
    user_avatar_src,
    display_user_name,
    user_id,
    unix_created_timestamp: Math.floor(Date.now() / 1000),
    app_id: appSettings.app_settings.zelp_id,
  };
  dispatch({ type: ADD_MEMBER, user, loop_ids: [] });
};
