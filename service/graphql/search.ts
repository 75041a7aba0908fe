/*
 * Answers the chat's search with the hits of the ordinary look-up. The type is translated into the
 * look-up's number, the hits are narrowed to a room if one is given, and what remains is cut and
 * presented as entities.
 */
import type { SearchEntityType } from "../../app/__generated__/globalTypes.ts";
import type { LookupHit, LookupType } from "../../app/types/lookup.ts";
import { presentEntity } from "../present/lookup.ts";
import { maySee } from "../rights.ts";
import { findHits } from "../routes/lookup.ts";
import type { Asking, GraphqlSubject } from "./subject.ts";

/** The look-up's own numbers for the types of entries. */
const lookupTypes: Partial<Record<SearchEntityType, LookupType>> = {
  userAndHashtag: 0,
  user: 1,
  hashtag: 2,
  room: 4,
  group: 9,
  userAndRoom: 10,
  altPostId: 11,
  userAndGroup: 12,
};

const mostFound = 100;

interface Input {
  searchText?: string;
  type: SearchEntityType;
  /** If given, only members of this room are found. */
  roomId?: number;
}

function find({ searchText = "", type, roomId }: Input, { service, member }: Asking): LookupHit[] {
  const { organisation } = service;
  const lookupType = lookupTypes[type];
  // The comparison is with undefined because 0 is a valid number here. Types without a number,
  // such as `post`, find nothing.
  if (lookupType === undefined) return [];
  const typed = searchText.trim().toLowerCase();
  const found = findHits(lookupType, { organisation, asking: member, typed, loop_id: 0, data_set_id: 0 });
  if (!roomId) return found;
  const room = organisation.rooms.get(roomId);
  // A room that the member may not see gives an empty list, so its membership cannot be found out
  // by searching.
  if (!room || !maySee(organisation, member, room)) return [];
  // Hits that are not users pass unfiltered.
  return found.filter((hit) => hit.type !== "users" || room.members.has(hit.user_id));
}

/** The look-up while somebody types, for the chat. */
export const search: GraphqlSubject = {
  types: `
    enum SearchEntityType {
      altPostId dataSet group hashtag post profile room user userAndGroup userAndHashtag userAndRoom
    }
    type SearchEntity { id: String!  type: SearchEntityType  label: String  typeSpecificProps: JSON }
    input SearchByTypeInput { searchText: String  type: SearchEntityType!  roomId: Int }
  `,
  query: "search(input: SearchByTypeInput!): [SearchEntity!]",
  fields: {
    // The cut comes after the filter for the room, so people outside the room do not use up the
    // 100 places.
    search: ({ input }, asking) => find(input, asking).slice(0, mostFound).map(presentEntity),
  },
};
