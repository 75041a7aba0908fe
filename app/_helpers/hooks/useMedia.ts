import { useCallback, useMemo, useSyncExternalStore } from "react";

/** The value that belongs to the first matching media query. It changes with the window. */
export function useMedia<Value>(queries: string[], values: Value[], defaultValue: Value): Value {
  const text = queries.join("\n");
  const lists = useMemo(() => text.split("\n").map((query) => matchMedia(query)), [text]);
  const subscribe = useCallback(
    (changed: () => void) => {
      for (const list of lists) list.addEventListener("change", changed);
      return () => {
        for (const list of lists) list.removeEventListener("change", changed);
      };
    },
    [lists],
  );
  const place = useSyncExternalStore(subscribe, () => lists.findIndex(({ matches }) => matches));
  return values[place] ?? defaultValue;
}
