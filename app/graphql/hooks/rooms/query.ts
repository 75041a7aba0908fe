import { type ApolloClient, gql, type TypedDocumentNode } from "@apollo/client";
import { useQuery } from "@apollo/client/react";
import { AdminLevel } from "app/__generated__/globalTypes";
import type { Room } from "app/types/chat";
import { useUser } from "../user/query";

/** Screens have the id as a number, or as text from an address. */
export interface InRoom {
  roomId: number | string;
}

export const idOf = ({ roomId }: InRoom) => Number.parseInt(String(roomId), 10);

/** The fields of a room's members that every document asks for. */
export const MEMBERS = "members { id displayName avatarSrc isAdmin }";

const GET_ROOM: TypedDocumentNode<{ getRoom: Room }, { roomId: number }> = gql`
  query GetRoom($roomId: Int!) {
    getRoom(roomId: $roomId) {
      id
      name
      isSubscribed
      ${MEMBERS}
      totalMembers
    }
  }
`;

export const GET_ROOMS: TypedDocumentNode<{ getRooms: Pick<Room, "id" | "name">[] }> = gql`
  query GetRooms {
    getRooms {
      id
      name
    }
  }
`;

/** Loads a room again, for all that show it. Until an answer comes, the former record counts. */
export function refreshRoom(client: ApolloClient, room: InRoom): void {
  const variables = { roomId: idOf(room) };
  client.query({ query: GET_ROOM, variables, fetchPolicy: "network-only" }).catch(() => {});
}

/**
 * A room, loaded once: from then on the answers to its changes and `refreshRoom` keep it up to date. With
 * "cache-and-network" it is loaded again for each screen that opens.
 */
export function useRoom(room: InRoom, fetchPolicy?: "cache-and-network") {
  const { loading, error, data } = useQuery(GET_ROOM, { variables: { roomId: idOf(room) }, fetchPolicy });
  return { loading, error, data: data?.getRoom };
}

/** Whether the member administers a chat. Unlike elsewhere, the level "app" is not enough. */
export function useIsRoomAdmin(room: InRoom): boolean {
  const { data } = useUser();
  return data?.adminLevel === AdminLevel.super || data?.roomsIdsAdminOf.includes(idOf(room)) === true;
}
