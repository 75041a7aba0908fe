import { lazyScreen } from "app/_components/lazyScreen";
import type { Thunk } from "app/_reducers/store";
import { openGenericModal } from "./modalActions";

const NewChat = lazyScreen(() => import("app/_components/UnbuiltScreen"));

/** Asks with whom to chat. */
export function startChatRoomCreator(isDM: boolean): Thunk {
  return openGenericModal({
    title: ZELTO.___.t(isDM ? "direct_message" : "chat_room"),
    showButton: false,
    body: <NewChat />,
  });
}
