/*
 * Serves rooms and folders for reading, and handles administrators, leaving and subscriptions. It
 * also provides roomOf, with which the routes turn the number in an address into a stored room.
 * The handlers look up the records, check the member's rights with allow and only then change
 * anything. Subscriptions are kept by folder, so following a room means following all its folders.
 */
import { allow, memberOf, numberOf, type Request, routes, tell } from "../http.ts";
import { leaveRoom, subscribe, tellOfMembership } from "../membership.ts";
import { foldersOf } from "../organisation.ts";
import { presentFolder, presentRoom } from "../present/rooms.ts";
import type { RoomRecord } from "../records.ts";
import { isRoomAdministrator, maySee, roomsOf } from "../rights.ts";

/**
 * Finds the room or refuses the request. It does not check whether the member may see the room or
 * change it; that is left to the caller.
 */
export function roomOf(c: Request, name = "room"): RoomRecord {
  const room = c.get("service").organisation.rooms.get(numberOf(c, name));
  allow(room);
  return room;
}

export const rooms = routes((app) => {
  app.get("/loops", async (c, next) => {
    // With a text the same address is a list of rows: see `directories`.
    if (c.req.query("q") !== undefined) return next();
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const loops = roomsOf(organisation, member).map((room) => presentRoom(organisation, member, room));
    // The folders are sent twice, inside their rooms and as one flat list made from the same
    // presented rooms.
    return c.json({ t: clock.now(), loops, folders: loops.flatMap((room) => room.folders) });
  });

  app.get("/loops/:room", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const room = roomOf(c);
    allow(maySee(organisation, member, room));
    return c.json({ t: clock.now(), loops: [presentRoom(organisation, member, room)] });
  });

  app.get("/loops/:room/folders/:folder", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const room = roomOf(c);
    const folder = organisation.folders.get(numberOf(c, "folder"));
    // The folder has to belong to the room in the address, because the right to see is checked for
    // that room. A missing folder fails the same comparison.
    allow(folder?.loop_id === room.loop_id && maySee(organisation, member, room));
    return c.json({ t: clock.now(), folders: [presentFolder(organisation, member, folder)] });
  });

  app.put("/loops/:room/members/:user", (c) => {
    const { organisation } = c.get("service");
    const room = roomOf(c);
    const other = organisation.members.get(numberOf(c, "user"));
    allow(isRoomAdministrator(organisation, memberOf(c), room) && other && room.members.has(other.user_id));
    // "1" gives the role, while "0" and a missing value take it away, since Number(undefined) is
    // NaN.
    if (Number(c.get("body").admin)) room.admins.add(other.user_id);
    else room.admins.delete(other.user_id);
    tell(c, other, "userSettingsUpdated");
    return c.json({});
  });

  /** Removes a member from a room. A refusal has the status 200, and the room's page shows its text. */
  app.delete("/loops/:room/members/:user", (c) => {
    const service = c.get("service");
    const { organisation } = service;
    const member = memberOf(c);
    const room = roomOf(c);
    const other = organisation.members.get(numberOf(c, "user"));
    allow(other && room.members.has(other.user_id));
    const isAdministrator = isRoomAdministrator(organisation, member, room);
    // Three cases follow: administrators may remove any member, members may try to remove
    // themselves, and everyone else is refused here.
    allow(isAdministrator || other === member);
    // Reached without the administrator's right only by members who want to leave, so the text
    // answers them alone.
    if (!isAdministrator && !room.users_can_leave_voluntarily) {
      return c.json({ error: "Only the administrators of this room can remove its members." });
    }
    leaveRoom(organisation, other, room);
    tellOfMembership(service, member, other, "left_room", room);
    return c.json({});
  });

  // PUT and DELETE differ only in the last argument of subscribe, true to follow and false to
  // stop.
  for (const method of ["PUT", "DELETE"]) {
    app.on(method, "/loops/:room/subscribed", (c) => {
      const member = memberOf(c);
      const room = roomOf(c);
      allow(room.members.has(member.user_id));
      subscribe(member, foldersOf(c.get("service").organisation, room), method === "PUT");
      return c.json({});
    });

    app.on(method, "/folders/:folder/subscribed", (c) => {
      const { organisation } = c.get("service");
      const member = memberOf(c);
      const folder = organisation.folders.get(numberOf(c, "folder"));
      // The address names no room here, so membership is checked in the room that the folder
      // belongs to.
      allow(folder && organisation.rooms.get(folder.loop_id)?.members.has(member.user_id));
      subscribe(member, [folder], method === "PUT");
      return c.json({});
    });
  }
});
