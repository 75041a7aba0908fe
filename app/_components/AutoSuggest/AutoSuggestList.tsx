import { useAppSelector } from "app/_reducers/store";
import { type ComponentType, lazy, Suspense } from "react";

/** If the list's code cannot be fetched, there are no suggestions. */
const SuggestList = lazy<ComponentType>(() => import("./SuggestList").catch(() => ({ default: () => null })));

/** The pop-up with suggestions of members and hashtags; nothing while there are none. See `fetchSuggestions`. */
export default function AutoSuggestList() {
  // The slice comes with the first input that uses it.
  const hasSuggestions = useAppSelector(({ autoSuggest }) => autoSuggest?.collection.length > 0);
  return (
    hasSuggestions && (
      <Suspense>
        <SuggestList />
      </Suspense>
    )
  );
}
