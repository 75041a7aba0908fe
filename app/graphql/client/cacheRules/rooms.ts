import type { TypePolicies } from "@apollo/client";

export const rooms: TypePolicies = {
  // Whether somebody administers a room belongs to the room: kept by person, the last room asked for would decide.
  RoomMember: { keyFields: false },
};
