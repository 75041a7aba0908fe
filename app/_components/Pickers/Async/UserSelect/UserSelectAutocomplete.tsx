/*
 * Draws the member search field over the provider's shared state: typing sets the text to look up,
 * and the hits return as `options`, already without the suppressed members. A choice is reported
 * to the owner and also stored, since the field shows the stored one. The selection may be a bare
 * name instead of a record; it is then shown as it stands and matched by `display_user_name`,
 * while records are matched by `_id`.
 */
import type { MemberHit } from "app/types/lookup";
import type { CSSProperties } from "react";
import PickerField from "../../shared/PickerField";
import { StyleableContainer } from "../../shared/StyledComponents";
import { type ChosenMembers, useUserContextState } from "../context/UserContext";
import { getMemberItem, getMemberName, Loader } from "../shared/StyledComponents";
import { useTypedText } from "../shared/useTypedText";

/** What a picker tells its owner after each change: the chosen members, or the one, or null. */
export type UserChange =
  | { multiple: true; onChange: (members: MemberHit[]) => void }
  | { multiple?: false; onChange: (member: MemberHit | null) => void };

export type UserSelectAutocompleteProps = UserChange & { style?: CSSProperties };

export default function UserSelectAutocomplete({ onChange, multiple, style }: UserSelectAutocompleteProps) {
  // `loading` stays true after a failed look-up until a later one succeeds, because this provider
  // asks for `waitsAfterFailure`.
  const { loading, options, foundFor, selectedValue, setInputValue, setSelectedValue } = useUserContextState();
  const handleTyping = useTypedText((_, text) => setInputValue(text));
  return (
    <StyleableContainer style={style}>
      <PickerField<MemberHit>
        placeholder="search for user"
        multiple={multiple}
        value={selectedValue || null}
        onChange={(_, chosen) => {
          onChange(chosen as never);
          // The owner's `value` is read only at the start, so without this call the field would go
          // on showing the old choice.
          setSelectedValue(chosen as ChosenMembers);
        }}
        onInputChange={handleTyping}
        options={options}
        foundFor={foundFor}
        getOptionKey={(member) => (member as MemberHit)._id}
        getOptionLabel={(member) => (typeof member === "string" ? member : getMemberName(member))}
        isOptionEqualToValue={(member, chosen: MemberHit | string) =>
          typeof chosen === "string" ? member.display_user_name === chosen : member._id === chosen._id
        }
        loading={loading}
        loadingText={Loader}
        drawEntry={getMemberItem}
      />
    </StyleableContainer>
  );
}
