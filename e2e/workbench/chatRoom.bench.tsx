/*
 * Shows the headers of two chat rooms, with their buttons and dialogs, above three pickers for
 * people and groups. Each header loads its room by id and opens dialogs through the shared modal
 * context. The action to be confirmed is handed to the dialog, and that action closes it when it
 * succeeds. The pickers write their reports into a list, apart from the headers.
 */
import { ApolloProvider } from "@apollo/client/react";
import { AsyncSearchAutoComplete } from "app/_components/AutoComplete";
import { MembersButton, MoreButton, NewSubscribeButton } from "app/_components/Buttons";
import { ModalType, useModal } from "app/_components/Modals";
import { ModalProvider } from "app/_components/Modals/ModalContext";
import { getCachedClient } from "app/graphql/client/client";
import { useDeleteRoom, useLeaveRoom, useRoom } from "app/graphql/hooks/rooms";
import { withSettingsAsyncProvider } from "app/graphql/hooks/settings/SettingsContext";
import { ThemeProvider } from "app/theme/ThemeProvider";
import type { SearchEntity } from "app/types/lookup";
import { useState } from "react";

/** The buttons and dialogs of a chat's header. */
function Header({ roomId }: { roomId: number }) {
  const { data: room } = useRoom({ roomId });
  const { openModal, closeModal } = useModal();
  const { leaveRoom } = useLeaveRoom({ roomId });
  const { deleteRoom } = useDeleteRoom({ roomId });
  // Nothing is drawn until the room is there. The hooks stand above this line, because React needs
  // them to run in the same order on each render.
  if (!room) return null;

  const { t } = ZELTO.___;
  // The dialog closes only if the answer says that the member was removed from the room. With any
  // other answer it stays open.
  const leave = async () => {
    const { data } = await leaveRoom();
    if (data?.leaveRoom.deleted) closeModal();
  };
  // A failed request is turned into an error that names the room. As it is thrown on, closeModal
  // is not reached and the dialog stays open.
  const remove = async () => {
    await deleteRoom().catch(() => {
      throw new Error(`Deleting of room "${room.name}" has failed.`);
    });
    closeModal();
  };
  // Gives the entries of the menu their common shape, each with its icon in a circle.
  const item = (label: string, icon: string, onClick: () => void) => ({ label, icon, onClick, iconInCircle: true });
  // Choosing an entry only opens a dialog. Leaving and deleting share the same kind of dialog and
  // differ in title and in the action passed as confirmAction, while renaming gets the room's id
  // instead.
  const items = [
    item(t("edit_chat_name"), "pen", () =>
      openModal(ModalType.editRoomName, { title: t("edit_chat_name") }, { roomId }),
    ),
    item(t("leave_chat"), "right-from-bracket", () =>
      openModal(
        ModalType.confirmAction,
        { title: t("loop_leave_details", { name: room.name }) },
        { confirmAction: leave },
      ),
    ),
    item(t("delete_chat"), "trash", () =>
      openModal(ModalType.confirmAction, { title: t("confirm_chat_room_delete") }, { confirmAction: remove }),
    ),
  ];
  return (
    <header style={{ display: "flex", alignItems: "center", gap: 8, height: 48, padding: "0 8px" }}>
      <NewSubscribeButton roomId={roomId} active={room.isSubscribed} />
      <strong>{room.name}</strong>
      <MembersButton room={room} />
      <span style={{ flex: 1 }} />
      <MoreButton items={items} />
    </header>
  );
}

function Pickers() {
  const [told, setTold] = useState<string[]>([]);
  // Adds one entry for each report, even for an emptied choice, which reads "[]". The update
  // starts from the previous list, so no report replaces another.
  const tell = (entities: SearchEntity[]) => setTold((before) => [...before, `[${entities.map(({ id }) => id)}]`]);
  return (
    <div style={{ display: "grid", gap: 24, maxWidth: 480, padding: 16 }}>
      <AsyncSearchAutoComplete
        type="userAndGroup"
        label="Several"
        multiple
        allowPaste
        allowCreateOption
        suppressionList={[14]}
        onStateChange={tell}
      />
      <AsyncSearchAutoComplete type="user" label="One" onStateChange={tell} />
      <AsyncSearchAutoComplete type="user" label="Typed only" multiple onStateChange={tell} />
      <ol aria-label="told">
        {told.map((text, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added
          <li key={index}>{text}</li>
        ))}
      </ol>
    </div>
  );
}

/**
 * ModalProvider encloses both headers, as useModal takes its functions from there. The two rooms
 * share this provider and the client, while each header is given its own room id.
 */
const Screen = withSettingsAsyncProvider(({ settings }) => (
  <ThemeProvider theme={settings.theme}>
    <ApolloProvider client={getCachedClient(settings.app)}>
      <ModalProvider>
        {[21, 29].map((roomId) => (
          <Header key={roomId} roomId={roomId} />
        ))}
        <Pickers />
      </ModalProvider>
    </ApolloProvider>
  </ThemeProvider>
));

export default Screen;
