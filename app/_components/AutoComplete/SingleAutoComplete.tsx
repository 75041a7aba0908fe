import type { SearchEntity } from "app/types/lookup";
import { useState } from "react";
import EntityField, { type VariantProps } from "./EntityField";

/** Keeps one entity. While there is one, the input takes no text: Backspace or the kit's cross removes it. */
export default function SingleAutoComplete(props: VariantProps) {
  const { state, onStateChange, allowPaste, allowCreateOption, onInputChange, placeholder, ...field } = props;
  const [chosen, setChosen] = useState<SearchEntity | null>(null);
  const [text, setText] = useState("");
  return (
    <EntityField
      {...field}
      placeholder={chosen ? "" : placeholder}
      value={chosen}
      onChange={(_, change) => {
        const entity = change as SearchEntity | null;
        setChosen(entity);
        onStateChange?.(entity ? [entity] : []);
      }}
      inputValue={chosen ? "" : text}
      onInputChange={(event, typed, reason) => {
        if (chosen) return;
        setText(typed);
        onInputChange(event, typed, reason);
      }}
      onKeyDown={(event) => {
        // Tab still works, or nobody could leave the field without a mouse.
        if (chosen && event.key !== "Tab") event.preventDefault();
      }}
    />
  );
}
