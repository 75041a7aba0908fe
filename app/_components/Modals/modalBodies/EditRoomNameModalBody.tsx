/*
 * Renames a room through an uncontrolled field: the element itself holds the typed text, which is
 * read on submitting. The dialog closes only once `editRoomName` has resolved.
 */
import { NewButton, NewInput } from "app/_components/FormElements";
import { t } from "app/_helpers/translator";
import { useEditRoomName, useRoom } from "app/graphql/hooks/rooms";
import styled from "app/theme/styled";
import { type FormEvent, useRef } from "react";

const Form = styled.form({ display: "grid", gap: "var(--space-4)" });

interface Props {
  roomId: number;
  closeModal: () => void;
}

export default function EditRoomNameModalBody({ roomId, closeModal }: Props) {
  const { data: room } = useRoom({ roomId });
  const { editRoomName } = useEditRoomName({ roomId });
  const input = useRef<HTMLInputElement>(null);
  // The form waits for the room because `defaultValue` counts only when the field mounts; a name
  // that came later would not appear in it.
  if (!room) return null;

  const submit = (event: FormEvent) => {
    event.preventDefault();
    // A refused name stays in the field.
    editRoomName(input.current?.value ?? "").then(closeModal, () => {});
  };
  return (
    <Form onSubmit={submit}>
      <NewInput
        name="roomName"
        defaultValue={room.name}
        inputRef={input}
        fullWidth
        autoFocus
        slotProps={{ htmlInput: { "aria-label": t("edit_chat_name") } }}
      />
      <NewButton>Submit</NewButton>
    </Form>
  );
}
