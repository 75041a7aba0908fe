/*
 * Joins the editor, the send button and the line below them into a room's composer. Each change in
 * the editor goes through `write`, which keeps the text and holds the state that the button and
 * the hints depend on. Texts that come from outside the editor, such as an unsent one brought
 * back, go through `fill`, which sets the editor and that state together. Sending empties the
 * composer first and reports a failure later.
 */
import Icon from "app/_components/elements/Icon";
import { buttonLook, themed } from "app/_components/FormElements/looks";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { onPaper, onPhone } from "app/ChatView/layout";
import { useNotifyRoomUserIsTypingInRoom, useSendChatMessage } from "app/graphql/hooks/chat";
import styled from "app/theme/styled";
import { useRef } from "react";
import AttachmentButton from "./AttachmentButton";
import { isMobileDevice } from "./device";
import "app/ChatView/codeColours.css";
import CustomEditor, { type EditorHandle } from "./Editor";
import Instructions from "./Instructions";
import { isEmpty } from "./isEmpty";
import RemoteTypingUsers from "./RemoteTypingUsers";
import { throttledTypingEmit } from "./typingSignal";
import { useUnsentTexts } from "./unsentTexts";

const Footer = styled.div({
  flex: "none",
  maxHeight: 600,
  padding: "var(--space-2) var(--space-5) 0",
  [onPhone]: { padding: "var(--space-2) var(--space-2) 0" },
  [onPaper]: { display: "none" },
});

const Row = styled.div({ display: "flex", alignItems: "end", gap: "var(--space-2)" });

/**
 * `minWidth: 0` lets the box shrink below the width of its content, else a long unbroken line
 * could push the button out of the row. The focus ring is a shadow, which takes no space, so
 * nothing moves when it appears.
 */
const Box = styled.div({
  display: "flex",
  flex: 1,
  minWidth: 0,
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  ":focus-within": { borderColor: "var(--theme-ink-a)", boxShadow: "0 0 0 1px var(--theme-ink-a)" },
});

const Send = styled.button(buttonLook, themed, { flex: "none", width: "3.75rem", ":disabled": { opacity: 0.5 } });

const Line = styled.div({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-4)",
  minHeight: 28,
  color: "var(--text-soft)",
  fontSize: 12,
  lineHeight: "15px",
  "& strong": { color: "var(--text)" },
});

const PhoneSend = styled.button({
  flex: "none",
  width: 48,
  height: 40,
  marginLeft: "auto",
  border: 0,
  background: "none",
  color: "var(--theme-ink-a)",
  fontSize: 20,
  ":disabled": { color: "var(--text-soft)", opacity: 0.5 },
});

/** Where a room's messages are written. */
export default function ChatFooter({ roomId }: { roomId: number }) {
  // Null until the editor is mounted, hence the optional calls below.
  const editor = useRef<EditorHandle>(null);
  const { sendChatMessage } = useSendChatMessage({ roomId });
  const { notifyUserIsTypingInRoom } = useNotifyRoomUserIsTypingInRoom({ roomId });
  const isMobile = isMobileDevice();

  // `write` is declared only after this function, which works because `fill` runs from effects and
  // handlers, once the render is through.
  const fill = (text: string) => {
    editor.current?.setHtml(text);
    write(text);
  };
  const { content: written, write } = useUnsentTexts({ roomId, fill });
  // Follows the state, not the editor, so that typing redraws the button: "<p><br></p>" disables
  // it, "<p>a</p>" enables it.
  const disabled = isEmpty(written);

  // Enter hands over its content, while the button passes none and the editor is read. Emptiness
  // is checked again here because Enter does not go through the disabled button.
  const sendMessage = (content = editor.current?.html() ?? "") => {
    if (isEmpty(content)) return;
    // `content` was read before this, so emptying the composer does not touch what is sent, and
    // the next message can be begun while the request runs.
    fill("");
    sendChatMessage(content).catch(() => {
      // Whoever was taken out of the room cannot try again.
      const isIn = ZELTO.userSettingsUtils.isMemberOfRoom(roomId);
      errorMsg(t(isIn ? "encountered_error" : "err_removed"));
    });
  };
  // Shared by both buttons, of which one is drawn: in the row beside the box, or on a mobile
  // device in the line below.
  const sendButton = {
    type: "button" as const,
    "aria-label": t("submit"),
    disabled,
    // The text keeps the keyboard.
    onMouseDown: (event: React.MouseEvent) => event.preventDefault(),
    onClick: ({ detail }: React.MouseEvent) => {
      // Called without arguments, for the click event would otherwise be taken as the content.
      sendMessage();
      // A press by a key leaves the keyboard on this button, which is disabled once the message is sent.
      if (detail === 0) editor.current?.focus();
    },
  };
  return (
    <Footer>
      <Row>
        <Box>
          <AttachmentButton />
          <CustomEditor
            ref={editor}
            isMobile={isMobile}
            onKeyPress={() => throttledTypingEmit({ notifyUserIsTypingInRoom })}
            onChange={write}
            onEnterPress={sendMessage}
          />
        </Box>
        {!isMobile && (
          <Send {...sendButton} className="button">
            <Icon name="paper-plane" />
          </Send>
        )}
      </Row>
      <Line>
        <RemoteTypingUsers />
        {!disabled && <Instructions isMobile={isMobile} />}
        {isMobile && (
          <PhoneSend {...sendButton}>
            <Icon name="shuttle-space" />
          </PhoneSend>
        )}
      </Line>
    </Footer>
  );
}
