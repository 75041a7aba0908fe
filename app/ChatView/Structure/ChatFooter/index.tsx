import Icon from "app/_components/elements/Icon";
import { buttonLook, fieldLook, themed } from "app/_components/FormElements/looks";
import { html } from "app/_helpers/html";
import { errorMsg } from "app/_helpers/y/feedback";
import { onPhone } from "app/ChatView/layout";
import {
  useNotifyRoomUserIsTypingInRoom,
  useSendChatMessage,
  useTypingUsersInRoomSubscription,
} from "app/graphql/hooks/chat";
import styled from "app/theme/styled";
import { throttle } from "es-toolkit";
import { type KeyboardEvent, useMemo, useState } from "react";

const Form = styled.form({
  display: "grid",
  gridTemplateColumns: "minmax(0, 1fr) auto",
  flex: "none",
  gap: "0 var(--space-2)",
  padding: "var(--space-2) var(--space-5) 0",
  [onPhone]: { padding: "var(--space-2) var(--space-2) 0" },
});

const Text = styled.textarea(fieldLook, {
  height: "auto",
  minHeight: "var(--control-height)",
  maxHeight: 200,
  padding: "calc((var(--control-height) - 30px) / 2) var(--space-3)",
  border: "1px solid var(--line)",
  fontSize: 16,
  lineHeight: "24px",
  resize: "none",
  fieldSizing: "content",
});

const Send = styled.button(buttonLook, themed, { alignSelf: "end", width: 60 });

const Typers = styled.p({ gridColumn: "1 / -1", minHeight: 24, margin: 0, fontSize: 12, lineHeight: "24px" });

const signEvery = 1000;

const markupOf = (text: string) =>
  text
    .split("\n")
    .map((line) => String(html`<p>${line || " "}</p>`))
    .join("");

export default function ChatFooter({ roomId }: { roomId: number }) {
  const [text, setText] = useState("");
  const { sendChatMessage } = useSendChatMessage({ roomId });
  const { typingUsers } = useTypingUsersInRoomSubscription({ roomId });
  const { notifyUserIsTypingInRoom } = useNotifyRoomUserIsTypingInRoom({ roomId });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the room never changes
  const showTyping = useMemo(
    () => throttle(() => notifyUserIsTypingInRoom().catch(() => {}), signEvery, { edges: ["leading"] }),
    [],
  );

  const send = () => {
    if (!text.trim()) return;
    setText("");
    sendChatMessage(markupOf(text)).catch(() => {
      errorMsg(ZELTO.___.t("encountered_error"));
      // What was written meanwhile comes first.
      setText((now) => now || text);
    });
  };
  const sendByKey = (event: KeyboardEvent) => {
    if (event.key !== "Enter" || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    send();
  };
  return (
    <Form action={send}>
      <Text
        aria-label="Message"
        rows={1}
        value={text}
        onChange={({ target }) => {
          setText(target.value);
          showTyping();
        }}
        onKeyDown={sendByKey}
      />
      <Send aria-label={ZELTO.___.t("submit")}>
        <Icon name="paper-plane" />
      </Send>
      <Typers aria-live="polite">
        {typingUsers.map(({ id, displayName }) => (
          <span key={id}>
            <strong>{displayName}</strong>
            {ZELTO.___.t("is_typing")}{" "}
          </span>
        ))}
      </Typers>
    </Form>
  );
}
