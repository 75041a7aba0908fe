/*
 * Tells members who is signed in and who is online. Check-ins and check-outs are published under
 * the id of the member concerned, and each subscription follows one such id. The list of online
 * members comes from the open sockets, not from these notices.
 */
import { avatarSrcOf, shownNameOf } from "../present/people.ts";
import { roomsAdministeredBy } from "../rights.ts";
import type { Service } from "../service.ts";
import type { GraphqlSubject } from "./subject.ts";

export function tellPresence({ subscriptions, clock }: Service, id: number, type: "checkIn" | "checkOut"): void {
  subscriptions.publish("userOnlineNotification", { userId: id }, { type, timestamp: clock.now(), id });
}

/** The signed-in member, and the members who are online. */
export const presence: GraphqlSubject = {
  types: `
    enum AdminLevel { app none super team }
    type Me { id: Int!  displayName: String  avatarSrc: String  roomsIdsAdminOf: [Int!]  adminLevel: AdminLevel }
    type OnlineUser { id: Int! }
    type OnlineNotice { type: String  timestamp: Int  id: Int }
  `,
  query: "getMySettings: Me  getOnlineUsers: [OnlineUser!]",
  mutation: "notifyUserIsOnline: Boolean",
  subscription: "userOnlineNotification(userId: Int!): OnlineNotice",
  fields: {
    getMySettings: (_, { service, member }) => ({
      id: member.user_id,
      displayName: shownNameOf(member),
      avatarSrc: avatarSrcOf(member),
      roomsIdsAdminOf: roomsAdministeredBy(service.organisation, member),
      adminLevel: member.admin_level,
    }),
    getOnlineUsers: (_, { service }) => service.sockets.onlineMembers().map(({ user_id }) => ({ id: user_id })),
    // Only publishes a check-in for the asking member; it does not change the list of online
    // members.
    notifyUserIsOnline: (_, { service, member }) => {
      tellPresence(service, member.user_id, "checkIn");
      return true;
    },
    userOnlineNotification: ({ userId }, { service }) => {
      // Has to come before the announcement below, or the new subscriber would miss it. As that
      // one is published in the usual way, earlier subscribers to the same member may hear a
      // repeated check-in.
      const notices = service.subscriptions.subscribe("userOnlineNotification", { userId });
      // The subscriber has no other source, so a member who is online already is announced again.
      const isHere = service.sockets.onlineMembers().some(({ user_id }) => user_id === userId);
      if (isHere) tellPresence(service, userId, "checkIn");
      return notices;
    },
  },
};
