import type { SearchEntity } from "app/types/lookup";
import { debounce } from "es-toolkit";
import { useCallback, useEffect, useMemo, useState } from "react";
import { useLazySearch } from "./useLazySearch";

/** The service finds no more than this. Fewer results are all there are. */
const RESULT_DEFAULT_PAGE_SIZE = 100;
const pause = 300;

type Settle = Parameters<ConstructorParameters<typeof Promise<SearchEntity[]>>[0]>;

export function matching(entities: SearchEntity[], text: string): SearchEntity[] {
  const typed = text.toLowerCase();
  return entities.filter(({ typeSpecificProps }) =>
    Object.values(typeSpecificProps).some((value) => String(value).toLowerCase().includes(typed)),
  );
}

/** Looks things up without asking the service each time, as long as there are few of them. */
export function useCachedLazySearch(question: Parameters<typeof useLazySearch>[0]) {
  const { search } = useLazySearch(question);
  const [all, setAll] = useState<SearchEntity[]>([]);
  useEffect(() => {
    search("").then(
      (found) => setAll(found.search),
      () => {},
    );
  }, [search]);

  const ask = useMemo(() => {
    const run = (text: string, ...[resolve, reject]: Settle) => {
      search(text).then((found) => resolve(found.search), reject);
    };
    return debounce(run, pause, { edges: ["leading", "trailing"] });
  }, [search]);
  useEffect(() => () => ask.cancel(), [ask]);

  /** Of several texts in quick succession only the first and the last are answered. */
  const cachedSearch = useCallback(
    async (text: string): Promise<SearchEntity[]> => {
      const known = matching(all, text);
      // Whoever is not known may have come meanwhile.
      if (all.length < RESULT_DEFAULT_PAGE_SIZE && known.length > 0) return known;
      return new Promise((resolve, reject) => ask(text, resolve, reject));
    },
    [all, ask],
  );
  return { cachedSearch };
}
