import type { SearchEntityType } from "../__generated__/globalTypes.ts";
import type { Flag } from "./flags.ts";
import type { Person } from "./people.ts";

/**
 * The kinds of records that a look-up finds: 0 members and hashtags, 1 members, 2 hashtags, 3 records of a data set, 4
 * rooms, 9 groups, 10 members and rooms, 11 posts by their alternate id, 12 members and groups.
 */
export type LookupType = 0 | 1 | 2 | 3 | 4 | 9 | 10 | 11 | 12;

interface Hit {
  /** The type, a hyphen and the id: "users-5". */
  _id: string;
}

export interface MemberHit extends Hit, Person {
  type: "users";
  email_text: string;
}

export interface GroupHit extends Hit {
  type: "groups";
  /** The same as `_id`. */
  id: string;
  group_id: number;
  name: string;
  external_managed: Flag;
  membership_externally_managed: Flag;
  system_group: Flag;
}

export interface RoomHit extends Hit {
  type: "loop";
  loop_id_i: number;
  name: string;
  loop_icon: string;
}

export interface HashtagHit extends Hit {
  type: "hashtag";
  interest_id_i: number;
  /** Without "#". */
  hashtag: string;
}

export interface DataSetHit extends Hit {
  type: "dataset";
  data_set_id_i: number;
  value: string;
  name: string;
}

export interface PostHit extends Hit {
  type: "post";
  altpostid: string;
  /** The ids of the posts with this alternate id. */
  posts: number[];
}

export type LookupHit = MemberHit | GroupHit | RoomHit | HashtagHit | DataSetHit | PostHit;

export interface SearchLookupReply<Found extends LookupHit = LookupHit> {
  search: {
    /** The number of hits on all pages. */
    total: number;
    hits: Found[];
  };
}

/** A hit in the form of the GraphQL search. */
export interface SearchEntity {
  /** The type, a hyphen and the id: "user-5". */
  id: string;
  /** "unknown" for a typed text for which nothing was found. */
  type: SearchEntityType | "unknown";
  label: string;
  /** Further values, which depend on the type. People are also found by them. */
  typeSpecificProps: Record<string, unknown>;
  __typename: "SearchEntity";
}
