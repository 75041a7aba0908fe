import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { useSubscribeToRoom, useUnsubscribeFromRoom } from "app/graphql/hooks/rooms";
import RoundButton, { type RoundButtonProps } from "./RoundButton";

interface Props extends Partial<RoundButtonProps> {
  roomId: number | string;
  /** Whether the member is subscribed. The answer to a press changes the room, and with it this. */
  active: boolean;
}

export default function NewSubscribeButton({ roomId, active, ...button }: Props) {
  const { subscribeToRoom } = useSubscribeToRoom({ roomId });
  const { unsubscribeFromRoom } = useUnsubscribeFromRoom({ roomId });
  const toggle = () => {
    // A refused change leaves the button as it is.
    (active ? unsubscribeFromRoom() : subscribeToRoom()).catch(() => errorMsg(t("encountered_error")));
  };
  return (
    <RoundButton
      icon="rss"
      transform="shrink-3"
      active={active}
      aria-pressed={active}
      title={t("subscribe")}
      onClick={toggle}
      {...button}
    />
  );
}
