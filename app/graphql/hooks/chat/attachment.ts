import { randomId } from "app/_helpers/randomId";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import { useEffect, useRef, useState } from "react";
import { isChatOpen } from "./isChatOpen";

/** Sends a file into the room, where it arrives like everybody's messages. */
export function useSendChatAttachment({ roomId }: { roomId: number }) {
  const [state, setState] = useState<{ loading: boolean; error: unknown }>({ loading: false, error: null });
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  /** Settles when the upload has ended, well or badly. */
  const sendChatAttachment = async (file: File): Promise<void> => {
    setState({ loading: true, error: null });
    const body = new FormData();
    body.append("atom", file);
    const address = `/atoms/${roomId}/chat.json?uuid=${randomId()}`;
    const error = await requestOrThrow(address, { method: "POST", body }).then(
      () => null,
      (failure: unknown) => failure,
    );
    setState({ loading: false, error });
    // Members who have left the dialog or the chat would take the file for sent.
    if (error && !(isShown.current && isChatOpen())) errorMsg(`${file.name}: ${failureText(error)}`);
  };
  return { ...state, sendChatAttachment };
}
