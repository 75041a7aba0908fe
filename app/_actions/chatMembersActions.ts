/*
 * Loads, extends and changes the member list of the older chat. Each action first dispatches its
 * own loading state, then does its work inside `attempt`, which turns a failure into a stored
 * error. Adding members ends by loading the list again from its start, whereas removing one edits
 * the list already in the store.
 */
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import type { ChatMember } from "app/_reducers/chatMembersReducer";
import type { AppDispatch, Thunk } from "app/_reducers/store";
import { openModal } from "./modalActions";

// The members of the older chat: no screen opens their dialog. See `chatActions`.

/** Runs a request and stores its failure. The dialog does not show failures: the loader of the action goes on. */
async function attempt(dispatch: AppDispatch, work: () => Promise<void>): Promise<void> {
  // The returned promise resolves after a failure too, so awaiting one of these actions does not
  // tell whether it worked.
  try {
    await work();
  } catch (error) {
    dispatch({ type: "MEMBERS_LIST_ERROR", error });
  }
}

const fetchMembers = (roomId: number, offset: number) =>
  requestOrThrow<{ members: ChatMember[]; total_count: number }>(`/members/${roomId}/chat.json?offset=${offset}`);

/** Opens the dialog, or keeps the one that is open, and loads its first page. */
const getMembersList =
  (roomId: number): Thunk<Promise<void>> =>
  (dispatch) => {
    // The dialog and its loading state come before the request, so that the member sees them while
    // waiting.
    dispatch(openModal("MEMBERS"));
    dispatch({ type: "MEMBERS_LIST_LOADING", roomId });
    return attempt(dispatch, async () => {
      const { members, total_count } = await fetchMembers(roomId, 0);
      dispatch({ type: "UPDATE_MEMBERS_COUNT", members_count: total_count });
      dispatch({ type: "MEMBERS_LIST_LOADED", roomId, members });
    });
  };

export const getMoreMembers =
  (roomId: number, offset: number): Thunk<Promise<void>> =>
  (dispatch) => {
    dispatch({ type: "GETTING_MORE_MEMBERS" });
    return attempt(dispatch, async () => {
      const { members } = await fetchMembers(roomId, offset);
      dispatch({ type: "APPEND_MORE_MEMBERS", members });
    });
  };

export const removeMember =
  (userId: number, roomId: number): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    dispatch({ type: "REMOVE_MEMBER_LOADING" });
    return attempt(dispatch, async () => {
      await requestOrThrow(`/members/${userId}/chat/${roomId}.json`, { method: "DELETE" });
      // The list is read after the request, so members appended while it ran are kept. Removing 12
      // from 5, 12, 40 leaves 5, 40.
      const clonedMembers = getState().chatMembers.members.filter(({ user_id }) => !looselyEqual(user_id, userId));
      dispatch({ type: "UPDATE_MEMBERS_COUNT", members_count: clonedMembers.length });
      dispatch({ type: "REMOVE_MEMBER_LOADED", clonedMembers });
    });
  };

export const addMembers =
  (members: number[], roomId: number): Thunk<Promise<void>> =>
  (dispatch) => {
    dispatch({ type: "ADD_MEMBERS_LOADING" });
    return attempt(dispatch, async () => {
      await requestOrThrow(`/members/${roomId}/chat.json`, { method: "PUT", body: JSON.stringify({ members }) });
      // Must wait for the PUT, or the list could lack the new members. This call has its own
      // `attempt`, so a failed reload is stored once and does not reach the outer one.
      await dispatch(getMembersList(roomId));
    });
  };
