import { hideModal } from "app/_actions/modalActions";
import Button from "app/_components/FormElements/Button";
import Container from "app/_components/FormElements/Container";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import { getMemberName } from "app/_components/Pickers/Async/shared/StyledComponents";
import UserSelect from "app/_components/Pickers/Async/UserSelect";
import { useSending } from "app/_helpers/hooks";
import { errorMsg } from "app/_helpers/y/feedback";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { getCachedClient } from "app/graphql/client/client";
import { refreshUser } from "app/graphql/hooks/user/query";
import type { MemberHit } from "app/types/lookup";
import { type FocusEvent, useRef, useState } from "react";
import { type ChosenUsers, confirmNewChatRoom } from "./newChatRoom";

const small = { fontSize: "0.8rem" };
const buttonStyle = { margin: "40px 0 0" };
const boxStyle = { width: 400, maxWidth: "100%", margin: 0, padding: 0 };

const isPicker = (element: EventTarget): element is HTMLInputElement =>
  element instanceof HTMLInputElement && element.role === "combobox";

/** With whom to chat. The new room opens. */
export default function ChatRoomCreator({ isDM = false }: { isDM?: boolean }) {
  const dispatch = useAppDispatch();
  const appSettings = useAppSelector((state) => state.appSettings.app_settings);
  const box = useRef<HTMLDivElement>(null);
  const [inputValue, setInputValue] = useState("");
  const [usersSelected, setUsersSelected] = useState<ChosenUsers>([]);
  /** What the picker shows of the one whom a direct message is for. */
  const chosenName = useRef("");
  /** A name that was typed, but nobody picked for it. The picker forgets it when it loses the keyboard. */
  const openName = useRef<{ field: HTMLInputElement; text: string }>(null);
  const { send, isSending } = useSending(async () => {
    const room = await confirmNewChatRoom({ inputValue, usersSelected, isDM });
    if (!room) return;
    // Its maker administers it, which the chat learned before there was such a room.
    refreshUser(getCachedClient(appSettings));
    // Whoever closed the dialog meanwhile is at something else.
    if (!box.current?.isConnected) return;
    dispatch(hideModal());
    ZELTO.appRouter.navigate(`/rooms/${room}/chat`, { trigger: true });
  });
  const leavePicker = ({ target }: FocusEvent) => {
    if (!isPicker(target)) return;
    const { value: text } = target;
    openName.current = text.trim() && text !== chosenName.current ? { field: target, text } : null;
  };
  const choose = (users: MemberHit[] | MemberHit | null) => {
    chosenName.current = users && !Array.isArray(users) ? getMemberName(users) : "";
    setUsersSelected(users);
  };
  const confirm = () => {
    if (!openName.current) {
      send();
      return;
    }
    const { field, text } = openName.current;
    errorMsg(`Nobody is chosen for “${text}” yet.`);
    // As if it was typed again: the picker offers whom it finds.
    field.focus();
    field.select();
    document.execCommand("insertText", false, text);
  };
  const { t } = ZELTO.___;
  return (
    <Container noShadow styles={boxStyle} ref={box} onBlur={leavePicker}>
      {!isDM && (
        <Input
          title={t("chat_name")}
          labelCSS={small}
          wrapperCSS={{ marginBottom: 30 }}
          handleChange={({ target }) => setInputValue(target.value)}
        />
      )}
      <Label styles={small}>{t("members")}</Label>
      {isDM ? <UserSelect loopId={0} onChange={choose} /> : <UserSelect loopId={0} multiple onChange={choose} />}
      <Button type="button" showLoader={isSending} onClick={confirm} styles={buttonStyle}>
        {t("confirm")}
      </Button>
    </Container>
  );
}
