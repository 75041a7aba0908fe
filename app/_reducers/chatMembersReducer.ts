/*
 * Tracks the members of one chat room and which requests about them are under way. Loading the
 * list, adding, removing and fetching a further page have separate flags, so one can run without
 * showing the loader of another. Answers either replace the list or extend it at the end.
 */
import type { Flag } from "app/types/flags";
import type { Person } from "app/types/people";

export type ChatMember = Pick<Person, "user_id" | "display_user_name" | "user_avatar_src"> & { is_admin?: Flag };

export type ChatMembersAction =
  | { type: "MEMBERS_LIST_LOADING"; roomId: number }
  | { type: "MEMBERS_LIST_LOADED"; roomId: number; members: ChatMember[] }
  | { type: "MEMBERS_LIST_ERROR"; error: unknown }
  | { type: "GETTING_MORE_MEMBERS" }
  | { type: "APPEND_MORE_MEMBERS"; members: ChatMember[] }
  | { type: "REMOVE_MEMBER_LOADING" }
  | { type: "REMOVE_MEMBER_LOADED"; clonedMembers: ChatMember[] }
  | { type: "ADD_MEMBERS_LOADING" };

export interface ChatMembersState {
  loading: boolean;
  members: ChatMember[];
  room_id: number | null;
  /** Whether a member is being removed. */
  itemLoading: boolean;
  addLoading: boolean;
  fetchMoreLoader: boolean;
}

const initialState: ChatMembersState = {
  loading: false,
  members: [],
  room_id: null,
  itemLoading: false,
  addLoading: false,
  fetchMoreLoader: false,
};

/** A failure ends no loader, because the requested change has not happened. */
export function chatMembersReducer(state = initialState, action: ChatMembersAction): ChatMembersState {
  switch (action.type) {
    case "MEMBERS_LIST_LOADING":
      // The room changes at once, but the members stay until the new list arrives. While `loading`
      // is true, they may still be those of the previous room.
      return { ...state, loading: true, room_id: action.roomId };
    case "MEMBERS_LIST_LOADED":
      // Also ends `addLoading`: there is no action for a finished addition, so a freshly loaded
      // list is what completes it.
      return { ...state, members: action.members, room_id: action.roomId, loading: false, addLoading: false };
    case "GETTING_MORE_MEMBERS":
      return { ...state, fetchMoreLoader: true };
    case "APPEND_MORE_MEMBERS":
      // Duplicates are not filtered out: ids 1, 2 followed by 2, 3 would give 1, 2, 2, 3. The
      // sender has to pass only members that are not in the list yet.
      return { ...state, members: [...state.members, ...action.members], fetchMoreLoader: false };
    case "REMOVE_MEMBER_LOADING":
      return { ...state, itemLoading: true };
    case "REMOVE_MEMBER_LOADED":
      // Expects the complete list that remains, not the removed member, so the sender must build
      // it from the current members.
      return { ...state, members: action.clonedMembers, itemLoading: false };
    case "ADD_MEMBERS_LOADING":
      return { ...state, addLoading: true };
    default:
      return state;
  }
}
