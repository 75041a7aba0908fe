/*
 * Names the people who are typing in the current room, as the subscription reports them.
 */
import { t } from "app/_helpers/translator";
import { useRoomContext } from "app/ChatView/RoomContext";
import { useTypingUsersInRoomSubscription } from "app/graphql/hooks/chat";
import styled from "app/theme/styled";

const Line = styled.p({
  flex: "1 1 0",
  minWidth: 0,
  margin: 0,
  overflow: "hidden",
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
  "& > span + span": { marginLeft: 8 },
});

export default function RemoteTypingUsers() {
  // Without a room context the subscription asks for room 0.
  const roomId = useRoomContext()?.roomId ?? 0;
  const { typingUsers } = useTypingUsersInRoomSubscription({ roomId });
  // With nobody typing the paragraph is still drawn, but empty: the hints beside it test that with
  // :not(:empty).
  return (
    <Line aria-live="polite">
      {typingUsers.map(({ id, displayName }) => (
        <span key={id}>
          <strong>{displayName}</strong>
          {t("is_typing")}
        </span>
      ))}
    </Line>
  );
}
