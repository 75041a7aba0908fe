export { useSendChatAttachment } from "./attachment";
export { type Conversation, useGroupedChatMessages } from "./grouping";
export type { GroupedChatMessage } from "./groupMessages";
export { useChatMessageSentSubscription } from "./hearing";
export { isChatOpen } from "./isChatOpen";
export { useArrivedMarks } from "./messages";
export { useMarkAllChatMessagesRead, useSendChatMessage } from "./sending";
export { useNotifyRoomUserIsTypingInRoom, useTypingUsersInRoomSubscription } from "./typing";
export { bringKeptTexts, forgetText, keepText, setAside, type Unsent, unsentTexts } from "./unsent";
