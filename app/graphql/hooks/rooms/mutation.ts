/*
 * Changes rooms on the service and brings the Apollo cache in line with the answers. For a
 * subscription or a new name, the fields in the answer are enough. A change of members also loads
 * the room again for its total, and leaving or deleting a room takes it out of the cached list.
 * Adding and removing members turn a failure into `error`, while the other hooks hand back the
 * mutation's own promise, so their callers have to deal with a rejection.
 */
import { type ApolloCache, gql, type TypedDocumentNode } from "@apollo/client";
import { useApolloClient, useMutation } from "@apollo/client/react";
import type { Room } from "app/types/chat";
import type { SearchEntity } from "app/types/lookup";
import { GET_ROOMS, type InRoom, idOf, MEMBERS, refreshRoom } from "./query";

/** Each answer names the room's id, so that every screen that shows the room follows it. */
type Change<Name extends string, Fields extends keyof Room, Variables> = TypedDocumentNode<
  Record<Name, Pick<Room, "id" | Fields>>,
  Variables
>;
type Removal<Name extends string> = TypedDocumentNode<Record<Name, { id: number; deleted: boolean }>, RoomVariables>;
interface RoomVariables {
  roomId: number;
}

const SUBSCRIBE_TO_ROOM: Change<"subscribeToRoom", "name" | "isSubscribed", RoomVariables> = gql`
  mutation SubscribeRoomToNotifications($roomId: Int!) {
    subscribeToRoom(roomId: $roomId) {
      id
      name
      isSubscribed
    }
  }
`;

const UNSUBSCRIBE_FROM_ROOM: Change<"unsubscribeFromRoom", "name" | "isSubscribed", RoomVariables> = gql`
  mutation UnsubscribeRoomToNotifications($roomId: Int!) {
    unsubscribeFromRoom(roomId: $roomId) {
      id
      name
      isSubscribed
    }
  }
`;

const EDIT_ROOM_NAME: Change<"editRoomName", "name", { input: RoomVariables & { name: string } }> = gql`
  mutation EditRoomName($input: EditRoomNameInput!) {
    editRoomName(input: $input) {
      id
      name
    }
  }
`;

/**
 * The answer brings the whole list of members, which updates the cached room, but not
 * `totalMembers`; useRecount sees to that.
 */
const ADD_MEMBERS_TO_ROOM: Change<"addMembersToRoom", "members", { input: RoomVariables & { userIds: number[] } }> =
  gql`
  mutation AddMembersToRoom($input: AddMembersToRoomInput!) {
    addMembersToRoom(input: $input) {
      id
      ${MEMBERS}
    }
  }
`;

const REMOVE_MEMBER_FROM_ROOM: Change<
  "removeMemberFromRoom",
  "members",
  { input: RoomVariables & { userId: number } }
> = gql`
  mutation RemoveMemberFromRoom($input: RemoveMemberFromRoomInput!) {
    removeMemberFromRoom(input: $input) {
      id
      ${MEMBERS}
    }
  }
`;

/** The service knows this operation by its misspelt name. */
const LEAVE_ROOM: Removal<"leaveRoom"> = gql`
  mutation LaveRoom($roomId: Int!) {
    leaveRoom(roomId: $roomId) {
      id
      deleted
      ${MEMBERS}
    }
  }
`;

const DELETE_ROOM: Removal<"deleteRoom"> = gql`
  mutation DeleteRoom($roomId: Int!) {
    deleteRoom(roomId: $roomId) {
      id
      deleted
    }
  }
`;

/**
 * The id is read when the function is called, and idOf makes it a number, as `Int!` demands: a
 * room given as "12" is sent as 12.
 */
export function useSubscribeToRoom(room: InRoom) {
  const [subscribe] = useMutation(SUBSCRIBE_TO_ROOM);
  return { subscribeToRoom: () => subscribe({ variables: { roomId: idOf(room) } }) };
}

export function useUnsubscribeFromRoom(room: InRoom) {
  const [unsubscribe] = useMutation(UNSUBSCRIBE_FROM_ROOM);
  return { unsubscribeFromRoom: () => unsubscribe({ variables: { roomId: idOf(room) } }) };
}

export function useEditRoomName(room: InRoom) {
  const [edit] = useMutation(EDIT_ROOM_NAME);
  return { editRoomName: (name: string) => edit({ variables: { input: { roomId: idOf(room), name } } }) };
}

/** The answers name the members, not their number: in a large room that is another one. */
function useRecount(room: InRoom) {
  const client = useApolloClient();
  // Runs after a successful change only. The refresh is not waited for, so addMembersToRoom may
  // resolve while the former total is still shown.
  return { onCompleted: () => refreshRoom(client, room) };
}

/** The function tells whether the members were added, and `error` is that of the latest attempt; nothing is thrown. */
export function useAddMembersToRoom(room: InRoom) {
  const [add, { loading, error }] = useMutation(ADD_MEMBERS_TO_ROOM, useRecount(room));
  const addMembersToRoom = (people: SearchEntity[]): Promise<boolean> => {
    // The ids come from `typeSpecificProps`, not from the entity itself. The cast checks nothing,
    // so callers must pass entities that have a numeric id there.
    const userIds = people.map(({ typeSpecificProps }) => typeSpecificProps.id as number);
    return add({ variables: { input: { roomId: idOf(room), userIds } } }).then(
      () => true,
      () => false,
    );
  };
  return { addMembersToRoom, loading, error };
}

/** `error` tells of the latest attempt; nothing is thrown. */
export function useRemoveMemberFromRoom(room: InRoom) {
  const [remove, { loading, error }] = useMutation(REMOVE_MEMBER_FROM_ROOM, useRecount(room));
  const removeMemberFromRoom = (userId: number) => {
    // The promise is not handed back, so without the catch a failure would be an unhandled
    // rejection. The hook's `error` still reports it.
    remove({ variables: { input: { roomId: idOf(room), userId } } }).catch(() => {});
  };
  return { removeMemberFromRoom, loading, error };
}

/** Takes a room out of the member's list, if the list was ever loaded. */
const removeRoom = (room: InRoom) => (cache: ApolloCache) => {
  // While the list is not in the cache, the function gets null and returns it, and nothing is
  // written. Otherwise ids are compared as numbers: room "7" takes out the entry with id 7. Only
  // the list changes; the room's own record stays.
  cache.updateQuery(
    { query: GET_ROOMS },
    (list) => list && { getRooms: list.getRooms.filter(({ id }) => id !== idOf(room)) },
  );
};

export function useLeaveRoom(room: InRoom) {
  // Apollo runs `update` with the answer before the promise resolves, so whoever awaits leaveRoom
  // finds the list already without the room.
  const [leave] = useMutation(LEAVE_ROOM, { update: removeRoom(room) });
  return { leaveRoom: () => leave({ variables: { roomId: idOf(room) } }) };
}

export function useDeleteRoom(room: InRoom) {
  const [remove] = useMutation(DELETE_ROOM, { update: removeRoom(room) });
  return { deleteRoom: () => remove({ variables: { roomId: idOf(room) } }) };
}
