import type { TypePolicies } from "@apollo/client";

export const rooms: TypePolicies = {
  // `isAdmin` is about one room: if members were kept by their id, the answer for the last room would count for all.
  RoomMember: { keyFields: false },
};
