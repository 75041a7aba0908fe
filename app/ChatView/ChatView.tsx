import { useApolloClient } from "@apollo/client/react";
import { useAppSelector } from "app/_reducers/store";
import { refreshRoom, useRoom } from "app/graphql/hooks/rooms";
import { refreshUser } from "app/graphql/hooks/user/query";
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
  const client = useApolloClient();
  // The service tells of a room that others have changed by a new menu, and of new rights by a new record.
  const menu = useAppSelector((state) => state.menu.links_info);
  const rights = useAppSelector((state) => state.userSettings.loops_admin_of);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new menu asks again
  useEffect(() => refreshRoom(client, { roomId }), [client, roomId, menu]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: so do new rights
  useEffect(() => refreshUser(client), [client, rights]);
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
