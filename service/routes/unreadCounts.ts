import { memberOf, type Request, routes } from "../http.ts";
import { postsOf } from "../organisation.ts";
import { inboxOf } from "../present/inbox.ts";
import { unreadIn } from "../present/rooms.ts";
import type { MemberRecord } from "../records.ts";
import { roomsOf } from "../rights.ts";
import { roomOf } from "./rooms.ts";

function inRooms(c: Request, member: MemberRecord) {
  const { organisation } = c.get("service");
  return roomsOf(organisation, member).map((room) => ({
    room,
    unread: unreadIn(organisation, member, room, postsOf(organisation, room)),
  }));
}

const sum = (rooms: { unread: number }[]) => rooms.reduce((total, { unread }) => total + unread, 0);

const inPrivatePosts = (c: Request, member: MemberRecord) =>
  sum(inRooms(c, member).filter(({ room }) => room.visibility === "private_posts"));

const inInbox = (c: Request, member: MemberRecord) =>
  inboxOf(c.get("service").organisation, member).filter((updates) => updates.some((update) => !update.viewed)).length;

/** The numbers of unread posts, by room and by list. */
export const unreadCounts = routes((app) => {
  app.get("/tracking_read_posts", (c) => {
    const member = memberOf(c);
    const rooms = inRooms(c, member).filter(({ room }) => room.visibility !== "private_posts");
    const pp_count = inPrivatePosts(c, member);
    return c.json({
      unread_counts: {
        ...Object.fromEntries(rooms.map(({ room, unread }) => [room.loop_id, unread])),
        pp_count,
        notification_unread_count: inInbox(c, member),
        0: pp_count + sum(rooms.filter(({ room }) => member.home_feed.has(room.loop_id))),
      },
    });
  });

  app.get("/loops/:room/tracking_read_posts/1", (c) => {
    const { organisation } = c.get("service");
    const room = roomOf(c);
    const unread = unreadIn(organisation, memberOf(c), room, postsOf(organisation, room));
    return c.json({ unread_counts: { [room.loop_id]: unread } });
  });

  app.get("/pp_loops/1/tracking_read_posts/1", (c) =>
    c.json({ unread_counts: { pp_count: inPrivatePosts(c, memberOf(c)) } }),
  );

  app.get("/inbox/1/tracking_read_posts/1", (c) =>
    c.json({ unread_counts: { notification_unread_count: inInbox(c, memberOf(c)) } }),
  );
});
