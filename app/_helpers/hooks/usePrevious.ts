import { useEffect, useRef } from "react";

/** The value before its last change; undefined at first. */
export function usePrevious<Value>(value: Value): Value | undefined {
  const holder = useRef<Value>(undefined);
  useEffect(() => {
    holder.current = value;
  }, [value]);
  return holder.current;
}
