/*
 * Creates and edits rooms from one form, and deletes single folders. Both saving routes pass the
 * sent body to save, which checks it, stores the folders, sets the room's own fields and ends with
 * administrators and members. The records are shared and changed in place, so a new room is stored
 * first and taken out again if save throws. Its menu entry is made last, when nothing can be
 * refused any more.
 */
import type { Flag } from "../../app/types/flags.ts";
import type { RoomMeta, RoomOptions } from "../../app/types/rooms.ts";
import { room as newRoom } from "../data/roomBuilder.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes, tell } from "../http.ts";
import { addToRoom, tellOfName } from "../membership.ts";
import { foldersOf, nextId } from "../organisation.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator } from "../rights.ts";
import { roomOf } from "./rooms.ts";

/**
 * Picked people as comma-separated ids, for example "5,12".
 */
type People = Record<"user_ids" | "group_ids" | "unknowns", string>;

interface SentRoom extends Partial<Record<keyof RoomOptions | "loop_post_sort", unknown>> {
  name?: string;
  description?: string;
  visibility?: string;
  loop_type?: string;
  folders?: { folder_id: number | string; form_id: number; name: string }[];
  meta?: RoomMeta;
  admins?: People;
  members?: People;
  categoryKey?: string | null;
}

/**
 * Flags that any administrator of the room may set. Those in the next list are applied only for
 * members with the level "app", and are passed over silently for others.
 */
const ofEverybody = [
  "auto_subscribe",
  "default_hide_from_home",
  "only_admin_can_create_posts",
  "prohibit_comments",
  "request_loop",
  "wiki_room",
] as const;
const ofAdministrators = ["dont_allow_home_feed_removal", "users_can_leave_voluntarily"] as const;

/**
 * Form values may be text, and "0" and "false" are truthy strings, so they are named here. Missing
 * and empty values also give 0.
 */
const isOn = (value: unknown): Flag => (value && value !== "0" && value !== "false" ? 1 : 0);

/**
 * The ids of the picked members, with those of the picked groups. E-mail addresses of other people are ignored here.
 */
function idsOf(c: Request, { user_ids = "", group_ids = "" }: Partial<People> = {}): number[] {
  // Dropping empty parts matters because Number("") is 0: "5,,12" gives [5, 12], and an empty list
  // gives no ids instead of the id 0.
  const numbers = (list: string) => list.split(",").filter(Boolean).map(Number);
  const groups = numbers(group_ids);
  // A member of several picked groups comes once from here, but may also be among user_ids: "5,7"
  // with a group holding 7 gives [5, 7, 7].
  const inGroups = [...c.get("service").organisation.members.values()].filter((member) =>
    groups.some((group) => member.groups.has(group)),
  );
  return [...numbers(user_ids), ...inGroups.map((member) => member.user_id)];
}

/**
 * Renames the sent folders that already belong to the room and creates the others. Folders of the
 * room that are not sent stay as they are.
 */
function saveFolders(c: Request, member: MemberRecord, room: RoomRecord, sent: NonNullable<SentRoom["folders"]>) {
  const { organisation } = c.get("service");
  for (const { folder_id, form_id, name } of sent) {
    const stored = organisation.folders.get(Number(folder_id));
    // The room is compared too, so an id from another room cannot rename that room's folder; such
    // an entry is treated as a new folder.
    if (stored?.loop_id === room.loop_id) {
      stored.name = name;
      continue;
    }
    // A new folder needs a known form, since an unknown one has no permission and is refused.
    // Renaming skips these checks, and so form_id does not change for a stored folder.
    const permission = organisation.forms.get(Number(form_id))?.folder_creation_permissions;
    allow(permission && permission !== "system");
    allow(permission !== "super_admin" || hasLevel(member, "app"));
    allow(permission !== "internal" || member.external_user === 0);
    // Taken anew on each turn, when the folder made on the turn before is already in the map.
    const id = nextId(organisation.folders);
    organisation.folders.set(id, {
      folder_id: id,
      loop_id: room.loop_id,
      form_id: Number(form_id),
      name,
      folder_hashtag: "",
      email_address: `folder-${id}@in.acme.test`,
      meta: {},
    });
  }
}

/**
 * Applies a sent form to a stored room. It throws on a refusal, and callers that need the earlier
 * state must restore it themselves.
 */
