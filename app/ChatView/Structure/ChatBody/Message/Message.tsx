/*
 * Draws one message: its time, its content, then its attachments. The memo skips the work while
 * the record and the flag stay the same.
 */
import type { ChatMessage } from "app/types/chat";
import dayjs from "dayjs";
import { memo } from "react";
import { AtomTemplate } from "./AtomTemplate";
import { MessageHTMLContent } from "./MessageHTMLContent";

interface Props {
  message: ChatMessage;
  showTimeOnHover?: boolean;
}

export const Message = memo(function Message({ message, showTimeOnHover = true }: Props) {
  // An id of 0 marks a message still being sent. The timestamp is in seconds, and shows like
  // "3:05PM".
  const { id, content, timestamp, atoms } = message;
  return (
    <div className={id === 0 ? "chat-message sending" : "chat-message"}>
      {showTimeOnHover && <time className="message-time">{dayjs.unix(timestamp).format("h:mmA")}</time>}
      <MessageHTMLContent textContent={content} />
      {atoms.map((atom) => (
        <AtomTemplate key={atom.id} atom={atom} />
      ))}
    </div>
  );
});
