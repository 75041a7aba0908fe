/*
 * Gathers the signed-in member's own fields and the ids of their rooms and groups into one flat
 * object. The rooms are fetched once and then filtered for the different lists, of which
 * realtime_loops alone goes out as an array and the others as joined text.
 */
import type { UserSettings } from "../../app/types/userSettings.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { roomsAdministeredBy, roomsOf } from "../rights.ts";

const idsOf = (rooms: RoomRecord[]) => rooms.map((room) => room.loop_id);

/**
 * The signed-in member's own record. Its lists have no blanks after the commas, because the client compares the pieces
 * unchanged.
 */
export function presentUserSettings(organisation: Organisation, member: MemberRecord): UserSettings {
  const rooms = roomsOf(organisation, member);
  // With room 3 "realtime" and room 5 "private_posts", realtime_loops is [3] and loops_pp is "5".
  const ofKind = (visibility: RoomRecord["visibility"]) =>
    idsOf(rooms.filter((room) => room.visibility === visibility));
  // An empty list joins to an empty text, which splits at commas into one empty piece and not into
  // none.
  return {
    user_id: member.user_id,
    first_name: member.first_name,
    last_name: member.last_name,
    display_user_name: member.display_user_name,
    alias: member.alias,
    email: member.email,
    user_avatar_src: member.user_avatar_src,
    admin_level: member.admin_level,
    loops_admin_of: roomsAdministeredBy(organisation, member).join(","),
    loops_allowed: idsOf(rooms).join(","),
    request_loop_member_of: idsOf(rooms.filter((room) => room.request_loop)).join(","),
    groups_allowed: [...member.groups].join(","),
    realtime_loops: ofKind("realtime"),
    loops_in_home_feed: [...member.home_feed].join(","),
    loops_pp: ofKind("private_posts").join(","),
    external_user: member.external_user,
    is_external: member.external_user,
    profile_post_id: member.profile_post_id,
    permissions: {},
  };
}
