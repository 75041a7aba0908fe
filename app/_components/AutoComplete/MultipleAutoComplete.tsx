/*
 * Keeps the chosen entities in its own state and reports each change by choice or paste to the
 * owner, while typed text only passes through to the search.
 */
import type { ShownError } from "app/types";
import type { SearchEntity } from "app/types/lookup";
import { useState } from "react";
import { generateUnknownOption, handleOnAutoCompletePaste } from "./autoCompleteCallbacks";
import EntityField, { toEntity, type VariantProps } from "./EntityField";

/**
 * One shared array, because a new `[]` at each render would differ from `givenState` every time
 * and the rendering would never settle.
 */
const nobody: SearchEntity[] = [];

/** Keeps a list of entities. */
export default function MultipleAutoComplete(props: VariantProps) {
  const { state = nobody, onStateChange = () => {}, allowPaste, allowCreateOption, onInputChange, ...field } = props;
  const { options, foundFor } = field;
  const [value, setValue] = useState(state);
  const [error, setError] = useState<ShownError | null>(null);
  const [givenState, setGivenState] = useState(state);
  // Compares by identity: an owner that passes a new array, even with equal contents, replaces
  // what the member has chosen.
  if (state !== givenState) {
    setGivenState(state);
    setValue(state);
  }
  return (
    <EntityField
      {...field}
      multiple
      filterSelectedOptions
      freeSolo={allowCreateOption}
      filterOptions={(offered, { inputValue }) => {
        // While `foundFor` still names an earlier text, an empty list proves nothing about the
        // present one, so no new entity is offered yet.
        const isNobody = offered.length === 0 && inputValue !== "" && inputValue === foundFor;
        return allowCreateOption && isNobody ? [generateUnknownOption(inputValue)] : offered;
      }}
      error={error}
      value={value}
      onChange={(_, chosen) => {
        const entities = (chosen as (SearchEntity | string)[]).map(toEntity);
        setValue(entities);
        onStateChange(entities);
      }}
      onInputChange={(event, text, reason) => {
        // The kit also empties the input after a paste. That must leave the paste's warning alone.
        if (reason !== "reset") setError(null);
        onInputChange(event, text, reason);
      }}
      onPaste={(e) => {
        if (allowPaste) return handleOnAutoCompletePaste({ e, value, setValue, options, setError, onStateChange });
        e.preventDefault();
        e.stopPropagation();
      }}
    />
  );
}
