/*
 * Draws the title bar of a room: subscribe button, name, members and the menu of further actions.
 * The room comes from `useRoom`, and the menu's items are worked out by `useMoreOptionsItems` for
 * the same id.
 */
import { MembersButton, MoreButton, NewSubscribeButton } from "app/_components/Buttons";
import ErrorBanner from "app/_components/elements/Error";
import { useModal } from "app/_components/Modals";
import { onPaper } from "app/ChatView/layout";
import { useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import { useEffect } from "react";
import { useMoreOptionsItems } from "./useMoreOptionsItems";

const Bar = styled.header({ minWidth: 0, [onPaper]: { button: { display: "none" } } });
const Name = styled.h1({ marginRight: "var(--space-2)" });

export default function ChatHeader({ roomId }: { roomId: number }) {
  // An error hides the room even when data is there, and with neither of them the bar stays empty.
  const { data: room, error } = useRoom({ roomId });
  const items = useMoreOptionsItems({ roomId });
  // The effect below returns `closeModal` as its cleanup, so it runs when the header is unmounted,
  // not when it appears.
  const { closeModal } = useModal();
  // The dialogs ask about this room, but would stay open after it is left.
  useEffect(() => closeModal, [closeModal]);
  return (
    <Bar className="titleBar">
      {error && <ErrorBanner style={{ fontSize: "1rem" }}>An error occurred while loading room info.</ErrorBanner>}
      {room && !error && (
        <>
          <span className="titleBarIcon">
            <NewSubscribeButton roomId={roomId} active={room.isSubscribed} />
          </span>
          <Name className="titleBarName" title={room.name}>
            {room.name}
          </Name>
          <MembersButton room={room} />
          <MoreButton items={items} style={{ marginLeft: "auto" }} />
        </>
      )}
    </Bar>
  );
}
