import {
  ADD_MEMBER,
  type OnlineMemberAction,
  type OnlineMemberEntry,
  type OnlineMembersState,
  REMOVE_USER,
  UPDATE_MEMBER,
  UPDATE_MEMBERS,
} from "app/_reducers/onlineMembersReducer";
import type { Thunk } from "app/_reducers/store";
import type { CheckIn, SocketEvents } from "app/types/socket";

const now = () => Math.round(Date.now() / 1000);
const unique = <Value>(values: Value[]) => [...new Set(values)];
const isRoom = (id: number) => !Number.isNaN(id);

/** Adds the signed-in member, before the socket tells who else is online. */
export const registerSelfAsOnline = (): Thunk => (dispatch, getState) => {
  const { appSettings, userSettings } = getState();
  const { user_avatar_src = "", display_user_name, user_id = 0 } = userSettings;
  const app_id = appSettings.app_settings.zelp_id;
  const user = { user_avatar_src, display_user_name, user_id, unix_created_timestamp: now(), app_id };
  dispatch({ type: ADD_MEMBER, user, loop_ids: [] });
};

/** Stores all members who are online, as the service lists them after connecting. */
export const usersConnectedAllRooms =
  ({ users, current_socket_id }: SocketEvents["users_connected_all_rooms"]): Thunk =>
  (dispatch, getState) => {
    const members: OnlineMemberEntry[] = users.map((info) => ({
      user_id: info.user_id as number,
      info,
      loop_ids: roomsOf(info.realtime_loops),
      // Each member's own connection, if the service names it: by this a member is found when they go offline.
      current_socket_id: (info.current_socket_id as string | undefined) ?? current_socket_id,
    }));
    const loopIds = unique(members.flatMap(({ loop_ids = [] }) => loop_ids));
    members.push({ user_id: getState().userSettings.user_id ?? 0, current_socket_id });
    dispatch({ type: UPDATE_MEMBERS, members, loopIds });
  };

function roomsOf(realtimeLoops: unknown): number[] {
  const ids = typeof realtimeLoops === "string" ? realtimeLoops.split(",") : realtimeLoops;
  return Array.isArray(ids) ? ids.map((id) => Number.parseInt(id, 10)).filter(isRoom) : [];
}

const isEntryOf =
  ({ user_id, current_socket_id }: Pick<CheckIn, "user_id" | "current_socket_id">) =>
  (entry: OnlineMemberEntry) =>
    entry.user_id === user_id && entry.current_socket_id === current_socket_id;

export const updateOnlineMembers =
  (checkIn: CheckIn): Thunk =>
  (dispatch, getState) => {
    const { userSettings, onlineMembersReducer } = getState();
    const { user_id, loop_id, room_ids, current_socket_id, display_user_name, user_avatar_src, app_id } = checkIn;
    if (user_id === userSettings.user_id || onlineMembersReducer.members.some(isEntryOf(checkIn))) return;
    const loop_ids = room_ids === undefined ? [Number.parseInt(String(loop_id), 10)].filter(isRoom) : (room_ids ?? []);
    const user = { user_avatar_src, display_user_name, user_id, unix_created_timestamp: now(), app_id };
    dispatch({ type: UPDATE_MEMBER, user, loop_ids, current_socket_id });
  };

export const memberDisconnected =
  (left: Pick<CheckIn, "user_id" | "current_socket_id">): Thunk =>
  (dispatch, getState) => {
    const { members } = getState().onlineMembersReducer;
    const isGone = isEntryOf(left);
    if (members.some(isGone)) dispatch(removeMember({ prevState: { members }, member: left }));
  };

export const removeMember = ({
  prevState,
  member,
}: {
  prevState: Pick<OnlineMembersState, "members">;
  member: Pick<CheckIn, "user_id" | "current_socket_id">;
}): OnlineMemberAction => {
  const isGone = isEntryOf(member);
  const members = prevState.members.filter((entry) => !isGone(entry));
  return { type: REMOVE_USER, updates: { members, onlineRooms: calculateOnlineRooms(members) } };
};

export const calculateOnlineRooms = (members: OnlineMemberEntry[]): number[] =>
  unique(members.flatMap(({ loop_ids = [] }) => loop_ids));
