/*
 * Shows typed text at once but dispatches the filter only after 500 ms without typing.
 */
import { type Thunk, useAppDispatch } from "app/_reducers/store";
import { debounce } from "es-toolkit";
import { useCallback, useEffect, useMemo, useState } from "react";

const filterWait = 500;

/** The text of a jump-to field. Its list follows when the member pauses. */
export function useJumpTo(onFilter: (text: string) => Thunk) {
  const dispatch = useAppDispatch();
  const [text, setText] = useState("");
  // `onFilter` must keep its identity between renders: a new one makes a new debounce, and the
  // cleanup below cancels the waiting call.
  const filter = useMemo(
    () => debounce((value: string) => dispatch(onFilter(value)), filterWait),
    [dispatch, onFilter],
  );
  useEffect(() => () => filter.cancel(), [filter]);
  const type = (value: string) => {
    setText(value);
    filter(value);
  };
  // Cancels first, so a late call can't bring the old filter back.
  const clear = useCallback(() => {
    setText("");
    filter.cancel();
    dispatch(onFilter(""));
  }, [dispatch, filter, onFilter]);
  return { text, type, clear };
}
