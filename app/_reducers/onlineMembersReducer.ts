import { ADD_MEMBER, type OnlineMemberAction } from "app/_actions/onlineMemberActions";

/** A member has one entry for each connection. */
export interface OnlineMemberEntry {
  user_id: number;
  info?: Record<string, unknown>;
  /** The member's chat rooms. */
  loop_ids?: number[];
  current_socket_id?: string;
}

export interface OnlineMembersState {
  members: OnlineMemberEntry[];
  /** Chat rooms with somebody online, each once. */
  onlineRooms: number[];
}

const initialState: OnlineMembersState = { members: [], onlineRooms: [] };

export function onlineMembersReducer(state = initialState, action: OnlineMemberAction): OnlineMembersState {
  if (action.type !== ADD_MEMBER) return state;
  const { user, loop_ids } = action;
  return {
    members: [...state.members, { user_id: user.user_id, info: user, loop_ids }],
    onlineRooms: [...new Set([...state.onlineRooms, ...loop_ids])],
  };
}
