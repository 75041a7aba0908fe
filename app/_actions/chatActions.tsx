import UnbuiltScreen from "app/_components/UnbuiltScreen";
import type { Thunk } from "app/_reducers/store";
import { openGenericModal } from "./modalActions";

/** Asks with whom to chat. */
export function startChatRoomCreator(isDM: boolean): Thunk {
  return openGenericModal({
    title: ZELTO.___.t(isDM ? "direct_message" : "chat_room"),
    showButton: false,
    body: <UnbuiltScreen />,
  });
}
