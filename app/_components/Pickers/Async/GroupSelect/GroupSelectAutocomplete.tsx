/*
 * Draws the group search field on top of the state that the surrounding provider holds. Typed text
 * goes into that state and starts a look-up, whose results come back as `options` together with
 * the text they belong to. A choice goes two ways: to the owner through `onChange`, and into the
 * shared state that the field displays.
 */
import type { GroupHit } from "app/types/lookup";
import type { CSSProperties } from "react";
import PickerField from "../../shared/PickerField";
import { StyleableContainer } from "../../shared/StyledComponents";
import { type ChosenGroups, useGroupContextState } from "../context/GroupContext";
import { Loader } from "../shared/StyledComponents";
import { useTypedText } from "../shared/useTypedText";

/** What a picker tells its owner after each change: the chosen groups, or the one, or null. */
export type GroupChange =
  | { multiple: true; onChange: (groups: GroupHit[]) => void }
  | { multiple?: false; onChange: (group: GroupHit | null) => void };

export type GroupSelectAutocompleteProps = GroupChange & { style?: CSSProperties };

export default function GroupSelectAutocomplete({ onChange, multiple, style }: GroupSelectAutocompleteProps) {
  // Throws outside a `GroupContextStateProvider`. An empty text as `selectedValue` is passed to
  // the field as null, meaning no choice.
  const { loading, options, foundFor, selectedValue, setInputValue, setSelectedValue } = useGroupContextState();
  const handleTyping = useTypedText((_, text) => setInputValue(text));
  return (
    <StyleableContainer style={style}>
      <PickerField<GroupHit>
        placeholder="search for group"
        multiple={multiple}
        value={selectedValue || null}
        onChange={(_, chosen) => {
          // Once destructured, `multiple` no longer tells TypeScript which `onChange` it has,
          // hence the cast.
          onChange(chosen as never);
          setSelectedValue(chosen as ChosenGroups);
        }}
        onInputChange={handleTyping}
        options={options}
        foundFor={foundFor}
        getOptionKey={(group) => (group as GroupHit)._id}
        getOptionLabel={(group) => (group as GroupHit).name}
        isOptionEqualToValue={(group, chosen) => group._id === (chosen as GroupHit)._id}
        loading={loading}
        loadingText={Loader}
      />
    </StyleableContainer>
  );
}
