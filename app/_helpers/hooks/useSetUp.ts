import { type Thunk, useAppDispatch } from "app/_reducers/store";
import { useLayoutEffect, useRef, useState } from "react";

/**
 * Dispatches a screen's first action, once. Until it has run, the screen draws nothing: the store still holds what was
 * there when the member left the last time.
 */
export function useSetUp(action: () => Thunk<unknown>): boolean {
  const dispatch = useAppDispatch();
  const [isSetUp, setIsSetUp] = useState(false);
  const first = useRef<typeof action | null>(action);
  useLayoutEffect(() => {
    if (first.current) dispatch(first.current());
    first.current = null;
    setIsSetUp(true);
  }, [dispatch]);
  return isSetUp;
}
