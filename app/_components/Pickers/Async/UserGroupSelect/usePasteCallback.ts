import { ErrorType, type ShownError } from "app/types";
import { type RefObject, useEffect, useEffectEvent } from "react";
import { addPasted } from "../../shared/addPasted";
import { type UnknownEntry, type UserGroupEntry, useUserGroupContextState } from "../context/UserGroupContext";

const MAX_PASTE_ITEMS_ALLOWED = 100;

export const generateUnknownEntry = (name: string): UnknownEntry => ({ _id: name, name, type: "unknown" });

/** Invited addresses have no id of their own. */
export const idOf = (entry: UserGroupEntry): string =>
  entry.type === "unknown" ? (entry._id ?? entry.name) : entry._id;

const naming = ["display_user_name", "alias", "email", "name", "_id"];

/** Whether a pasted text names an entry: exactly, letter case included. */
export const searchOption = (entry: UserGroupEntry, text: string): boolean =>
  naming.some((field) => (entry as unknown as Record<string, unknown>)[field] === text);

const notFound = (entries: UnknownEntry[]): ShownError => ({
  type: ErrorType.warning,
  message: `Not found: ${entries.map(({ name }) => name).join(", ")}`,
});

interface Props {
  ref: RefObject<HTMLElement | null>;
  /** Names that are not in the list are reported, and not chosen. */
  onlyKnown: boolean;
  onChange: (entries: UserGroupEntry[]) => void;
}

/** Turns a list that is pasted into the field into chosen entries. */
export function usePasteCallback({ ref, onlyKnown, onChange }: Props): void {
  const { options, selectedValue, setSelectedValue, setError } = useUserGroupContextState();
  const paste = useEffectEvent((event: ClipboardEvent) => {
    // A field for a single entry takes the pasted text as typed text.
    if (!Array.isArray(selectedValue)) return;
    const { entries, error } = addPasted<UserGroupEntry>({
      text: event.clipboardData?.getData("text/plain") ?? "",
      chosen: selectedValue,
      offered: options,
      isNamed: searchOption,
      makeUnknown: generateUnknownEntry,
      idOf,
      limit: MAX_PASTE_ITEMS_ALLOWED,
    });
    const unknown = onlyKnown ? entries.filter((entry) => entry.type === "unknown") : [];
    const chosen = entries.filter((entry) => !unknown.some((each) => each === entry));
    // The service may still find a name that is not in the list, so this is taken as typed text, too.
    if (onlyKnown && chosen.length === selectedValue.length) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    setError(unknown.length > 0 ? notFound(unknown) : error);
    setSelectedValue(chosen);
    onChange(chosen);
  });
  useEffect(() => {
    const field = ref.current;
    // The paste is heard on its way down, before the input and all other listeners.
    const listen = (event: ClipboardEvent) => paste(event);
    field?.addEventListener("paste", listen, true);
    return () => field?.removeEventListener("paste", listen, true);
  }, [ref]);
}
