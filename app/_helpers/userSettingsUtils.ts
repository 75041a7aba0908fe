import type { UserSettings } from "app/types/userSettings";

type RoomId = number | string;

const member = () => ZELTO.store.getState().userSettings;

let atStart: ReturnType<typeof member> | undefined;

const hasLevel = (...levels: string[]) => levels.includes(member().admin_level ?? "");

/** Whether a list holds an id. Records have lists as comma text or as arrays, and ids as numbers or text. */
const holds = (list: string | number[] = "", id: RoomId) => String(list).split(",").includes(String(id));

/** Whether a member comes from outside the organisation. Records carry one of the two marks, or both. */
export const isOutsideMember = ({ external_user, is_external }: Partial<UserSettings>): boolean =>
  Number(external_user ?? is_external) === 1;

const isSuperAdmin = () => hasLevel("super");
const isAppAdmin = () => hasLevel("super", "app");
const isTeamAdmin = () => hasLevel("super", "app", "team");

const isAdminOfRoom = (roomId: RoomId) => holds(member().loops_admin_of, roomId) || isAppAdmin();

/** Also true where the member has asked to be let in. Administrators are members of their own rooms only. */
export const hasRoom = ({ loops_allowed, request_loop_member_of }: Partial<UserSettings>, roomId: RoomId): boolean =>
  holds(loops_allowed, roomId) || holds(request_loop_member_of, roomId);
const isMemberOfRoom = (roomId: RoomId) => hasRoom(member(), roomId);

/**
 * Whether the member may post in a room. A room that is not known yet is fetched: the answer is 0 now, and right the
 * next time.
 */
function canPostInRoom(roomId: RoomId): 0 | 1 {
  let room = ZELTO.loops.get(roomId);
  if (!room) {
    room = ZELTO.loops.add({ id: roomId, loop_id: roomId });
    room.fetch();
  }
  const { is_admin, is_member, only_admin_can_create_posts } = room.attributes;
  return is_admin || (is_member && !only_admin_can_create_posts) ? 1 : 0;
}

/** What the signed-in member may do. */
export const userSettingsUtils = {
  isSuperAdmin,
  isAppAdmin,
  isTeamAdmin,
  isAdminOfRoom,
  isAdminOfLoop: isAdminOfRoom,
  isMemberOfRoom,
  isMemberOfLoop: isMemberOfRoom,
  canPostInRoom,
  canPostInLoop: canPostInRoom,
  /** The member's record as it was at the start. Read the store for the present state. */
  get userInfo() {
    // This getter may be read before the member's record has arrived.
    if (!atStart?.user_id) atStart = member();
    return atStart;
  },
};

declare global {
  interface Zelto {
    userSettingsUtils: typeof userSettingsUtils;
    /** The same object under its older name. */
    pulse: typeof userSettingsUtils;
  }
}
