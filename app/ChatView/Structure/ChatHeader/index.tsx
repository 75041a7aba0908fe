import { useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";

const HEADER_HEIGHT = 48;

const Bar = styled.header({
  display: "flex",
  flex: "none",
  alignItems: "center",
  height: HEADER_HEIGHT,
  padding: "0 var(--space-5)",
  borderBottom: "1px solid var(--line)",
  background: "var(--ground)",
  fontSize: 20,
  fontWeight: 500,
});

const Name = styled.span({ overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" });

export default function ChatHeader({ roomId }: { roomId: number }) {
  const { data: room } = useRoom({ roomId });
  return (
    <Bar>
      <Name>{room?.name}</Name>
    </Bar>
  );
}
