/*
 * Registers the routes by which a member joins a room, deletes it, changes its pictures, shows or
 * hides it in the home feed, or lists its members. A handler takes the member and the room from
 * the request, checks the rights with allow, and then changes the shared organisation records in
 * place. The checks come first because nothing here undoes a change once it is made.
 */
import { allow, memberOf, numberOf, routes } from "../http.ts";
import { joinRoom, tellOfMembership } from "../membership.ts";
import { foldersOf } from "../organisation.ts";
import { presentPeople } from "../present/people.ts";
import type { RoomRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator, maySee } from "../rights.ts";
import { keepFile } from "../uploads.ts";
import { roomOf } from "./rooms.ts";

/** The actions on a room's page: joining and leaving, changing its pictures, writing to all members. */
export const roomPage = routes((app) => {
  app.post("/loops/:room/members/:user", (c) => {
    const service = c.get("service");
    const member = memberOf(c);
    const room = roomOf(c);
    // Members can join only for themselves: the id in the address has to be that of the member who
    // asks. External users are refused even in public rooms.
    allow(numberOf(c, "user") === member.user_id && room.visibility === "public" && member.external_user === 0);
    joinRoom(service.organisation, member, room);
    tellOfMembership(service, member, member, "joined_room", room);
    return c.json({});
  });

  /** Deletes a room with everything in it. */
  app.delete("/loops/:room", (c) => {
    const service = c.get("service");
    const { organisation } = service;
    const member = memberOf(c);
    const room = roomOf(c);
    // An administrator of the room may delete it only if it is "realtime"; any other room needs
    // the level "app".
    const isChat = room.visibility === "realtime";
    allow(hasLevel(member, "app") || (isChat && isRoomAdministrator(organisation, member, room)));
    for (const user_id of room.members) {
      const other = organisation.members.get(user_id);
      if (!other) continue;
      // Members hold the room's id in their own menu and home feed, so removing the room record
      // alone would leave these ids behind.
      other.menu.rooms.delete(room.loop_id);
      other.home_feed.delete(room.loop_id);
      tellOfMembership(service, member, other, "deleted_room", room);
    }
    // Posts are stored for the whole organisation and know their room by loop_id. A Map allows the
    // current entry to be deleted while its values are walked.
    for (const post of organisation.posts.values()) {
      if (post.loop_id === room.loop_id) organisation.posts.delete(post.post_id);
    }
    for (const folder of foldersOf(organisation, room)) organisation.folders.delete(folder.folder_id);
    organisation.rooms.delete(room.loop_id);
    return c.json({});
  });

  /** Changes the pictures of a room. Each new picture gets a new address, because browsers cache the old one. */
  app.post("/loops/:room", (c) => {
    const { organisation, clock } = c.get("service");
    const room = roomOf(c);
    allow(isRoomAdministrator(organisation, memberOf(c), room));
    // The icon may arrive under either name; loop_icon_file wins if both are sent.
    const { loop_icon, loop_icon_file = loop_icon, loop_bg_file } = c.get("body");
    // Collects just the pictures that arrive as a File, so a request with one of them leaves the
    // other as it was.
    const changes: Partial<RoomRecord> = {};
    if (loop_icon_file instanceof File)
      changes.loop_icon = keepFile(organisation, `pics/${clock.now()}.png`, loop_icon_file);
    if (loop_bg_file instanceof File)
      changes.loop_bg = keepFile(organisation, `pics/banners/${clock.now()}.png`, loop_bg_file);
    Object.assign(room, changes);
    return c.json({});
  });

  app.put("/members/:user/loops/:room", (c) => {
    const member = memberOf(c);
    const room = roomOf(c);
    const isShown = Number(c.get("body").in_home_feed) === 1;
    allow(numberOf(c, "user") === member.user_id && room.members.has(member.user_id));
    // Showing a room is always possible for its members. Any value but 1, also a missing one, asks
    // for hiding, which the room can forbid.
    allow(isShown || !room.dont_allow_home_feed_removal);
    if (isShown) member.home_feed.add(room.loop_id);
    else member.home_feed.delete(room.loop_id);
    return c.json({});
  });

  app.get("/loops/:room/members", async (c, next) => {
    // Without fields the same address is a list of rows: see `directories`.
    if (!c.req.query("fields")) return next();
    const { organisation } = c.get("service");
    const room = roomOf(c);
    allow(maySee(organisation, memberOf(c), room));
    const members = presentPeople(organisation, room.members);
    return c.json({
      members: members.map(({ user_id, email, user_avatar_src }) => ({ user_id, email, user_avatar_src })),
    });
  });
});
