import { ModalType, useModal } from "app/_components/Modals";
import { t } from "app/_helpers/translator";
import { useIsRoomAdmin } from "app/graphql/hooks/rooms";
import type { Room } from "app/types/chat";
import { useState } from "react";
import RoundButton, { type RoundButtonProps } from "./RoundButton";

interface Props extends Partial<RoundButtonProps> {
  room: Pick<Room, "id" | "totalMembers" | "members">;
}

/** Lists the members in a dialog, or on a page if the room has more members than were sent with it. */
export default function MembersButton({ room, ...button }: Props) {
  const { id, totalMembers, members } = room;
  const { openModal } = useModal();
  const isRoomAdmin = useIsRoomAdmin({ roomId: id });
  // This is decided once, because the total still counts members who are removed afterwards.
  const [areAllListed] = useState(totalMembers <= members.length);
  const title = t("members");
  const showMembers = () => {
    if (areAllListed) openModal(ModalType.roomMembers, { title }, { roomId: id, isRoomAdmin });
    else ZELTO.appRouter.navigate(`/loops/${id}/members`, { trigger: true });
  };
  return (
    <RoundButton
      icon="users"
      transform="shrink-3"
      subText={String(totalMembers)}
      title={title}
      onClick={showMembers}
      {...button}
    />
  );
}
