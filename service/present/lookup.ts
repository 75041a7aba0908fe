/*
 * Gives records of different kinds a common form for search results. The hit functions build flat
 * objects with a type and an _id of prefix and id, and presentEntity switches on that type to make
 * the GraphQL form through the shared entity helper. A record therefore becomes a hit first and an
 * entity second.
 */
import type {
  DataSetHit,
  GroupHit,
  HashtagHit,
  LookupHit,
  MemberHit,
  PostHit,
  RoomHit,
  SearchEntity,
} from "../../app/types/lookup.ts";
import type { DataSetRecord, GroupRecord, HashtagRecord, MemberRecord, PostRecord, RoomRecord } from "../records.ts";
import { avatarSrcOf, presentPerson, shownNameOf } from "./people.ts";

/** Records in the form of the look-up. */
export const memberHit = (member: MemberRecord): MemberHit => ({
  _id: `users-${member.user_id}`,
  type: "users",
  ...presentPerson(member),
  email_text: member.email,
});

/**
 * The group's one external_managed field is sent under two names.
 */
export const groupHit = (group: GroupRecord): GroupHit => ({
  _id: `groups-${group.group_id}`,
  type: "groups",
  id: `groups-${group.group_id}`,
  group_id: group.group_id,
  name: group.group_name,
  external_managed: group.external_managed,
  membership_externally_managed: group.external_managed,
  system_group: group.system_group,
});

export const roomHit = ({ loop_id, name, loop_icon }: RoomRecord): RoomHit => ({
  _id: `loop-${loop_id}`,
  type: "loop",
  loop_id_i: loop_id,
  name,
  loop_icon,
});

export const hashtagHit = ({ interest_id, hashtag }: HashtagRecord): HashtagHit => ({
  _id: `hashtag-${interest_id}`,
  type: "hashtag",
  interest_id_i: interest_id,
  hashtag,
});

/**
 * A hit stands for one record of a data set, not for the whole set. Its _id is made from the
 * record's value, and the set is named in data_set_id_i.
 */
export const dataSetHit = (
  { data_set_id }: DataSetRecord,
  { value, name }: DataSetRecord["records"][0],
): DataSetHit => ({
  _id: `dataset-${value}`,
  type: "dataset",
  data_set_id_i: data_set_id,
  value,
  name,
});

/**
 * One hit covers all the given posts under a shared altpostid, and only their ids are sent.
 */
export const postHit = (altpostid: string, posts: PostRecord[]): PostHit => ({
  _id: `post-${altpostid}`,
  type: "post",
  altpostid,
  posts: posts.map((post) => post.post_id),
});

/**
 * The id is built with the GraphQL name of the type, not with the prefix of the hit's _id: room 7
 * is "loop-7" as a hit and "room-7" here.
 */
const entity = (
  type: SearchEntity["type"],
  id: number | string,
  label: string,
  typeSpecificProps: SearchEntity["typeSpecificProps"] = {},
): SearchEntity => ({ id: `${type}-${id}`, type, label, typeSpecificProps, __typename: "SearchEntity" });

/** The same hit in the form of the GraphQL search. */
export function presentEntity(hit: LookupHit): SearchEntity {
  // The type decides which fields exist on the hit. With strict null checks, TypeScript rejects a
  // kind of hit without a case, because the function could then end without a result.
  switch (hit.type) {
    case "users": {
      const { user_id: id, alias } = hit;
      const name = shownNameOf(hit);
      return entity("user", id, name, { id, displayName: name, alias, label: name, avatarSrc: avatarSrcOf(hit) });
    }
    case "groups":
      return entity("group", hit.group_id, hit.name, { name: hit.name });
    case "loop":
      return entity("room", hit.loop_id_i, hit.name);
    case "hashtag":
      return entity("hashtag", hit.interest_id_i, hit.hashtag);
    case "dataset":
      return entity("dataSet", hit.value, hit.name);
    case "post":
      return entity("altPostId", hit.altpostid, hit.altpostid);
  }
}
