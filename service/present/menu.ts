/*
 * Adapts the shared menu to one member. presentMenu first settles which links the member gets and
 * then filters the order, the sections and the favourites by them, so that a dropped room vanishes
 * from the lists too. presentLink decides about rooms by membership, the readers table decides
 * about screens of the app, and chatSections adds the member's own chats.
 */
import type { MenuData, MenuLink } from "../../app/types/menu.ts";
import { roomLink } from "../data/menu.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";

const isTeamAdmin = (member: MemberRecord) => hasLevel(member, "team");

/** The members who may open screens of the app that are not for everybody, by the key of their link. */
const readers: Record<string, (member: MemberRecord) => boolean> = {
  // The opposite of the next two: a member gets either this link or those, not both.
  yu: (member) => !isTeamAdmin(member),
  yuseman: isTeamAdmin,
  yea: isTeamAdmin,
  ypman: (member) => hasLevel(member, "app"),
};

/** The app's menu with the member's favourites, open categories and rooms, and without rooms that they may not see. */
export function presentMenu(organisation: Organisation, member: MemberRecord): MenuData {
  // The clone is needed because chatSections pushes keys into the arrays of this menu. Without it,
  // one member's chats would end up in everybody's menu.
  const menu = structuredClone(organisation.menu);
  const links = { ...menu.links_info };
  // Rooms that only the member's own list names get a link here. A link that the menu already has
  // is kept.
  for (const loop_id of member.menu.rooms) links[`l${loop_id}`] ??= roomLink(loop_id);

  const links_info: Record<string, MenuLink> = {};
  for (const link of Object.values(links)) {
    const presented = presentLink(organisation, member, link);
    if (presented) links_info[link.key] = presented;
  }
  // A key that is missing from the readers gives undefined and is let through, so a link that is
  // not for everybody needs an entry there.
  const default_links_info = Object.fromEntries(
    Object.entries(menu.default_links_info).filter(([key]) => readers[key]?.(member) ?? true),
  );
  // Links of the app stay if the member may read them, and keys such as "l20" stay if their room's
  // link was kept. Any other key, such as that of a section, stays.
  const isThere = (key: string) => {
    if (key in menu.default_links_info) return key in default_links_info;
    return !/^l\d+$/.test(key) || key in links_info;
  };
  // Later entries win, so the chat sections and the member's favourites replace those of the menu.
  const parents = {
    ...menu.parents,
    ...chatSections(organisation, member, menu),
    favoritesSection: member.menu.favorites,
  };
  return {
    ...menu,
    order: menu.order.filter(isThere),
    parents: Object.fromEntries(Object.entries(parents).map(([key, items]) => [key, items.filter(isThere)])),
    categories_info: Object.fromEntries(
      Object.entries(menu.categories_info).map(([key, category]) => [
        key,
        { ...category, expand: member.menu.expand[key] ?? category.expand },
      ]),
    ),
    links_info,
    default_links_info,
    total_items: Object.keys(links_info).length + Object.keys(default_links_info).length,
  };
}

/** The sections for chats, including the member's chats that the app's menu does not list. */
function chatSections(
  { rooms }: Organisation,
  member: MemberRecord,
  { order, parents }: MenuData,
): MenuData["parents"] {
  const { chatsSection = [], directMessagesSection = [] } = parents;
  // Holds the keys that the menu already places, at the top or in a section, so that such a chat
  // is not listed a second time.
  const placed = new Set([...order, ...Object.values(parents).flat()]);
  for (const loop_id of member.menu.rooms) {
    const room = rooms.get(loop_id);
    const key = `l${loop_id}`;
    if (room?.visibility !== "realtime" || placed.has(key)) continue;
    (room.direct_message ? directMessagesSection : chatsSection).push(key);
  }
  return { chatsSection, directMessagesSection };
}

function presentLink(organisation: Organisation, member: MemberRecord, link: MenuLink): MenuLink | undefined {
  if (link.loop_id === undefined) return link;
  const room = organisation.rooms.get(link.loop_id);
  // Also true for a room that does not exist, so its link is dropped just as for a member outside
  // the room.
  if (!room?.members.has(member.user_id)) return undefined;
  const { name, loop_type, loop_icon, visibility } = room;
  // Name and type come from the room as it is now, not from the stored link. A realtime room keeps
  // whatever icon the link has.
  return { ...link, name, loop_type, ...(visibility !== "realtime" && { icon: loop_icon }) };
}
