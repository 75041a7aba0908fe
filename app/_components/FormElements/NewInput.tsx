/*
 * Restyles the control kit's text field so that its border and text colour can be set by two extra
 * properties.
 */
import TextField, { type TextFieldProps } from "@mui/material/TextField";
import styled from "app/theme/styled";

type Props = TextFieldProps & { border?: string; textColor?: string };

/**
 * Held back from `TextField`, which would hand unknown properties on to its root element.
 */
const own = ["border", "textColor"];

/**
 * The kit draws its outline with a `fieldset`; that is hidden so that only this border shows.
 */
const StyledTextField = styled(TextField, { shouldForwardProp: (name) => !own.includes(name) })<Props>(
  ({ border = "3px solid #f3f3f3", textColor = "black" }) => ({
    border,
    borderRadius: "var(--radius)",
    ":focus-within": { borderColor: "var(--theme-ink-a)" },
    fieldset: { display: "none" },
    "& input": { padding: "var(--space-2)", color: textColor, fontSize: "var(--field-text)" },
  }),
);

/** The control kit's text field with the client's own border. Everything else is the kit's. */
export default function NewInput(props: Props) {
  // The properties come last, so a caller's `className` replaces "input-root".
  return <StyledTextField variant="outlined" size="small" className="input-root" {...props} />;
}
