/*
 * Holds the form for a new chat room or, with `isDM`, for a direct message. The fields write the
 * name and the chosen members into local state, and the confirm button hands both to
 * `confirmNewChatRoom`, which gives back the room's id. With an id the member's data is refreshed,
 * and if the form is still on the page, the dialog closes and the router goes to the chat.
 */
import { hideModal } from "app/_actions/modalActions";
import Button from "app/_components/FormElements/Button";
import Container from "app/_components/FormElements/Container";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import UserSelect from "app/_components/Pickers/Async/UserSelect";
import { useSending } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { getCachedClient } from "app/graphql/client/client";
import { refreshUser } from "app/graphql/hooks/user/query";
import { useRef, useState } from "react";
import { tellOpenName } from "../Pickers/shared/openName";
import { type ChosenUsers, confirmNewChatRoom } from "./newChatRoom";

const small = { fontSize: "0.8rem" };
const buttonStyle = { margin: "40px 0 0" };
const boxStyle = { width: 400, maxWidth: "100%", margin: 0, padding: 0 };

/** Asks with whom to chat, then opens the new room. */
export default function ChatRoomCreator({ isDM = false }: { isDM?: boolean }) {
  const dispatch = useAppDispatch();
  const appSettings = useAppSelector((state) => state.appSettings.app_settings);
  // Needed twice: `tellOpenName` gets the element before anything is sent, and `isConnected` shows
  // after the request whether the form is still in the document.
  const box = useRef<HTMLDivElement>(null);
  // Stays empty for a direct message, which has no name field. The request then carries no name at
  // all.
  const [inputValue, setInputValue] = useState("");
  const [usersSelected, setUsersSelected] = useState<ChosenUsers>([]);
  const { send, isSending } = useSending(async () => {
    const room = await confirmNewChatRoom({ inputValue, usersSelected, isDM });
    // Without an id the failure has already been told, so the form stays open with what was
    // entered, ready for another attempt.
    if (!room) return;
    // The member administers the new room, but the chat may have loaded their rights before there was such a room.
    refreshUser(getCachedClient(appSettings));
    // Members who have closed the dialog meanwhile are at something else.
    if (!box.current?.isConnected) return;
    dispatch(hideModal());
    ZELTO.appRouter.navigate(`/rooms/${room}/chat`, { trigger: true });
  });
  // The request goes out only if `tellOpenName` returns something falsy.
  const confirm = () => tellOpenName(box.current) || send();
  return (
    <Container noShadow styles={boxStyle} ref={box}>
      {!isDM && (
        <Input
          title={t("chat_name")}
          labelCSS={small}
          wrapperCSS={{ marginBottom: 30 }}
          handleChange={({ target }) => setInputValue(target.value)}
        />
      )}
      <Label styles={small}>{t("members")}</Label>
      {isDM ? (
        <UserSelect loopId={0} onChange={setUsersSelected} />
      ) : (
        <UserSelect loopId={0} multiple onChange={setUsersSelected} />
      )}
      <Button type="button" showLoader={isSending} onClick={confirm} styles={buttonStyle}>
        {t("confirm")}
      </Button>
    </Container>
  );
}
