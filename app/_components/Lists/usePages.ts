import { useEffect, useMemo, useState, useSyncExternalStore } from "react";
import { Pages, type PagesState } from "./Pages";

interface List<Item> extends PagesState<Item> {
  next: () => void;
  reload: () => void;
  update: Pages<Item>["update"];
}

/**
 * A list of a component screen: `usePages({ load, keyOf }, [search, filter])`. The first page is loaded at once, and
 * again whenever a value in `listed` changes. `<MoreRows>` at the list's end asks for the other pages.
 */
export function usePages<Item>(
  source: ConstructorParameters<typeof Pages<Item>>[0],
  listed: unknown[] = [],
): List<Item> {
  const question = JSON.stringify(listed);
  const [known, setKnown] = useState(() => ({ question, pages: new Pages(source) }));
  const current = known.question === question ? known : { question, pages: new Pages(source) };
  if (current !== known) setKnown(current);
  const { pages } = current;
  useEffect(() => {
    pages.reload();
    return () => pages.end();
  }, [pages]);
  const state = useSyncExternalStore(pages.subscribe, () => pages.state);
  // The actions stay the same as long as the list does, so that rows that get them need not be drawn again.
  const actions = useMemo(
    () => ({
      next: () => pages.next(),
      reload: () => pages.reload(),
      update: ((key, change) => pages.update(key, change)) satisfies Pages<Item>["update"],
    }),
    [pages],
  );
  return { ...state, ...actions };
}