function save(c: Request, member: MemberRecord, room: RoomRecord, sent: SentRoom, isNew = false): void {
  if (!sent.name?.trim()) refuse(400, "A room needs a name.");
  if (!sent.folders?.[0]?.name) refuse(400, "A room needs a folder.");
  const { name, description, visibility, loop_type, meta, loop_post_sort, folders } = sent;
  // Runs before the room's own fields are set, so a refused form leaves the name and settings of
  // the room untouched.
  saveFolders(c, member, room, folders);
  Object.assign(room, { name, description: description ?? "", loop_type, meta: meta ?? room.meta });
  // Any other value, such as "realtime", leaves the visibility as it is.
  if (visibility === "private" || visibility === "public") room.visibility = visibility;
  const keys = [...ofEverybody, ...(hasLevel(member, "app") ? ofAdministrators : [])];
  // Flags that were not sent keep their value; a flag sent as "0" is switched off.
  for (const key of keys) if (key in sent) room[key] = isOn(sent[key]);
  // Accepts the name of an order or a switch: "title_alpha_asc" and "1" sort by title, while
  // "default", "0" and a missing value do not. "default" needs its own test because isOn would
  // count it as on.
  const isByTitle = loop_post_sort === "title_alpha_asc" || (loop_post_sort !== "default" && isOn(loop_post_sort));
  room.loop_post_sort = isByTitle ? "title_alpha_asc" : "default";
  // Whoever makes a room owns it, also together with others.
  const owners = isNew ? [member.user_id, ...idsOf(c, sent.admins)] : idsOf(c, sent.admins);
  // This only adds administrators; those absent from the list keep their role. room.members is
  // read here before addToRoom runs, so newcomers can still be told apart.
  for (const id of owners) {
    const owner = c.get("service").organisation.members.get(id);
    // Newcomers are told when they join.
    if (owner && owner !== member && room.members.has(id) && !room.admins.has(id))
      tell(c, owner, "userSettingsUpdated");
    room.admins.add(id);
  }
  addToRoom(c.get("service"), member, room, [...owners, ...idsOf(c, sent.members)]);
}

/** Saves rooms for the room creator. */
export const roomSaving = routes((app) => {
  app.post("/loops", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    allow(member.external_user === 0);
    const sent = c.get("body") as SentRoom;
    const loop_id = nextId(organisation.rooms);
    // The room starts without members, administrators and folders; save fills in all three.
    const { room } = newRoom(loop_id, "", "", { members: [], admins: [], folders: [] });
    room.loop_icon = "";
    organisation.rooms.set(loop_id, room);
    const { parents, categories_info } = organisation.menu;
    try {
      save(c, member, room, sent, true);
    } catch (refusal) {
      // save may have stored some folders before it threw. They are found through the room, so
      // they go first and the room after them.
      for (const { folder_id } of foldersOf(organisation, room)) organisation.folders.delete(folder_id);
      organisation.rooms.delete(loop_id);
      throw refusal;
    }
    // Looks at own keys only, so a key like "constructor" finds nothing. With an unknown category
    // the room is still created, but without a menu entry.
    if (sent.categoryKey && Object.hasOwn(parents, sent.categoryKey)) {
      const entries = parents[sent.categoryKey] ?? [];
      // Below a category inside this one the room would look like one of its rooms.
      const firstCategory = entries.findIndex((key) => key in categories_info);
      // With entries ["l5", "l7", "section2"], where section2 is a category, the new room goes to
      // index 2, before section2. Without a category findIndex gives -1 and the room goes to the
      // end.
      entries.splice(firstCategory < 0 ? entries.length : firstCategory, 0, `l${loop_id}`);
    }
    return c.json({ loop_id });
  });

  app.put("/loops/:room", (c) => {
    const member = memberOf(c);
    const room = roomOf(c);
    // Copied before save, which changes this same record; afterwards the old name could not be
    // compared.
    const { name } = room;
    allow(isRoomAdministrator(c.get("service").organisation, member, room));
    save(c, member, room, c.get("body") as SentRoom);
    if (room.name !== name) tellOfName(c.get("service"), room);
    return c.json({ loop_id: room.loop_id });
  });

  /** Deletes a folder with its posts. */
  app.delete("/loops/:room/folders/:folder", (c) => {
    const { organisation } = c.get("service");
    const room = roomOf(c);
    const folder = organisation.folders.get(numberOf(c, "folder"));
    allow(isRoomAdministrator(organisation, memberOf(c), room) && folder?.loop_id === room.loop_id);
    // The folder is known to be in this room by now, so a count of 1 means that it is the last
    // one.
    if (foldersOf(organisation, room).length === 1) refuse(400, "A room needs a folder.");
    for (const post of organisation.posts.values()) {
      if (post.folder_id === folder.folder_id) organisation.posts.delete(post.post_id);
    }
    organisation.folders.delete(folder.folder_id);
    return c.json({});
  });
});
