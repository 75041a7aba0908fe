import type { AutocompleteInputChangeReason } from "@mui/material/Autocomplete";
import { type KeyboardEvent, useEffect, useRef, useState } from "react";

/** An event that the control kit ignores once `defaultMuiPrevented` is set. */
type KitKeyEvent = KeyboardEvent<HTMLElement> & { defaultMuiPrevented?: boolean };

/**
 * The entry that Enter takes: the one that the member has marked, else the first that is not chosen yet. The kit marks
 * chosen ones by itself, and Enter must not take them away.
 */
function meantEntry(input: HTMLElement): HTMLElement | null | undefined {
  const marked = document.getElementById(input.getAttribute("aria-activedescendant") ?? "");
  const isMeant = marked?.ariaSelected === "false" || marked?.classList.contains("Mui-focusVisible");
  if (isMeant) return marked;
  const list = document.getElementById(input.getAttribute("aria-controls") ?? "");
  return list?.querySelector<HTMLElement>("[role=option][aria-selected=false]");
}

/**
 * Enter in a picker with a typed text takes a hit, and never sends the form around it. Members who type quickly press
 * it before the hits are there: then the first one is taken when they come.
 */
export function useEnter(foundFor?: string | null) {
  const [typed, setTyped] = useState("");
  /** A typed name for which nobody is picked yet. The kit drops the text when the keyboard leaves, but this stays. */
  const [openName, setOpenName] = useState("");
  const waiting = useRef<HTMLElement>(null);
  const isFound = typed !== "" && typed === foundFor;

  useEffect(() => {
    if (!isFound || !waiting.current) return;
    meantEntry(waiting.current)?.click();
    waiting.current = null;
  }, [isFound]);

  return {
    isFirstMeant: isFound,
    openName: foundFor === undefined ? "" : openName,
    hearTyping(text: string, reason: AutocompleteInputChangeReason) {
      waiting.current = null;
      setTyped(reason === "input" ? text : "");
      if (reason !== "blur") setOpenName(reason === "input" ? text.trim() : "");
    },
    hearChoice: () => setOpenName(""),
    hearKey(event: KitKeyEvent) {
      const isConfirmed = event.key === "Enter" && !event.nativeEvent.isComposing;
      if (!isConfirmed || typed === "" || foundFor === undefined) return;
      event.preventDefault();
      event.defaultMuiPrevented = true;
      const input = event.target as HTMLElement;
      if (!isFound) waiting.current = input;
      // A closed list opens again first, as at a press, so that nobody is taken unseen.
      else if (input.ariaExpanded === "false") input.dispatchEvent(new MouseEvent("mousedown", { bubbles: true }));
      else meantEntry(input)?.click();
    },
  };
}
