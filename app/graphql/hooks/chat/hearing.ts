import { gql, type TypedDocumentNode } from "@apollo/client";
import { useApolloClient, useSubscription } from "@apollo/client/react";
import { connections } from "app/graphql/client/wsLink";
import type { ChatMessage } from "app/types/chat";
import { useEffect, useRef } from "react";
import { addMissedMessages, addNewMessage, MESSAGE } from "./messages";

const CHAT_MESSAGE_SENT: TypedDocumentNode<{ chatMessageSent: ChatMessage }, { roomId: number }> = gql`
  subscription ChatMessageSent($roomId: Int) {
    chatMessageSent(roomId: $roomId) { ${MESSAGE} }
  }
`;

interface Hearing {
  roomId: number;
  /** The newest page is on its way. */
  isLoading: boolean;
}

/** Adds new messages of the room to its list, the member's own included. */
export function useChatMessageSentSubscription({ roomId, isLoading }: Hearing) {
  const client = useApolloClient();
  /** Messages that arrive while the page is loading. They may be newer than the page, which will replace the list. */
  const early = useRef<ChatMessage[]>([]);
  const { data, loading, error } = useSubscription(CHAT_MESSAGE_SENT, {
    variables: { roomId },
    onData: ({ data: { data: answer } }) => {
      if (!answer) return;
      if (isLoading) early.current.push(answer.chatMessageSent);
      else addNewMessage({ client, roomId, newMessage: answer.chatMessageSent });
    },
  });
  useEffect(() => {
    if (isLoading) return;
    // What was written after the page had been asked for, and before the service knew of the listener, is in neither.
    addMissedMessages({ client, roomId }).catch(() => {});
    for (const newMessage of early.current.splice(0)) addNewMessage({ client, roomId, newMessage });
  }, [client, roomId, isLoading]);

  useEffect(() => {
    const catchUp = () => {
      addMissedMessages({ client, roomId }).catch(() => {});
    };
    connections.addEventListener("connected", catchUp);
    return () => connections.removeEventListener("connected", catchUp);
  }, [client, roomId]);
  return { data, loading, error };
}
