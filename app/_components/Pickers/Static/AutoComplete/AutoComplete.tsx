import type { AutocompleteProps } from "@mui/material/Autocomplete";
import TextField from "@mui/material/TextField";
import Label from "app/_components/FormElements/Label";
import { t } from "app/_helpers/translator";
import { type CSSProperties, useId } from "react";
import { StyleableContainer, StyledAutocomplete } from "../../shared/StyledComponents";

export interface StaticOption {
  label: string;
  key?: string | number;
  value?: unknown;
}

type KitProps = AutocompleteProps<StaticOption, false, boolean, false>;

interface Props extends Omit<KitProps, "value" | "onChange" | "renderInput" | "placeholder" | "style"> {
  options: StaticOption[];
  /** The choice that shows. It changes when the caller passes another one back, and only then. */
  value?: StaticOption;
  /** Gets null when the choice was cleared. */
  onChange?: (chosen: StaticOption | null) => void;
  label?: string;
  /** Floats above the choice once there is one. */
  placeholder?: string;
  readOnly?: boolean;
  style?: CSSProperties;
}

/** Chooses one entry of a short list. Entries are told apart by their labels. */
export default function StaticAutoComplete(props: Props) {
  const { value, onChange, label, placeholder = "", readOnly = false, style, ...kit } = props;
  const id = useId();
  return (
    <StyleableContainer style={style}>
      {label && <Label htmlFor={id}>{label}</Label>}
      <StyledAutocomplete<StaticOption, false, boolean, false>
        id={id}
        size="small"
        value={value?.label ? value : null}
        onChange={(_, chosen) => onChange?.(chosen)}
        disabled={readOnly}
        getOptionKey={({ key, label: text }) => key ?? text}
        isOptionEqualToValue={(option, chosen) => option.label === chosen.label}
        noOptionsText={t("no_results")}
        renderInput={(params) => <TextField {...params} label={placeholder} />}
        {...kit}
      />
    </StyleableContainer>
  );
}
