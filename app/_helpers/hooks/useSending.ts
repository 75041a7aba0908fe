import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import { useEffect, useRef, useState } from "react";

interface Sending<Values extends unknown[]> {
  /** Does nothing while the former answer is awaited. True when it succeeded. */
  send: (...values: Values) => Promise<boolean>;
  isSending: boolean;
  /** What the member may read of the last failure. */
  failure?: string;
}

/**
 * For whatever sends: deaf until the answer came, and able to say why it was refused. Who has left meanwhile reads it in
 * a toast. A request that was ended by its signal has neither succeeded nor failed.
 */
export function useSending<Values extends unknown[]>(action: (...values: Values) => Promise<unknown>): Sending<Values> {
  const [state, setState] = useState<{ isSending: boolean; failure?: string }>({ isSending: false });
  // Two presses can come before the first one is drawn.
  const isUnderWay = useRef(false);
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);

  const send = async (...values: Values): Promise<boolean> => {
    if (isUnderWay.current) return false;
    isUnderWay.current = true;
    setState({ isSending: true });
    let failure: string | undefined;
    let isDone = false;
    try {
      await action(...values);
      isDone = true;
    } catch (reason) {
      if ((reason as Error)?.name !== "AbortError") failure = failureText(reason);
    }
    isUnderWay.current = false;
    if (!isGone.current) setState({ isSending: false, failure });
    else if (failure) errorMsg(failure);
    return isDone;
  };
  return { send, ...state };
}
