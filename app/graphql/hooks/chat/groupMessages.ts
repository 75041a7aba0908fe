import type { ChatMessage, ChatUser } from "app/types/chat";

export interface GroupedChatMessage {
  user: ChatUser;
  /** At least one. */
  messages: [ChatMessage, ...ChatMessage[]];
}

/** Seconds after the first message of a group in which others join it. */
const SAME_USER_MESSAGE_INTERVAL = 300;

const getNewMessageGroup = (message: ChatMessage): GroupedChatMessage => ({ user: message.user, messages: [message] });

/** Puts the messages that somebody writes in one go together, under their name. */
export function groupMessages(messages: ChatMessage[]): GroupedChatMessage[] {
  const groups: GroupedChatMessage[] = [];
  for (const message of messages) {
    const group = groups.at(-1);
    const first = group?.messages[0];
    const goesOn =
      first?.user.id === message.user.id && message.timestamp - first.timestamp < SAME_USER_MESSAGE_INTERVAL;
    if (group && goesOn) group.messages.push(message);
    else groups.push(getNewMessageGroup(message));
  }
  return groups;
}
