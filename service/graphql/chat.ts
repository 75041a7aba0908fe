/*
 * Serves the messages of chat rooms: reading them page by page, sending, marking as read, and live
 * notices of messages and typing. Each resolver first passes the room through chatFor with the
 * belongs rule and goes on only with a room that the member may use. Typing notices travel by
 * publish and subscribe, matched by event name and roomId, so both sides must use the same pair.
 */
import { setTimeout as wait } from "node:timers/promises";
import { GraphQLError } from "graphql";
import type { ChatMessage } from "../../app/types/chat.ts";
import { sendMessage } from "../chat.ts";
import { presentMessage } from "../present/chat.ts";
import { shownNameOf } from "../present/people.ts";
import { belongs, chatFor } from "./rooms.ts";
import type { Asking, GraphqlSubject } from "./subject.ts";

interface Cursor {
  page: number;
  /** The oldest message that the reader has. */
  lastId: string;
}

/** The newest messages, or those before a cursor; oldest first. */
function pageOf({ service: { organisation }, origin }: Asking, loop_id: number, pageSize: number, cursor?: Cursor) {
  // Strictly smaller, so the message that the reader already has is not sent twice. Without a
  // cursor all messages pass.
  const isOlder = (id: number) => !cursor || id < Number(cursor.lastId);
  const left = [...organisation.messages.values()].filter(
    (message) => message.loop_id === loop_id && isOlder(message.message_id),
  );
  // Takes the end of the list, which is the newest part only as long as the messages are stored in
  // ascending order.
  const page = left.slice(-pageSize);
  // With messages 1 to 120 and a size of 50, the first page is 71 to 120 and lastId is 71. The
  // next is 21 to 70, then 1 to 20 with hasMore false, as 20 > 20 fails. Only lastId selects
  // messages; page merely counts along.
  return {
    messages: page.map((message) => presentMessage(organisation, message, origin)),
    cursor: { page: (cursor?.page ?? 1) + 1, lastId: page[0]?.message_id ?? null, hasMore: left.length > page.length },
  };
}

/**
 * Milliseconds between answer and echo. They are sent over different connections, so only a pause decides which of them
 * arrives first.
 */
const pause = 200;

/** The messages of chat rooms. */
export const chat: GraphqlSubject = {
  types: `
    type ChatUser { id: Int!  displayName: String  avatarSrc: String }
    type ChatAtom {
      id: ID!  type: String  url: String  name: String  width: Int  height: Int  fileSize: String  fileExtension: String
    }
    type ChatMessage {
      id: ID!  content: String  timestamp: Int  uuid: String  atoms: [ChatAtom!]  user: ChatUser
    }
    type Cursor { page: Int  lastId: ID  hasMore: Boolean }
    type ChatMessagesPage { messages: [ChatMessage!]  cursor: Cursor }
    type Typer { id: Int!  displayName: String }
    input CursorInput { page: Int  lastId: ID }
    input SendChatMessageInput { roomId: Int!  uuid: String!  content: String! }
  `,
  query: "getChatMessages(roomId: Int!, pageSize: Int, cursor: CursorInput): ChatMessagesPage",
  mutation: `
    sendChatMessage(input: SendChatMessageInput!): ChatMessage
    markAllChatMessagesRead(roomId: Int!): Boolean
    notifyUserIsTypingInRoom(roomId: Int!): Boolean
  `,
  subscription: "chatMessageSent(roomId: Int): ChatMessage  userIsTypingInRoom(roomId: Int!): Typer",
  fields: {
    getChatMessages: ({ roomId, pageSize = 50, cursor }, asking) =>
      pageOf(asking, chatFor(asking, roomId, belongs).loop_id, pageSize, cursor),

    sendChatMessage: async ({ input }, asking): Promise<ChatMessage> => {
      const { service, member, origin } = asking;
      const room = chatFor(asking, input.roomId, belongs);
      // With "after" the echo is held back by the pause; with "before" the next line delays the
      // answer instead.
      const message = sendMessage(service, member, room, input, service.echo === "after" ? pause : 0);
      if (service.echo === "before") await wait(pause);
      return presentMessage(service.organisation, message, origin);
    },
    markAllChatMessagesRead: ({ roomId }, asking) => {
      const { service, member } = asking;
      chatFor(asking, roomId, belongs).unread_messages.delete(member.user_id);
      const change = { notification_reason: "read_all_loop_posts", room_id: roomId };
      // This is the global timer, as the promise version is imported as "wait". It lets the
      // resolver return before the notice goes out.
      setTimeout(() => service.sockets.send(member, "notificationUpdateCount", change));
      return true;
    },
    notifyUserIsTypingInRoom: ({ roomId }, asking) => {
      const { service, member } = asking;
      // Called for its check alone; the room itself is not needed.
      chatFor(asking, roomId, belongs);
      const typer = { id: member.user_id, displayName: shownNameOf(member) };
      service.subscriptions.publish("userIsTypingInRoom", { roomId }, typer);
      return true;
    },

    chatMessageSent: ({ roomId }, asking) => {
      // The schema allows a missing roomId here, unlike in the other fields.
      if (!roomId) throw new GraphQLError("Which room?");
      const room = chatFor(asking, roomId, belongs);
      // Members who are removed meanwhile hear nothing more.
      return asking.service.subscriptions.subscribe("chatMessageSent", { roomId }, () => belongs(asking.member, room));
    },
    userIsTypingInRoom: ({ roomId }, asking) => {
      const room = chatFor(asking, roomId, belongs);
      // Typing is published to the whole room, so the typist's own notice is dropped here.
      const isOther = (typer: unknown) =>
        (typer as { id: number }).id !== asking.member.user_id && belongs(asking.member, room);
      return asking.service.subscriptions.subscribe("userIsTypingInRoom", { roomId }, isOther);
    },
  },
};
