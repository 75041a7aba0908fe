import type { LookupHit, LookupType } from "app/types/lookup";
import { useEffect, useEffectEvent, useState } from "react";
import { getDefaultValue, lookUp } from "./utils";

/** The state of a picker: its text, its results and its choice. */
export interface Picking<Hit, Chosen> {
  loading: boolean;
  options: Hit[];
  /** The text that is looked up: the typed one, once the typing has paused. */
  inputValue: string;
  /** The text that the options were found for; null before the first answer. */
  foundFor: string | null;
  /** A list, or one entry; empty text for none. */
  selectedValue: Chosen;
  setInputValue: (text: string) => void;
  setSelectedValue: (chosen: Chosen) => void;
}

export interface PickingProps<Chosen> {
  /** The room whose members come first. */
  loopId?: number | string;
  /** The entries to start with; later changes are not read. */
  defaultValue?: Chosen;
  multiple?: boolean;
}

interface Question<Chosen> extends PickingProps<Chosen> {
  type: LookupType;
  roomGroups?: boolean;
  onFailure?: () => void;
  /** A failed look-up counts as still running until another one ends well. */
  waitsAfterFailure?: boolean;
}

/** Looks up every new text, and gives up the look-up that still runs for the one before. */
export function usePicking<Hit extends LookupHit, Chosen>(question: Question<Chosen>): Picking<Hit, Chosen> {
  const { multiple = false, defaultValue } = question;
  const [options, setOptions] = useState<Hit[]>([]);
  const [inputValue, setInputValue] = useState("");
  const [foundFor, setFoundFor] = useState<string | null>(null);
  const [answeredText, setAnsweredText] = useState<string>();
  const [selectedValue, setSelectedValue] = useState(() => getDefaultValue({ defaultValue, multiple }) as Chosen);

  // Another room alone is no reason to ask again.
  const ask = useEffectEvent((text: string, signal: AbortSignal) => {
    const { type, loopId = 0, roomGroups } = question;
    return lookUp<Hit>({ type, text, loopId, roomGroups, signal });
  });
  const fail = useEffectEvent((text: string) => {
    if (!question.waitsAfterFailure) setAnsweredText(text);
    question.onFailure?.();
  });

  useEffect(() => {
    const asking = new AbortController();
    const { signal } = asking;
    ask(inputValue, signal).then(
      (hits) => {
        setOptions(hits);
        setFoundFor(inputValue);
        setAnsweredText(inputValue);
      },
      () => signal.aborted || fail(inputValue),
    );
    return () => asking.abort();
  }, [inputValue]);

  const loading = answeredText !== inputValue;
  return { loading, options, inputValue, foundFor, selectedValue, setInputValue, setSelectedValue };
}
