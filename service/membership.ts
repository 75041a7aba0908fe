import { foldersOf, type Organisation } from "./organisation.ts";
import type { FolderRecord, MemberRecord, PostRecord, RoomRecord } from "./records.ts";
import type { Service } from "./service.ts";

export function subscribe(member: MemberRecord, folders: FolderRecord[], on: boolean): void {
  for (const { folder_id } of folders) {
    if (on) member.subscriptions.folders.add(folder_id);
    else member.subscriptions.folders.delete(folder_id);
  }
}

/** Whether the member has subscribed to the post itself, its folder, its author or one of its tags. */
export const follows = ({ user_id, subscriptions }: MemberRecord, post: PostRecord): boolean =>
  post.subscribers.has(user_id) ||
  subscriptions.folders.has(post.folder_id) ||
  subscriptions.members.has(post.user_id) ||
  post.tags.some((tag) => subscriptions.hashtags.has(tag));

/**
 * Adds a member to a room. The room is then in their menu and on their home page, and they are subscribed if the room's
 * settings say so.
 */
export function joinRoom(organisation: Organisation, member: MemberRecord, room: RoomRecord): void {
  if (room.members.has(member.user_id)) return;
  room.members.add(member.user_id);
  member.menu.rooms.add(room.loop_id);
  if (!room.default_hide_from_home && room.visibility !== "realtime") member.home_feed.add(room.loop_id);
  if (room.auto_subscribe) subscribe(member, foldersOf(organisation, room), true);
}

export function leaveRoom(organisation: Organisation, member: MemberRecord, room: RoomRecord): void {
  room.members.delete(member.user_id);
  room.admins.delete(member.user_id);
  member.menu.rooms.delete(room.loop_id);
  member.home_feed.delete(room.loop_id);
  subscribe(member, foldersOf(organisation, room), false);
}

/**
 * Tells a member over the socket that they have joined or lost a room, once the answer has been sent. What others do
 * also changes the member's rights.
 */
export function tellOfMembership(
  { sockets }: Service,
  by: MemberRecord,
  member: MemberRecord,
  room_change_action: "joined_room" | "left_room" | "deleted_room",
  { loop_id }: RoomRecord,
): void {
  const change = { room_change_action, room_id: loop_id, user_id: member.user_id };
  setTimeout(() => {
    sockets.send(member, "roomMemberChange", change);
    if (by !== member) sockets.send(member, "userSettingsUpdated");
  });
}

export const peopleOf = ({ members }: Organisation, room: RoomRecord): MemberRecord[] =>
  [...room.members].flatMap((id) => members.get(id) ?? []);

/** Tells the people in a room of its new name, which their menus show. */
export function tellOfName({ organisation, sockets }: Service, room: RoomRecord): void {
  for (const one of peopleOf(organisation, room)) setTimeout(() => sockets.send(one, "menuInfoUpdated"));
}

/** Adds members to a room and tells them. Those who are in it already are not told. */
export function addToRoom(service: Service, by: MemberRecord, room: RoomRecord, ids: number[]): void {
  const { organisation } = service;
  for (const id of ids) {
    const newcomer = organisation.members.get(id);
    if (!newcomer || room.members.has(id)) continue;
    joinRoom(organisation, newcomer, room);
    tellOfMembership(service, by, newcomer, "joined_room", room);
  }
}

export function removeFromRoom(service: Service, by: MemberRecord, room: RoomRecord, id: number): void {
  const { organisation } = service;
  const member = organisation.members.get(id);
  if (!member || !room.members.has(id)) return;
  leaveRoom(organisation, member, room);
  tellOfMembership(service, by, member, "left_room", room);
}
