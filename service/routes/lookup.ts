import type { LookupHit, LookupType, SearchLookupReply } from "../../app/types/lookup.ts";
import { memberOf, pageOf, type Request, routes } from "../http.ts";
import type { Organisation } from "../organisation.ts";
import { dataSetHit, groupHit, hashtagHit, memberHit, postHit, roomHit } from "../present/lookup.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";

export interface Question {
  organisation: Organisation;
  asking: MemberRecord;
  /** The typed text in lower case. */
  typed: string;
  /** The room in which the member is typing. Its members are listed first. */
  loop_id: number;
  data_set_id: number;
  status?: string;
  /** Only groups that an administrator can put a member into. */
  isForProfile?: boolean;
}

type Find = (question: Question) => LookupHit[];

const holds = (name: string, typed: string) => name.toLowerCase().includes(typed);

/**
 * Whether a typed text matches a member. Only the beginning of the address counts, because all members share the
 * organisation's domain.
 */
export const isNamed = ({ display_user_name, alias, email }: MemberRecord, typed: string) =>
  holds(display_user_name, typed) || holds(alias, typed) || email.startsWith(typed);

const members: Find = ({ organisation, asking, typed, loop_id }) => {
  const room = organisation.rooms.get(loop_id);
  const isHere = (member: MemberRecord) =>
    room !== undefined && maySee(organisation, asking, room) && room.members.has(member.user_id);
  return [...organisation.members.values()]
    .filter((member) => member.status === "active" && isNamed(member, typed))
    .sort((one, other) => Number(isHere(other)) - Number(isHere(one)))
    .map(memberHit);
};

const groups: Find = ({ organisation, typed, isForProfile }) =>
  [...organisation.groups.values()]
    .filter(
      (group) => holds(group.group_name, typed) && !(isForProfile && (group.system_group || group.external_managed)),
    )
    .map(groupHit);

const rooms: Find = ({ organisation, asking, typed }) =>
  [...organisation.rooms.values()]
    .filter(
      (room) => room.visibility !== "private_posts" && holds(room.name, typed) && maySee(organisation, asking, room),
    )
    .map(roomHit);

const hashtags: Find = ({ organisation, typed }) =>
  [...organisation.hashtags.values()].filter((each) => holds(each.hashtag, typed)).map(hashtagHit);

const dataSetRecords: Find = ({ organisation, typed, data_set_id }) => {
  const set = organisation.dataSets.get(data_set_id);
  return set ? set.records.filter((record) => holds(record.name, typed)).map((record) => dataSetHit(set, record)) : [];
};

const posts: Find = ({ organisation, asking, typed, status }) => {
  const byId = new Map<string, PostRecord[]>();
  for (const post of organisation.posts.values()) {
    const id = String(post.values.alt_post_id ?? "");
    if (!id || !holds(id, typed) || (status && post.status !== status) || !maySee(organisation, asking, post)) continue;
    byId.set(id, [...(byId.get(id) ?? []), post]);
  }
  return Array.from(byId, ([id, bearers]) => postHit(id, bearers));
};

const finders: Record<LookupType, Find[]> = {
  0: [members, hashtags],
  1: [members],
  2: [hashtags],
  3: [dataSetRecords],
  4: [rooms],
  9: [groups],
  10: [members, rooms],
  11: [posts],
  12: [members, groups],
};

/** All matching entries, in the order in which they are offered. */
export const findHits = (type: LookupType, question: Question): LookupHit[] =>
  (finders[type] ?? []).flatMap((find) => find(question));

/** The typed text. Some screens encode it twice. */
export function typedText(c: Request): string {
  const text = c.req.query("q") ?? "";
  try {
    return /%[\da-f]{2}/i.test(text) ? decodeURIComponent(text) : text;
  } catch {
    return text;
  }
}

/**
 * The look-up of members, rooms and other records by a few letters. Without `auto` the same address is the search for
 * posts.
 */
export const lookup = routes((app) => {
  app.get("/search", async (c, next) => {
    if (c.req.query("auto") !== "1") return next();
    const numberIn = (name: string) => Number(c.req.query(name) || 0);
    const question: Question = {
      organisation: c.get("service").organisation,
      asking: memberOf(c),
      typed: typedText(c).trim().toLowerCase(),
      loop_id: numberIn("loop_id"),
      data_set_id: numberIn("data_set_id_i"),
      status: c.req.query("status"),
      isForProfile: numberIn("profile_groups") === 1,
    };
    const found = findHits(numberIn("type") as LookupType, question);
    const answer: SearchLookupReply = { search: { total: found.length, hits: pageOf(c, found) } };
    return c.json(answer);
  });
});
