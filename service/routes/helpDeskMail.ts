/*
 * Manages the list of blocked senders and the address from which a folder receives tickets. The
 * routes for the list read it through blacklistOf, which checks the member's level, and answer
 * with the whole list as it stands after the change. The folder route has its own check, since
 * administrators of the room may use it too.
 */
import { blacklistEntry } from "../data/blacklist.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { nextId } from "../organisation.ts";
import { hasLevel, isRoomAdministrator } from "../rights.ts";
import { roomOf } from "./rooms.ts";

/** The blocked senders, for members who may change the list. */
function blacklistOf(c: Request) {
  allow(hasLevel(memberOf(c), "team"));
  return c.get("service").organisation.blacklist;
}

const present = (c: Request) => c.json({ blacklist: Object.fromEntries(blacklistOf(c)) });

/** Tickets that are sent by e-mail. */
export const helpDeskMail = routes((app) => {
  app.get("/blacklist", present);

  app.post("/add/1/blacklist", (c) => {
    const blacklist = blacklistOf(c);
    const address = String(c.get("body").email ?? "");
    if (!address) refuse(400, "An address or a domain is missing.");
    // The comparison is exact. A repeated address adds nothing and gets the list as its answer,
    // not an error.
    const isThere = [...blacklist.values()].some(({ email_address }) => email_address === address);
    const id = nextId(blacklist);
    if (!isThere) blacklist.set(id, blacklistEntry(id, address));
    return present(c);
  });

  app.delete("/remove/1/blacklist", (c) => {
    blacklistOf(c).delete(Number(c.get("body").email_id));
    return present(c);
  });

  /** Sets the organisation's own address, from which it forwards e-mails to the folder. */
  app.put("/loops/:room/folders/:folder", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const room = roomOf(c);
    const folder = organisation.folders.get(numberOf(c, "folder"));
    allow(isRoomAdministrator(organisation, member, room) || hasLevel(member, "team"));
    // Ties the folder to the room whose rights were just checked; otherwise an administrator of
    // one room could change folders of another. An unknown folder fails here too.
    allow(folder?.loop_id === room.loop_id);
    const { inbound_email_address } = (c.get("body").meta ?? {}) as typeof folder.meta;
    // Other entries of meta are kept. A missing address is stored as an empty one.
    folder.meta = { ...folder.meta, inbound_email_address: String(inbound_email_address ?? "") };
    return c.json({});
  });
});
