/*
 * Answers the older requests for reading and writing chats, sending and fetching files, and
 * changing who is in a chat. Each route that names a room first gets it through one of two
 * functions, which refuse rooms that are no chats and members without the right. Messages and
 * changes of membership are passed on to sendMessage, addToRoom and removeFromRoom. A file becomes
 * an atom of a message, and it is found again later by searching the messages.
 */
import { sendMessage } from "../chat.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import { addToRoom, removeFromRoom } from "../membership.ts";
import { presentAttachment, presentOlderMessage } from "../present/olderChat.ts";
import { presentPeople } from "../present/people.ts";
import type { MessageAtom, RoomRecord } from "../records.ts";
import { isChatAdministrator } from "../rights.ts";
import { keepFile, pictureSize } from "../uploads.ts";
import { roomOf } from "./rooms.ts";

/** A chat that the member is in. */
function chatOf(c: Request): RoomRecord {
  const room = roomOf(c);
  allow(room.visibility === "realtime" && room.members.has(memberOf(c).user_id));
  return room;
}

function administeredChatOf(c: Request): RoomRecord {
  const room = roomOf(c);
  // Being in the chat is not asked for here; isChatAdministrator alone decides about the member.
  allow(room.visibility === "realtime" && isChatAdministrator(memberOf(c), room));
  return room;
}

/** The messages of a chat, newest first. */
function messagesOf(c: Request, { loop_id }: RoomRecord) {
  const { organisation } = c.get("service");
  const own = [...organisation.messages.values()].filter((message) => message.loop_id === loop_id);
  // A map keeps the order in which its entries were added, so the reverse puts the newest first.
  // Only the filtered copy is turned round, not the stored messages.
  return own.reverse().map((message) => presentOlderMessage(organisation, message));
}

/**
 * Each atom is paired with its message, because only the message knows the room on which access
 * depends.
 */
const atomsOf = (c: Request) =>
  [...c.get("service").organisation.messages.values()].flatMap((message) =>
    message.atoms.map((atom) => ({ atom, message })),
  );

async function keep(c: Request, file: File): Promise<MessageAtom> {
  // The new id is one above the highest in use and at least 9001: after 9001 and 9004 comes 9005.
  const atom_id = Math.max(9000, ...atomsOf(c).map(({ atom }) => atom.atom_id)) + 1;
  const kind = file.type.split("/")[0];
  // Only the first part of the type counts: "image/png" gives "image", while "application/pdf" and
  // an empty type give "file".
  const type = kind === "image" || kind === "video" ? kind : "file";
  const size = `${Math.ceil(file.size / 1024)} KB`;
  const extension = /\.(\w+)$/.exec(file.name)?.[1];
  // The stored name is made from the id, and the sender's file name stays in the atom only. A
  // picture "plan.v2.png" with the id 9001 becomes pics/chat/9001.png; without an extension the
  // dot is left out too.
  const name = `${type === "image" ? "pics" : "files"}/chat/${atom_id}${extension ? `.${extension}` : ""}`;
  const url = keepFile(c.get("service").organisation, name, file);
  const measures = type === "image" ? pictureSize(new DataView(await file.arrayBuffer())) : {};
  return { atom_id, type, url, name: file.name, size, ...measures, ...(extension && { extension }) };
}

/** The interface of chats from before GraphQL. Files of a chat are still sent here. */
export const olderChat = routes((app) => {
  app.get("/posts/:room/chat", (c) => {
    const room = chatOf(c);
    const messages = messagesOf(c, room);
    return c.json({
      chat_name: room.name,
      members_count: room.members.size,
      posts: pageOf(c, messages),
      total_posts: messages.length,
      users_can_leave: room.users_can_leave_voluntarily,
    });
  });

  app.get("/loadOlderChats/:room/chat", (c) => c.json({ posts: pageOf(c, messagesOf(c, chatOf(c)), 100) }));

  app.post("/posts/:room/chat", (c) => {
    const room = chatOf(c);
    const content = String(c.get("body").body ?? "");
    const uuid = c.req.query("uuid") ?? crypto.randomUUID();
    const { message_id } = sendMessage(c.get("service"), memberOf(c), room, { content, uuid });
    return c.json({ post_id: message_id });
  });

  app.post("/atoms/:room/chat", async (c) => {
    const room = chatOf(c);
    const { atom } = c.get("body");
    // A missing file is answered with an error text and the status 200, and no message is sent.
    if (!(atom instanceof File)) return c.json({ error: "No file came." });
    const uuid = c.req.query("uuid") ?? crypto.randomUUID();
    // The file is kept before sendMessage is called, so the address in the message already leads
    // to something when others hear of it.
    const message = sendMessage(c.get("service"), memberOf(c), room, { uuid, atoms: [await keep(c, atom)] });
    const atom_content = presentAttachment(message);
    return c.json({ post_id: message.message_id, atom_id: atom_content?.atom_id, atom_content });
  });

  app.get("/atoms/:atom", (c) => {
    const found = atomsOf(c).find(({ atom }) => atom.atom_id === numberOf(c, "atom"));
    // For an unknown atom the room is looked up as 0, and the next line refuses it in the same way
    // as an atom from a chat that the member is not in.
    const room = c.get("service").organisation.rooms.get(found?.message.loop_id ?? 0);
    allow(found && room?.members.has(memberOf(c).user_id));
    return c.json({ url: found.atom.url });
  });

  app.get("/members/:room/chat", (c) => {
    const room = chatOf(c);
    const people = presentPeople(c.get("service").organisation, room.members);
    // The mark depends on the room's own list of administrators, not on the member's level in the
    // app.
    const members = people.map((one) => ({ ...one, is_admin: room.admins.has(one.user_id) ? 1 : 0 }));
    return c.json({ members: pageOf(c, members), total_count: members.length });
  });

  app.put("/members/:room/chat", (c) => {
    const { members } = c.get("body");
    const room = administeredChatOf(c);
    allow(Array.isArray(members));
    // The ids in the form are text, while rooms hold their members by number.
    addToRoom(c.get("service"), memberOf(c), room, members.map(Number));
    return c.json({});
  });

  app.delete("/members/:user/chat/:room", (c) => {
    removeFromRoom(c.get("service"), memberOf(c), administeredChatOf(c), numberOf(c, "user"));
    return c.json({});
  });
});
