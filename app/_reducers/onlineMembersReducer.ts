export const ADD_MEMBER = "ADD_MEMBER";
export const UPDATE_MEMBER = "UPDATE_MEMBER";
export const UPDATE_MEMBERS = "UPDATE_MEMBERS";
export const REMOVE_USER = "REMOVE_USER";

type MemberInfo = Record<string, unknown> & { user_id: number };

export type OnlineMemberAction =
  | {
      type: typeof ADD_MEMBER | typeof UPDATE_MEMBER;
      user: MemberInfo;
      loop_ids: number[];
      current_socket_id?: string;
    }
  | { type: typeof UPDATE_MEMBERS; members: OnlineMemberEntry[]; loopIds: number[] }
  | { type: typeof REMOVE_USER; updates: OnlineMembersState };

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

const union = (rooms: number[], more: number[]) => [...new Set([...rooms, ...more])];

export function onlineMembersReducer(state = initialState, action: OnlineMemberAction): OnlineMembersState {
  switch (action.type) {
    case ADD_MEMBER:
    case UPDATE_MEMBER: {
      const { user, loop_ids, current_socket_id } = action;
      return {
        members: [...state.members, { user_id: user.user_id, info: user, loop_ids, current_socket_id }],
        onlineRooms: union(state.onlineRooms, loop_ids),
      };
    }
    case UPDATE_MEMBERS:
      // The list is complete. After a lost connection it lacks those who have left meanwhile.
      return { members: action.members, onlineRooms: action.loopIds };
    case REMOVE_USER:
      return action.updates;
    default:
      return state;
  }
}
