import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import { useEffect, useRef, useState } from "react";

interface Sending<Values extends unknown[]> {
  /** Does nothing while an earlier answer is awaited. Resolves with true when the request succeeded. */
  send: (...values: Values) => Promise<boolean>;
  isSending: boolean;
  /** Why the last request failed, in words for the member. */
  failure?: string;
}

/**
 * For everything that sends a request: ignores further calls until the answer has arrived, and says why the request was
 * refused. If the component is gone by then, a toast says so. A request that was ended by its signal has neither
 * succeeded nor failed.
 */
export function useSending<Values extends unknown[]>(action: (...values: Values) => Promise<unknown>): Sending<Values> {
  const [state, setState] = useState<{ isSending: boolean; failure?: string }>({ isSending: false });
  // Two presses can happen before the first one is drawn.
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
