/*
 * Tries the pop-up that completes words after @ or #. Typing sends a search to the store, the
 * pop-up's choice comes back as the tag in the same state, and submits are counted to show whether
 * a key press reached the form.
 */
import { fetchSuggestions, sendCancel } from "app/_actions/autoSuggestActions";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { useState } from "react";

/** A field that has the pop-up complete its last word, as an input that uses it would. */
export default function AutoSuggestBench() {
  const dispatch = useAppDispatch();
  const { tag } = useAppSelector(({ autoSuggest }) => autoSuggest);
  const [sent, setSent] = useState(0);
  const suggest = (text: string) => {
    const [, sign, word = ""] = /([@#])(\w*)$/.exec(text) ?? [];
    if (!sign) return;
    // The pattern lets only letters, digits and underscores into the word, so it needs no encoding
    // here.
    const url = `/search.json?auto=1&q=${word}&type=${sign === "@" ? 1 : 2}&limit=4`;
    dispatch(fetchSuggestions(url, word, { top: 60, left: 16 }));
  };
  return (
    <form
      style={{ padding: 16 }}
      onSubmit={(event) => {
        // Keeps the browser from loading the page anew, which would lose the count.
        event.preventDefault();
        setSent(sent + 1);
      }}
    >
      <button type="button" onClick={() => dispatch(sendCancel(false))}>
        Open the gate
      </button>
      <input aria-label="Text" onChange={({ target }) => suggest(target.value)} />
      <output aria-label="Chosen">{tag}</output>
      <output aria-label="Sent">{sent}</output>
    </form>
  );
}
