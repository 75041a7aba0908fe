import { type CSSProperties, useRef, useState } from "react";
import PickerField from "../../shared/PickerField";
import { StyleableContainer, StyledError } from "../../shared/StyledComponents";
import { type UnknownEntry, type UserGroupEntry, useUserGroupContextState } from "../context/UserGroupContext";
import { getMemberName, Loader } from "../shared/StyledComponents";
import { useTypedText } from "../shared/useTypedText";
import { generateUnknownEntry, idOf, usePasteCallback } from "./usePasteCallback";

/** What a picker tells its owner after each change: the chosen entries, or the one, or null. */
export type UserGroupChange =
  | { multiple: true; onChange: (entries: UserGroupEntry[]) => void }
  | { multiple?: false; onChange: (entry: UserGroupEntry | null) => void };

export type UserGroupSelectAutocompleteProps = UserGroupChange & {
  /** Nobody from outside can be chosen. */
  onlyKnown?: boolean;
  style?: CSSProperties;
};

const nameOf = (entry: UserGroupEntry) => (entry.type === "users" ? getMemberName(entry) : entry.name);

const toEntry = (chosen: UserGroupEntry | string) =>
  typeof chosen === "string" ? generateUnknownEntry(chosen) : chosen;

/** The offer to invite somebody by an address that the service does not know. */
const offerOf = (name: string): UnknownEntry => ({ name, label: `Add "${name}"`, type: "unknown" });

/** An offer has no id: it can be chosen again. */
function isChosenAs(option: UserGroupEntry | string, chosen: UserGroupEntry | string): boolean {
  const { _id } = toEntry(option);
  return _id !== undefined && _id === toEntry(chosen)._id;
}

/** Chosen members are not offered again, so their own addresses would be taken for people from outside. */
function withoutRepeated(chosen: UserGroupEntry[]): UserGroupEntry[] {
  const addresses = chosen.flatMap((entry) => (entry.type === "users" ? [entry.email_text] : []));
  return chosen.filter((entry) => entry.type !== "unknown" || !addresses.includes(entry.name));
}

export default function UserGroupSelectAutocomplete(props: UserGroupSelectAutocompleteProps) {
  const { multiple, onlyKnown = false, style } = props;
  const picking = useUserGroupContextState();
  const { error, setError, options, foundFor, selectedValue, setSelectedValue } = picking;
  const field = useRef<HTMLDivElement>(null);
  const [isAddress, setAddress] = useState(false);
  const onChange = props.onChange as (chosen: UserGroupEntry[] | UserGroupEntry | null) => void;
  usePasteCallback({ ref: field, onlyKnown, onChange });
  const handleTyping = useTypedText((_, text) => picking.setInputValue(text));
  return (
    <StyleableContainer style={style}>
      {error?.message && (
        <StyledError role="alert" className={error.type}>
          {error.message}
        </StyledError>
      )}
      <PickerField<UserGroupEntry>
        fieldRef={field}
        placeholder="search for user or group"
        freeSolo={!onlyKnown}
        multiple={multiple}
        value={selectedValue || null}
        onChange={(_, change) => {
          const chosen = Array.isArray(change)
            ? withoutRepeated(change.map(toEntry))
            : change === null
              ? null
              : toEntry(change);
          onChange(chosen);
          setSelectedValue(chosen);
          setError(null);
        }}
        onInputChange={(event, text, reason) => {
          if (reason === "input") setError(null);
          setAddress(text.includes("@"));
          handleTyping(event, text, reason);
        }}
        // An address that was typed and not confirmed would stay visible, and count for nothing.
        autoSelect={isAddress && !onlyKnown}
        options={options}
        foundFor={foundFor}
        filterSelectedOptions
        filterOptions={(found, { inputValue }) => {
          const isUnknown = inputValue === foundFor && found.length === 0 && inputValue.includes("@");
          return isUnknown && !onlyKnown ? [offerOf(inputValue)] : found;
        }}
        getOptionLabel={(entry) => nameOf(toEntry(entry))}
        getOptionKey={(entry) => idOf(toEntry(entry))}
        isOptionEqualToValue={isChosenAs}
        loading={picking.loading}
        loadingText={Loader}
      />
    </StyleableContainer>
  );
}
