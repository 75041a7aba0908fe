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

export const onlineMembersReducer = (state = initialState): OnlineMembersState => state;
