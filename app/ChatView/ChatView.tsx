import { useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import { useEffect, useMemo } from "react";
import DropZone from "./DropZone";
import { onPaper } from "./layout";
import { RoomContext } from "./RoomContext";
import ChatBody from "./Structure/ChatBody";
import ChatFooter from "./Structure/ChatFooter";
import ChatHeader from "./Structure/ChatHeader";

/** The chat is laid over its pane, which would otherwise grow with the conversation. */
const Screen = styled(DropZone)({
  position: "absolute",
  inset: 0,
  display: "flex",
  flexDirection: "column",
  background: "var(--paper)",
  [onPaper]: { position: "static", display: "block" },
});

/** One room's conversation. Use the room's id as the key, so that each room gets a screen of its own. */
export default function ChatView({ roomId }: { roomId: number }) {
  const { data: room } = useRoom({ roomId });
  useEffect(() => {
    if (room) ZELTO.appRouter.setTitle(room.name);
  }, [room]);
  const context = useMemo(() => ({ roomId }), [roomId]);
  return (
    <RoomContext value={context}>
      <Screen roomId={roomId}>
        <ChatHeader roomId={roomId} />
        <ChatBody roomId={roomId} />
        <ChatFooter roomId={roomId} />
      </Screen>
    </RoomContext>
  );
}
