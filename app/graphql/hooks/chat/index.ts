export { type GroupedChatMessage, useGroupedChatMessages } from "./grouping";
export { useChatMessageSentSubscription } from "./hearing";
export { useMarkAllChatMessagesRead, useSendChatMessage } from "./sending";
export { useNotifyRoomUserIsTypingInRoom, useTypingUsersInRoomSubscription } from "./typing";
