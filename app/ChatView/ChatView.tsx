import { useApolloClient } from "@apollo/client/react";
import { whileHere } from "app/_helpers/visit";
import { useAppSelector } from "app/_reducers/store";
import { isChatOpen } from "app/graphql/hooks/chat";
import { refreshRoom, useRoom } from "app/graphql/hooks/rooms";
import { refreshUser, useUser } from "app/graphql/hooks/user/query";
import styled from "app/theme/styled";
import { useEffect, useEffectEvent, useMemo } from "react";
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

/** Follows what others change: the service tells of a new name by a new menu, and of new rights by a new record. */
function useNews(roomId: number, knownName?: string): void {
  const client = useApolloClient();
  const { data: user } = useUser();
  const links = useAppSelector((state) => state.menu.links_info);
  const rights = useAppSelector((state) => state.userSettings.loops_admin_of);
  // Not every chat is in the menu.
  const hearMenu = useEffectEvent(() => {
    if (knownName && links[`l${roomId}`]?.name !== knownName) refreshRoom(client, { roomId });
  });
  const hearRights = useEffectEvent(() => {
    if (user && String(user.roomsIdsAdminOf) !== String(rights)) refreshUser(client);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only news ask again
  useEffect(() => hearMenu(), [links]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only news ask again
  useEffect(() => hearRights(), [rights]);
}

/** One room's conversation. Use the room's id as the key, so that each room gets a screen of its own. */
export default function ChatView({ roomId }: { roomId: number }) {
  const { data: room } = useRoom({ roomId }, "cache-and-network");
  useNews(roomId, room?.name);
  // The screen may still be there when the member comes back to it, and the title is that of another one.
  const visit = whileHere();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit sets the title again
  useEffect(() => {
    if (room && isChatOpen()) ZELTO.appRouter.setTitle(room.name);
  }, [room, visit]);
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
