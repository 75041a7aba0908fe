import type { DropDownMenuItem } from "app/_components/Buttons/DropDownMenu";
import { ModalType, useModal } from "app/_components/Modals";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { useDeleteRoom, useIsRoomAdmin, useLeaveRoom, useRoom } from "app/graphql/hooks/rooms";
import { useUser } from "app/graphql/hooks/user/query";

/** What the member may do with the room. */
export function useMoreOptionsItems({ roomId }: { roomId: number }): DropDownMenuItem[] {
  const { data: room } = useRoom({ roomId });
  const { data: user } = useUser();
  const isRoomAdmin = useIsRoomAdmin({ roomId });
  const { openModal } = useModal();
  const { leaveRoom } = useLeaveRoom({ roomId });
  const { deleteRoom } = useDeleteRoom({ roomId });
  const isOutside = user && room && !room.members.some(({ id }) => id === user.id);
  const name = room?.name ?? "";

  const item = (key: string, icon: string, onClick: () => void) => ({
    label: t(key),
    icon,
    onClick,
    iconInCircle: true,
  });
  const ask = (title: string, takeRoom: TakeRoom, failure: string) =>
    openModal(ModalType.confirmAction, { title }, { confirmAction: endingAtHome(takeRoom, failure) });

  const editName = item("edit_chat_name", "pen", () =>
    openModal(ModalType.editRoomName, { title: t("edit_chat_name") }, { roomId }),
  );
  const leaveChat = item("leave_chat", "right-from-bracket", () =>
    ask(
      t("loop_leave_details", { name }),
      async () => (await leaveRoom()).data?.leaveRoom.deleted,
      `Leaving from room "${name}" has failed.`,
    ),
  );
  const deleteChat = item("delete_chat", "trash", () =>
    ask(
      t("confirm_chat_room_delete"),
      async () => (await deleteRoom()).data?.deleteRoom.deleted,
      `Deleting of room "${name}" has failed.`,
    ),
  );
  return [isRoomAdmin && editName, !isOutside && leaveChat, isRoomAdmin && deleteChat].filter((one) => one !== false);
}

/** Tells whether the room is gone for the member. */
type TakeRoom = () => Promise<boolean | undefined>;

/** Members who have lost the room come to their home page, unless they have gone elsewhere meanwhile. */
const endingAtHome = (takeRoom: TakeRoom, failure: string) => async (close: () => void) => {
  const visit = whileHere();
  const isGone = await takeRoom().catch(() => {
    throw new Error(failure);
  });
  if (isGone !== true) return;
  close();
  // Going back in the browser must not lead into a room that is gone.
  if (!visit.aborted) ZELTO.appRouter.navigate("/", { trigger: true, replace: true });
};
