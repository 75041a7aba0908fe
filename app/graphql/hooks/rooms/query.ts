import { gql, type TypedDocumentNode } from "@apollo/client";
import { useQuery } from "@apollo/client/react";
import { AdminLevel } from "app/__generated__/globalTypes";
import type { Room } from "app/types/chat";
import { useUser } from "../user/query";

/** Screens hold it as a number or as the text of an address. */
export interface InRoom {
  roomId: number | string;
}

export const idOf = ({ roomId }: InRoom) => Number.parseInt(String(roomId), 10);

/** What every document asks of a room's members. */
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

/** A room, asked for once: from then on it follows the answers to its changes. */
export function useRoom(room: InRoom) {
  const { loading, error, data } = useQuery(GET_ROOM, { variables: { roomId: idOf(room) } });
  return { loading, error, data: data?.getRoom };
}

/** Whether the member administers a chat. Unlike elsewhere, the level "app" is not enough. */
export function useIsRoomAdmin(room: InRoom): boolean {
  const { data } = useUser();
  return data?.adminLevel === AdminLevel.super || data?.roomsIdsAdminOf.includes(idOf(room)) === true;
}
