import type { AutocompleteInputChangeReason } from "@mui/material/Autocomplete";
import { debounce } from "es-toolkit";
import { type SyntheticEvent, useEffect, useMemo, useRef } from "react";

/** How the control kit tells of a change of its input's text. */
export type InputChange = (event: SyntheticEvent | null, text: string, reason: AutocompleteInputChangeReason) => void;

/** Passes on the text of the control kit's input once the typing has paused. */
export function useTypedText(handOn: InputChange): InputChange {
  // The latest function gets the text, also when its owner is drawn anew while somebody types.
  const latest = useRef(handOn);
  useEffect(() => {
    latest.current = handOn;
  });
  const handOnLater = useMemo(() => debounce<InputChange>((...change) => latest.current(...change), 500), []);
  useEffect(() => () => handOnLater.cancel(), [handOnLater]);
  return (event, text, reason) => {
    // The kit also writes a chosen name into the box. That is no question, but an emptied box is one.
    if (reason === "input" || text === "") handOnLater(event, text, reason);
  };
}
