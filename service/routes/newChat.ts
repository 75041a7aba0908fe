/*
 * Starts a chat from a list of member ids. The ids are first resolved and checked, then the room
 * and its folders are built and stored, and at the end the people are added through addToRoom. A
 * refused request therefore creates no room.
 */
import { chat } from "../data/roomBuilder.ts";
import { allow, memberOf, routes } from "../http.ts";
import { addToRoom } from "../membership.ts";
import { nextId } from "../organisation.ts";
import { shownNameOf } from "../present/people.ts";

interface Wishes {
  /** The ids of the members, joined by commas. */
  users?: string;
  isDM?: boolean;
  options?: { auto_subscribe?: boolean; name?: string };
}

export const newChat = routes((app) => {
  /** The member who starts a chat is its administrator. Without a name the chat has those of its members. */
  app.post("/loops/1/chat", (c) => {
    const service = c.get("service");
    const { members, rooms, folders } = service.organisation;
    const { users = "", isDM = false, options = {} }: Wishes = c.get("body");
    const member = memberOf(c);
    const ids = users.split(",").filter(Boolean);
    // An unknown id yields no entry, so the lengths differ and the whole request is refused:
    // "5,abc" gives two ids but at most one member.
    const others = ids.flatMap((id) => members.get(Number(id)) ?? []);
    allow(others.length === ids.length);

    // The set drops repeated members, also when the starter names themselves. With no ids at all
    // the starter is alone in the chat.
    const people = [...new Set([...others, member])];
    const name = options.name || people.map(shownNameOf).join(", ");
    const { room, folders: own } = chat(nextId(rooms), name, [], {
      admins: new Set([member.user_id]),
      auto_subscribe: options.auto_subscribe ? 1 : 0,
      direct_message: isDM ? 1 : 0,
    });
    rooms.set(room.loop_id, room);
    for (const folder of own) folders.set(folder.folder_id, folder);
    addToRoom(
      service,
      member,
      room,
      people.map(({ user_id }) => user_id),
    );
    return c.json({ loop_id: room.loop_id });
  });
});
