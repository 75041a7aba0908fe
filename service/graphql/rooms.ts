/*
 * Answers the chat's GraphQL fields for reading and changing rooms. The fields that change
 * something first get the room from `chatFor`, which also checks the right, then change the
 * records through the membership functions and present the room last, so that the answer shows the
 * new state. `getRoom` and `getRooms` leave the choice of rooms to the functions for rights
 * instead. Members hear of changes over the socket, after the answer.
 */
import { GraphQLError } from "graphql";
import type { Room } from "../../app/types/chat.ts";
import {
  addToRoom,
  leaveRoom,
  peopleOf,
  removeFromRoom,
  subscribe,
  tellOfMembership,
  tellOfName,
} from "../membership.ts";
import { foldersOf } from "../organisation.ts";
import { avatarSrcOf, shownNameOf } from "../present/people.ts";
import { isSubscribedTo } from "../present/rooms.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { isChatAdministrator, maySee, roomsOf } from "../rights.ts";
import type { Asking, GraphqlSubject } from "./subject.ts";

/** The most members that are sent with a room. */
const listedMembers = 50;

/**
 * Counts the members before the list is cut: a room of 120 people is sent with 50 of them and a
 * `totalMembers` of 120. Ids without a member record are dropped by `peopleOf` and do not count.
 */
function presentRoom({ service: { organisation }, member }: Asking, room: RoomRecord): Room {
  const members = peopleOf(organisation, room).map((one) => ({
    id: one.user_id,
    displayName: shownNameOf(one),
    avatarSrc: avatarSrcOf(one),
    isAdmin: room.admins.has(one.user_id),
  }));
  return {
    id: room.loop_id,
    name: room.name,
    isSubscribed: isSubscribedTo(member, foldersOf(organisation, room)),
    members: members.slice(0, listedMembers),
    totalMembers: members.length,
  };
}

type Right = (member: MemberRecord, room: RoomRecord) => boolean;

export const belongs: Right = (member, room) => room.members.has(member.user_id);

export function chatFor({ service, member }: Asking, id: number, right: Right): RoomRecord {
  const room = service.organisation.rooms.get(id);
  // An unknown id fails the first test, so `right` is never called without a room. An unknown
  // room, one of another kind and a missing right all give the same error, which does not reveal
  // whether the room exists.
  if (room?.visibility !== "realtime" || !right(member, room)) throw new GraphQLError("Not available.");
  return room;
}

/**
 * Makes the functions for both directions; `on` is fixed when the table of fields is built. A
 * subscription is kept by folder, so it is set for all the folders of the room.
 */
const subscribing =
  (on: boolean) =>
  ({ roomId }: { roomId: number }, asking: Asking) => {
    const room = chatFor(asking, roomId, belongs);
    subscribe(asking.member, foldersOf(asking.service.organisation, room), on);
    return presentRoom(asking, room);
  };

/** The rooms of the chat, for reading and for changing them. */
export const rooms: GraphqlSubject = {
  types: `
    type RoomMember { id: Int!  displayName: String  avatarSrc: String  isAdmin: Boolean }
    type Room {
      id: Int!  name: String  isSubscribed: Boolean  members: [RoomMember!]  totalMembers: Int  deleted: Boolean
    }
    input AddMembersToRoomInput { roomId: Int!  userIds: [Int!]! }
    input RemoveMemberFromRoomInput { roomId: Int!  userId: Int! }
    input EditRoomNameInput { roomId: Int!  name: String! }
  `,
  query: "getRoom(roomId: Int!): Room  getRooms: [Room!]",
  mutation: `
    addMembersToRoom(input: AddMembersToRoomInput!): Room
    removeMemberFromRoom(input: RemoveMemberFromRoomInput!): Room
    editRoomName(input: EditRoomNameInput!): Room
    leaveRoom(roomId: Int!): Room
    deleteRoom(roomId: Int!): Room
    subscribeToRoom(roomId: Int!): Room
    unsubscribeFromRoom(roomId: Int!): Room
  `,
  fields: {
    getRoom: ({ roomId }, asking) => {
      const { organisation } = asking.service;
      const room = organisation.rooms.get(roomId);
      if (!room || !maySee(organisation, asking.member, room)) throw new GraphQLError("Not available.");
      return presentRoom(asking, room);
    },
    getRooms: (_, asking) =>
      roomsOf(asking.service.organisation, asking.member).map((room) => presentRoom(asking, room)),

    addMembersToRoom: ({ input }, asking) => {
      const room = chatFor(asking, input.roomId, isChatAdministrator);
      // Unknown ids and people who are in the room already are skipped, so an id that is given
      // twice joins and is told once.
      addToRoom(asking.service, asking.member, room, input.userIds);
      return presentRoom(asking, room);
    },
    removeMemberFromRoom: ({ input }, asking) => {
      const room = chatFor(asking, input.roomId, isChatAdministrator);
      // If the user is not in the room, nothing changes and the room is returned as it is.
      removeFromRoom(asking.service, asking.member, room, input.userId);
      return presentRoom(asking, room);
    },
    editRoomName: ({ input }, asking) => {
      const room = chatFor(asking, input.roomId, isChatAdministrator);
      room.name = input.name;
      // The event carries no name, so the record has to hold the new one before people are told.
      tellOfName(asking.service, room);
      return presentRoom(asking, room);
    },
    leaveRoom: ({ roomId }, asking) => {
      const room = chatFor(asking, roomId, belongs);
      // This calls the imported function: the field of the same name is a property and does not
      // hide it.
      leaveRoom(asking.service.organisation, asking.member, room);
      tellOfMembership(asking.service, asking.member, asking.member, "left_room", room);
      // For the one who left, the room counts as deleted, although it stays in the organisation
      // for the others.
      return { ...presentRoom(asking, room), deleted: true };
    },
    deleteRoom: ({ roomId }, asking) => {
      const { organisation } = asking.service;
      const room = chatFor(asking, roomId, isChatAdministrator);
      // `peopleOf` returns a new array, so members can leave during the loop. Leaving clears the
      // room from their menus, home pages and subscriptions, which deleting the record alone would
      // not do.
      for (const one of peopleOf(organisation, room)) {
        leaveRoom(organisation, one, room);
        tellOfMembership(asking.service, asking.member, one, "deleted_room", room);
      }
      organisation.rooms.delete(roomId);
      return { id: roomId, deleted: true };
    },
    subscribeToRoom: subscribing(true),
    unsubscribeFromRoom: subscribing(false),
  },
};
