import { MembersButton, MoreButton, NewSubscribeButton } from "app/_components/Buttons";
import ErrorBanner from "app/_components/elements/Error";
import { useModal } from "app/_components/Modals";
import { onPhone } from "app/ChatView/layout";
import { useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import { useEffect } from "react";
import { useMoreOptionsItems } from "./useMoreOptionsItems";

const HEADER_HEIGHT = 48;

const Bar = styled.header({
  display: "flex",
  flex: "none",
  alignItems: "center",
  height: HEADER_HEIGHT,
  padding: "0 var(--space-4)",
  borderBottom: "1px solid var(--line)",
  background: "var(--ground)",
  [onPhone]: { padding: "0 var(--space-2)" },
});

const Name = styled.span({
  minWidth: 0,
  margin: "0 var(--space-2)",
  overflow: "hidden",
  fontSize: 20,
  fontWeight: 500,
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
});

export default function ChatHeader({ roomId }: { roomId: number }) {
  const { data: room, error } = useRoom({ roomId });
  const items = useMoreOptionsItems({ roomId });
  const { closeModal } = useModal();
  // The dialogs ask about this room. Their frame outlasts it.
  useEffect(() => closeModal, [closeModal]);
  return (
    <Bar>
      {error && <ErrorBanner style={{ fontSize: "1rem" }}>An error occurred while loading room info.</ErrorBanner>}
      {room && !error && (
        <>
          <NewSubscribeButton roomId={roomId} active={room.isSubscribed} />
          <Name title={room.name}>{room.name}</Name>
          <MembersButton room={room} />
          <MoreButton items={items} style={{ marginLeft: "auto" }} />
        </>
      )}
    </Bar>
  );
}
