/*
 * Stores a chat message, raises the unread count of everybody else in the room and then spreads
 * the news in two ways: socket events to each reader, and a subscription event for the room. Both
 * go out from timers, so the record and the counts are in place before anybody hears of them.
 */
import type { ChatSocketMessage } from "../app/types/socket.ts";
import type { Asking } from "./graphql/subject.ts";
import { nextId } from "./organisation.ts";
import { presentMessage } from "./present/chat.ts";
import type { MemberRecord, MessageAtom, MessageRecord, RoomRecord } from "./records.ts";
import type { Service } from "./service.ts";

interface Draft {
  /** Markup. */
  content?: string;
  /** The id that the sender gave to the message. */
  uuid: string;
  atoms?: MessageAtom[];
}

/** Stores a message. Everybody in the room is told once the answer has been sent. */
export function sendMessage(
  service: Service,
  author: MemberRecord,
  room: RoomRecord,
  { content = "", uuid, atoms = [] }: Draft,
  echoAfter = 0,
): MessageRecord {
  const { organisation, clock } = service;
  const { loop_id } = room;
  const { user_id } = author;
  const message_id = nextId(organisation.messages);
  const message = { message_id, loop_id, user_id, content, sent_at: clock.now(), uuid, atoms };
  organisation.messages.set(message_id, message);

  const readers = [...room.members].filter((id) => id !== user_id);
  for (const id of readers) room.unread_messages.set(id, (room.unread_messages.get(id) ?? 0) + 1);
  setTimeout(() => announce(service, readers, author, message));
  // Links in each reader's copy lead to the address at which that reader has opened the page.
  const copyFor = (_: unknown, { origin }: Asking) => presentMessage(organisation, message, origin);
  // echoAfter, in milliseconds, holds back the subscription event alone; the socket events do not
  // wait for it.
  setTimeout(() => service.subscriptions.publish("chatMessageSent", { roomId: loop_id }, copyFor), echoAfter);
  return message;
}

function announce({ organisation, sockets }: Service, readers: number[], author: MemberRecord, message: MessageRecord) {
  const news = announcementOf(author, message);
  const count = { notification_reason: "new_chat_message", room_id: message.loop_id };
  for (const id of readers) {
    const reader = organisation.members.get(id);
    if (!reader) continue;
    sockets.send(reader, "chat message", news);
    sockets.send(reader, "notificationUpdateCount", count);
  }
}

function announcementOf(author: MemberRecord, message: MessageRecord): ChatSocketMessage {
  const { user_id, display_user_name, user_avatar_src } = author;
  const { message_id, loop_id, uuid, content, atoms } = message;
  const [atom] = atoms;
  const about = { user_id_from: user_id, display_user_name, user_avatar_src, loop_id, post_id: message_id, uuid };
  // Only the first attachment is announced: a message with atoms sends that atom's name as its
  // body, and its content is left out.
  if (!atom) return { ...about, action: "new-post", body: content };
  const { atom_id, type, url, name } = atom;
  const picture = type === "image" ? { content_url: url } : {};
  // A file name is plain text, while the body of a "new-post" holds markup, so each opening angle
  // bracket in the name is replaced by its entity.
  return { ...about, ...picture, action: "new-atom", atom_id, body: name.replaceAll("<", "&lt;") };
}
