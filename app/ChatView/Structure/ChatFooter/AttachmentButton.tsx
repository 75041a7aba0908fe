import Icon from "app/_components/elements/Icon";
import { ModalType, useModal } from "app/_components/Modals";
import type { ModalOperations } from "app/_components/Modals/ModalContext";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import { useRoomContext } from "app/ChatView/RoomContext";
import styled from "app/theme/styled";
import type { ChangeEvent } from "react";

const Place = styled.div({ position: "relative", flex: "none", width: 40, height: 34 });

const Clip = styled.button({
  width: "100%",
  height: "100%",
  padding: 0,
  border: 0,
  borderRadius: "var(--radius)",
  background: "none",
  color: "var(--text-soft)",
  fontSize: 16,
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
  ":focus-visible": { outline: "2px solid var(--theme-ink-a)", outlineOffset: -2 },
});

/** The field covers the button: a phone opens its own chooser only for a tap on the field itself. */
const Chooser = styled.input({ position: "absolute", inset: 0, width: "100%", height: "100%", opacity: 0 });

interface Choice extends Pick<ModalOperations, "openModal"> {
  e: ChangeEvent<HTMLInputElement>;
  roomId: number;
}

export function handleNativeFileAttachments({ e, roomId, openModal }: Choice): void {
  const files = [...(e.target.files ?? [])];
  // An empty field also reports the same file when it is chosen again.
  e.target.value = "";
  if (files.length > 0) openModal(ModalType.attachFile, { title: t("add_attachment") }, { roomId, files });
}

export default function AttachmentButton() {
  const roomId = useRoomContext()?.roomId ?? 0;
  const { openModal } = useModal();
  const title = t("add_attachment");
  if (flags.isNative) {
    return (
      <Place>
        <Clip type="button" tabIndex={-1} aria-hidden>
          <Icon name="paperclip" />
        </Clip>
        <Chooser
          type="file"
          name="atom-mobile-attach"
          aria-label={title}
          multiple
          onChange={(e) => handleNativeFileAttachments({ e, roomId, openModal })}
        />
      </Place>
    );
  }
  return (
    <Place>
      <Clip
        type="button"
        aria-label={title}
        // The text keeps the keyboard, and has it again when the dialog closes.
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => openModal(ModalType.attachFile, { title }, { roomId })}
      >
        <Icon name="paperclip" />
      </Clip>
    </Place>
  );
}
