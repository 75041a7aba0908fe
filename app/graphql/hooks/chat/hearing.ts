import { gql, type TypedDocumentNode } from "@apollo/client";
import { useSubscription } from "@apollo/client/react";
import type { ChatMessage } from "app/types/chat";
import { addNewMessage, MESSAGE } from "./messages";

const CHAT_MESSAGE_SENT: TypedDocumentNode<{ chatMessageSent: ChatMessage }, { roomId: number }> = gql`
  subscription ChatMessageSent($roomId: Int) {
    chatMessageSent(roomId: $roomId) { ${MESSAGE} }
  }
`;

/** Brings what is written in the room into its list, the member's own messages included. */
export function useChatMessageSentSubscription({ roomId }: { roomId: number }) {
  const { data, loading, error } = useSubscription(CHAT_MESSAGE_SENT, {
    variables: { roomId },
    onData: ({ client, data: { data: answer } }) => {
      if (answer) addNewMessage({ client, roomId, newMessage: answer.chatMessageSent });
    },
  });
  return { data, loading, error };
}
