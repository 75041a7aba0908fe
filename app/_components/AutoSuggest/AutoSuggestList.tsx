import { useAppSelector } from "app/_reducers/store";
import { type ComponentType, lazy, Suspense } from "react";

/** Without its code the word stays as it was typed. */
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
