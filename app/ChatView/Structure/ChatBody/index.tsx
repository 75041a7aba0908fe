/*
 * Loads a room's messages and shows a loader, an error or the list. The conversation object goes
 * to the list whole, together with a callback that marks the room as read. A subscription and a
 * refetch on resume keep the messages current.
 */
import { Error as ErrorBanner, NewLoader } from "app/_components/elements";
import {
  isChatOpen,
  useChatMessageSentSubscription,
  useGroupedChatMessages,
  useMarkAllChatMessagesRead,
} from "app/graphql/hooks/chat";
import styled from "app/theme/styled";
import { useEffect } from "react";
import MessageList from "./MessageList";

/**
 * The zero minimum height lets the list scroll inside the area instead of stretching it. The
 * list's empty notice is positioned against this box.
 */
const Area = styled.div({ position: "relative", flex: 1, minHeight: 0 });

/** The room's messages. New ones join them as they arrive. */
export default function ChatBody({ roomId }: { roomId: number }) {
  const conversation = useGroupedChatMessages({ roomId, fetchPolicy: "network-only" });
  const { loading: isLoading, error, refetch } = conversation;
  useChatMessageSentSubscription({ roomId, isLoading });
  const { markAllChatMessagesRead } = useMarkAllChatMessagesRead({ roomId });
  // Tells the caller whether a request was made, not whether it succeeded: a failure is dropped,
  // and a chat that is not open gives false.
  const markRead = () => {
    if (!isChatOpen()) return false;
    markAllChatMessagesRead().catch(() => {});
    return true;
  };

  // A phone hears nothing while the app is in the background.
  useEffect(() => {
    const loadAgain = () => {
      refetch().catch(() => {});
    };
    document.addEventListener("resume", loadAgain);
    return () => document.removeEventListener("resume", loadAgain);
  }, [refetch]);

  // This return must stay below the hooks, which have to run in the same order on every draw.
  if (isLoading) {
    return (
      <Area>
        <NewLoader size={100} />
      </Area>
    );
  }
  return (
    <Area>
      {error ? (
        <ErrorBanner style={{ marginTop: "10rem" }}>Error Loading Chat messages</ErrorBanner>
      ) : (
        <MessageList conversation={conversation} markRead={markRead} />
      )}
    </Area>
  );
}
