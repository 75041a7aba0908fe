/*
 * Builds a member's page as another member sees it: the profile post in the usual post form, with
 * fields of the member record and lists of skills, badges, events and rooms on top. profileLists
 * works these lists out in full, and presentProfile cuts each of them to `shown` entries.
 * Throughout, `member` is the one whose page it is, while `reader` decides what may appear on it.
 */
import type { Profile, ProfileRoom } from "../../app/types/posts.ts";
import { hasCompleted, isOfType } from "../answers.ts";
import { eventSpan } from "../eventSpan.ts";
import { type Organisation, postsOf } from "../organisation.ts";
import type { MemberRecord, PostRecord, RoomRecord } from "../records.ts";
import { maySee, roomsOf } from "../rights.ts";
import { presentMembership } from "./people.ts";
import { presentPost } from "./posts.ts";

/** The page shows the first ten of each list, and asks for the whole list if there are that many. */
const shown = 10;

/**
 * Picks three fields by name so that the rest of the room record, such as its members and unread
 * counts, stays out of the page.
 */
const presentRooms = (rooms: RoomRecord[]): ProfileRoom[] =>
  rooms.map(({ loop_id, loop_icon, name }) => ({ loop_id, loop_icon, name }));

const startOf = (post: PostRecord) => eventSpan(post.values.event_datetime).start;

/** The whole lists of a member's page, without what the reader may not see. `now` decides which events are over. */
export function profileLists(organisation: Organisation, reader: MemberRecord, member: MemberRecord, now: number) {
  // Rooms of other kinds, such as "realtime" and "private_posts", drop out here. Badges, shared
  // rooms and public rooms all start from this list and so inherit both conditions.
  const rooms = roomsOf(organisation, member).filter(
    (room) => /^(public|private)$/.test(room.visibility) && maySee(organisation, reader, room),
  );
  // The end has to lie before `now`, so an event that ends exactly at `now` is not over yet. The
  // answer looked up is the member's, not the reader's.
  const hasAttended = (post: PostRecord) =>
    eventSpan(post.values.event_datetime).end < now && post.answers.get(member.user_id)?.value === "Attending";
  // Latest start first. Spreading makes a new array, so sorting leaves the stored posts in their
  // order.
  const attended = [...organisation.posts.values()]
    .filter((post) => hasAttended(post) && maySee(organisation, reader, post))
    .sort((one, other) => startOf(other) - startOf(one));
  const badges = rooms.filter((room) => {
    const lessons = postsOf(organisation, room).filter((post) => isOfType(organisation, post, "training"));
    // `every` is true for an empty list, so without the length check each room that has no lessons
    // would give a badge.
    return lessons.length > 0 && lessons.every((post) => hasCompleted(organisation, member, post));
  });
  return {
    skills: member.skills.map((title) => ({ title })),
    training_badges: badges.map(({ loop_id, loop_icon, name }) => ({ loop_id, loop_icon, loop_name: name })),
    events_attended: attended.map(({ post_id, title }) => ({ post_id, title })),
    shared_loops: presentRooms(rooms.filter((room) => room.members.has(reader.user_id))),
    public_loops: presentRooms(rooms.filter((room) => room.visibility === "public")),
  };
}

export function presentProfile(
  organisation: Organisation,
  reader: MemberRecord,
  member: MemberRecord,
  now: number,
): Profile {
  const post = organisation.posts.get(member.profile_post_id);
  // The page is built on the profile post, so there is nothing to fall back to without it.
  if (!post) throw new Error(`Member ${member.user_id} has no profile`);
  const lists = profileLists(organisation, reader, member, now);
  const isActive = member.status === "active";
  // The spread has to come first: `status` below replaces the one from presentPost, so even a
  // pending edit of the page goes out as "visible" or "admin_deleted".
  return {
    ...presentPost(organisation, reader, post),
    first_name: member.first_name,
    last_name: member.last_name,
    status: isActive ? "visible" : "admin_deleted",
    member_data: { member_bg: member.member_bg },
    local_auth: member.provider === "local" ? 1 : 0,
    member_status: isActive ? "active" : "disabled",
    admin_level: member.admin_level,
    is_subscribed: reader.subscriptions.members.has(member.user_id) ? 1 : 0,
    external_user: member.external_user,
    groups: [...organisation.groups.values()]
      .filter((group) => member.groups.has(group.group_id))
      .map((group) => presentMembership(member, group)),
    skills: lists.skills.slice(0, shown),
    training_badges: lists.training_badges.slice(0, shown),
    events_attended: lists.events_attended.slice(0, shown),
    shared_loops: lists.shared_loops.slice(0, shown),
    public_loops: lists.public_loops.slice(0, shown),
  };
}
