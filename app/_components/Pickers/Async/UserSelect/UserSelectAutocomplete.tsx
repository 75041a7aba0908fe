import TextField from "@mui/material/TextField";
import type { MemberHit } from "app/types/lookup";
import type { CSSProperties } from "react";
import { StyleableContainer, StyledAutocomplete } from "../../shared/StyledComponents";
import { useUserContextState } from "../context/UserContext";
import { getMemberItem, getMemberName, getTagItems, Loader } from "../shared/StyledComponents";
import { useTypedText } from "../shared/useTypedText";

/** What a picker tells its owner after each change: the chosen members, or the one, or null. */
export type UserChange =
  | { multiple: true; onChange: (members: MemberHit[]) => void }
  | { multiple?: false; onChange: (member: MemberHit | null) => void };

export type UserSelectAutocompleteProps = UserChange & { style?: CSSProperties };

const placeholder = "search for user";

export default function UserSelectAutocomplete({ onChange, multiple, style }: UserSelectAutocompleteProps) {
  const { loading, options, selectedValue, setInputValue, setSelectedValue } = useUserContextState();
  const handleTyping = useTypedText(setInputValue);
  return (
    <StyleableContainer style={style}>
      <StyledAutocomplete<MemberHit, boolean, false, false>
        multiple={multiple}
        value={(selectedValue || null) as MemberHit[] | MemberHit | null}
        onChange={(_, chosen) => {
          onChange(chosen as never);
          setSelectedValue(chosen);
        }}
        onInputChange={handleTyping}
        options={options}
        // What was found is shown as it is: the service has compared it with the text.
        filterOptions={(found) => found}
        getOptionKey={(member) => member._id}
        getOptionLabel={(member: MemberHit | string) => (typeof member === "string" ? member : getMemberName(member))}
        isOptionEqualToValue={(member, chosen: MemberHit | string) =>
          typeof chosen === "string" ? member.display_user_name === chosen : member._id === chosen._id
        }
        loading={loading}
        loadingText={Loader}
        noOptionsText={ZELTO.___.t("no_results")}
        renderInput={({ slotProps, ...params }) => (
          <TextField
            {...params}
            placeholder={placeholder}
            slotProps={{ ...slotProps, htmlInput: { ...slotProps.htmlInput, "aria-label": placeholder } }}
          />
        )}
        renderOption={({ key, ...item }, member) => (
          <li key={key} {...item}>
            {getMemberItem(member)}
          </li>
        )}
        renderValue={
          multiple ? (members, getTagProps) => getTagItems(members as MemberHit[], getTagProps as never) : undefined
        }
      />
    </StyleableContainer>
  );
}
