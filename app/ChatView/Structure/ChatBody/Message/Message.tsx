import { onPhone } from "app/ChatView/layout";
import styled from "app/theme/styled";
import type { ChatMessage } from "app/types/chat";
import dayjs from "dayjs";
import { memo } from "react";
import { AtomTemplate } from "./AtomTemplate";
import { MessageHTMLContent } from "./MessageHTMLContent";

const Box = styled.div({
  marginTop: "var(--space-2)",
  color: "#3c3e5a",
  fontSize: 16,
  lineHeight: "24px",
  overflowWrap: "anywhere",
  userSelect: "text",
  "h3 + &": { marginTop: 2 },
  "&.sending": { color: "#7F8099" },
});

/** In the gutter of the group, beside its message. */
const Time = styled.time({
  display: "none",
  position: "absolute",
  left: 0,
  width: 48,
  color: "var(--text-soft)",
  fontSize: 12,
  textAlign: "right",
  whiteSpace: "nowrap",
  "div:hover > &": { display: "block" },
  [onPhone]: { "div:hover > &": { display: "none" } },
});

interface Props {
  message: ChatMessage;
  showTimeOnHover?: boolean;
}

export const Message = memo(function Message({ message, showTimeOnHover = true }: Props) {
  const { id, content, timestamp, atoms } = message;
  return (
    <Box className={id === 0 ? "chat-message sending" : "chat-message"}>
      {showTimeOnHover && <Time className="message-time">{dayjs.unix(timestamp).format("h:mmA")}</Time>}
      <MessageHTMLContent textContent={content} />
      {atoms.map((atom) => (
        <AtomTemplate key={atom.id} atom={atom} />
      ))}
    </Box>
  );
});
