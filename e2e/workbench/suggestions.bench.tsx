/*
 * Connects a plain input to the collection of suggestions: typing asks the collection, whose
 * events fill, extend or empty the list.
 */
import { AutoCompleteCollection } from "app/_collections/AutoCompleteCollection";
import type { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import { useEffect, useState } from "react";

/**
 * Lives outside the component and outlasts it, which is why the effect takes its listeners away at
 * the end.
 */
const suggestions = new AutoCompleteCollection();

/** A field that suggests members after "@" and hashtags after "#", as plainly as can be. */
export default function SuggestionsBench() {
  const [items, setItems] = useState<AutoCompleteItem[]>([]);
  useEffect(() => {
    suggestions.on({
      "visible:local": setItems,
      "visible:add": (ids: number[]) => setItems((shown) => [...shown, ...ids.map((id) => suggestions.get(id))]),
      empty: () => setItems([]),
    });
    return () => {
      suggestions.off();
    };
  }, []);
  return (
    <>
      <input
        aria-label="Text"
        onChange={({ target: { value } }) => suggestions.autoComplete(value.replace(/^[@#]/, ""), value[0])}
      />
      <ul aria-label="Suggestions">
        {items.map((item) => (
          <li key={item.id}>{item.get("name")}</li>
        ))}
      </ul>
    </>
  );
}
