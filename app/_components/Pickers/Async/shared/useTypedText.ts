import type { AutocompleteInputChangeReason } from "@mui/material/Autocomplete";
import { debounce } from "es-toolkit";
import { type SyntheticEvent, useEffect, useMemo } from "react";

/** Hands on what was typed into the control kit's input once the typing has paused. */
export function useTypedText(handOn: (text: string) => void) {
  const handOnLater = useMemo(() => debounce(handOn, 500), [handOn]);
  useEffect(() => () => handOnLater.cancel(), [handOnLater]);
  return (_: SyntheticEvent | null, text: string, reason: AutocompleteInputChangeReason) => {
    // The kit also writes a chosen name into the box. That is no question, but an emptied box is one.
    if (reason === "input" || text === "") handOnLater(text);
  };
}
