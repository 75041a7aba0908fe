import { avatarSrcOf, shownNameOf } from "../present/people.ts";
import { roomsAdministeredBy } from "../rights.ts";
import type { GraphqlSubject } from "./subject.ts";

/** Who one is, and who is there. */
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
    notifyUserIsOnline: (_, { service, member }) => {
      const notice = { type: "checkIn", timestamp: service.clock.now(), id: member.user_id };
      service.subscriptions.publish("userOnlineNotification", { userId: member.user_id }, notice);
      return true;
    },
    userOnlineNotification: (args, { service }) => service.subscriptions.subscribe("userOnlineNotification", args),
  },
};
