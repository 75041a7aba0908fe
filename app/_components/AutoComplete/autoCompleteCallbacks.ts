import { LinkTargetType, type ShownError } from "app/types";
import type { SearchEntity } from "app/types/lookup";
import type { ClipboardEvent } from "react";
import { addPasted } from "../Pickers/shared/addPasted";

export const MAX_PASTE_ITEMS_ALLOWED = 25;

/** The entity for a text that names no known one. */
export const generateUnknownOption = (text: string): SearchEntity => ({
  id: `unknown-${text}`,
  type: LinkTargetType.unknown,
  label: text,
  typeSpecificProps: {},
  __typename: "SearchEntity",
});

/** Whether a pasted text names an entity: its label exactly, or another of its values in any letter case. */
export function isOptionDefined({ label, typeSpecificProps }: SearchEntity, text: string): boolean {
  const wanted = text.toLocaleLowerCase();
  const values = Object.values(typeSpecificProps ?? {});
  return label === text || values.some((value) => value != null && String(value).toLocaleLowerCase() === wanted);
}

interface Paste {
  e: ClipboardEvent;
  /** The chosen entities. */
  value: SearchEntity[];
  setValue: (entities: SearchEntity[]) => void;
  /** The entities on offer. */
  options: readonly SearchEntity[];
  setError: (error: ShownError | null) => void;
  onStateChange: (entities: SearchEntity[]) => void;
}

/** Turns a pasted list into chosen entities. Nothing of it enters the input. */
export function handleOnAutoCompletePaste({ e, value, setValue, options, setError, onStateChange }: Paste): void {
  e.preventDefault();
  e.stopPropagation();
  const { entries, error } = addPasted({
    text: e.clipboardData.getData("text/plain"),
    chosen: value,
    offered: options,
    isNamed: isOptionDefined,
    makeUnknown: generateUnknownOption,
    idOf: ({ id }) => id,
    limit: MAX_PASTE_ITEMS_ALLOWED,
  });
  setError(error);
  setValue(entries);
  onStateChange(entries);
}
