import type { AutocompleteProps } from "@mui/material/Autocomplete";
import type { ShownError } from "app/types";
import type { SearchEntity } from "app/types/lookup";
import { type CSSProperties, useId } from "react";
import ErrorBanner from "../elements/Error";
import Label from "../FormElements/Label";
import type { InputChange } from "../Pickers/Async/shared/useTypedText";
import PickerField from "../Pickers/shared/PickerField";
import { StyleableContainer } from "../Pickers/shared/StyledComponents";
import AutoCompleteLoader from "./AutoCompleteLoader";
import AutoCompleteOption from "./AutoCompleteOption";
import { generateUnknownOption } from "./autoCompleteCallbacks";

type KitProps = AutocompleteProps<SearchEntity, boolean, false, boolean>;

interface EntityFieldProps extends Omit<KitProps, "renderInput" | "renderOption" | "renderValue"> {
  label?: string;
  placeholder?: string;
  width?: CSSProperties["width"];
  error?: ShownError | null;
  foundFor?: string | null;
}

type FieldProps = Omit<EntityFieldProps, "error" | "multiple" | "value" | "onChange" | "onInputChange">;

export interface VariantProps extends FieldProps {
  /** With `multiple`: the chosen entities, at first and whenever another list is given. */
  state?: SearchEntity[];
  /** Gets the chosen entities after every change. */
  onStateChange?: (entities: SearchEntity[]) => void;
  /** With `multiple`: a pasted list becomes entities. Otherwise nothing can be pasted. */
  allowPaste?: boolean;
  /** With `multiple`: a text that is confirmed with Enter becomes an entity. */
  allowCreateOption?: boolean;
  onInputChange: InputChange;
}

/** The kit gives a text that was typed and confirmed as it is, not as an entity. */
export const toEntity = (chosen: SearchEntity | string): SearchEntity =>
  typeof chosen === "string" ? generateUnknownOption(chosen) : chosen;

const hint = "type to search...";

/** The field that both variants draw. */
export default function EntityField(props: EntityFieldProps) {
  const { label, placeholder = hint, width = "auto", error, loading = false, ...kit } = props;
  const id = useId();
  return (
    <StyleableContainer style={{ width }}>
      {label && <Label htmlFor={id}>{label}</Label>}
      {error && <ErrorBanner error={error} style={{ marginBottom: 4 }} />}
      <PickerField<SearchEntity>
        id={id}
        size="small"
        style={{ marginTop: 0 }}
        // The placeholder makes room for a chosen entity, the input's name does not.
        label={label ?? (placeholder || hint)}
        placeholder={placeholder}
        getOptionKey={(entity) => toEntity(entity).id}
        getOptionLabel={(entity) => toEntity(entity).label}
        isOptionEqualToValue={(entity, chosen) => toEntity(entity).id === toEntity(chosen).id}
        // The loader is in the input: an empty list has nothing to say yet.
        slotProps={{ paper: { hidden: loading && kit.options.length === 0 } }}
        drawEntry={AutoCompleteOption}
        drawChosen={AutoCompleteOption}
        drawEnd={(input) => <AutoCompleteLoader loading={loading} InputProps={input} />}
        {...kit}
      />
    </StyleableContainer>
  );
}
