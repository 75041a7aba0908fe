import type { SearchEntity } from "app/types/lookup";
import { useMemo } from "react";
import { type InputChange, useTypedText } from "../Pickers/Async/shared/useTypedText";
import type { VariantProps } from "./EntityField";
import MultipleAutoComplete from "./MultipleAutoComplete";
import SingleAutoComplete from "./SingleAutoComplete";

export interface AutoCompleteProps extends Omit<VariantProps, "options" | "onInputChange"> {
  multiple?: boolean;
  options?: SearchEntity[];
  /** Ids of entities that are never offered. */
  suppressionList?: string[];
  /** Told of the text once the typing has paused. */
  onInputChange?: InputChange;
}

const nobody: SearchEntity[] = [];
const none: string[] = [];

/** Chooses among entities that its owner looks up for the typed text. */
export default function AutoComplete(props: AutoCompleteProps) {
  const { multiple, options = nobody, suppressionList = none, onInputChange = () => {}, ...others } = props;
  const offered = useMemo(() => options.filter(({ id }) => !suppressionList.includes(id)), [options, suppressionList]);
  const handleTyping = useTypedText(onInputChange);
  const Variant = multiple ? MultipleAutoComplete : SingleAutoComplete;
  return <Variant {...others} options={offered} onInputChange={handleTyping} />;
}
