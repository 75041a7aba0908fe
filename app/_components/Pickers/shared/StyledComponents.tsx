import Autocomplete from "@mui/material/Autocomplete";
import styled from "app/theme/styled";

export const StyleableContainer = styled.div({ display: "flex", flexDirection: "column", width: "auto" });

/** The control kit's auto-complete in the look of our fields. */
export const StyledAutocomplete = styled(Autocomplete)({
  width: "100%",
  "label + &": { marginTop: "var(--space-5)" },
  "& .MuiOutlinedInput-root": { paddingBlock: 1, borderRadius: 4, background: "var(--paper)", fontSize: 16 },
  "& .MuiOutlinedInput-root:not(.Mui-focused) .MuiOutlinedInput-notchedOutline": { border: "var(--field-border)" },
}) as typeof Autocomplete;

/** A picker's message; amber with the class "warning". */
export const StyledError = styled.div({
  color: "var(--danger)",
  "&.warning": { color: "#856404" },
});
