import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { KeyboardEventHandler } from "react";
import Field, { type FieldProps } from "./Field";
import { fieldLook } from "./looks";

const InputTag = styled.input<{ styles?: CSSObject }>(fieldLook, ({ styles }) => styles);

interface Props extends FieldProps<HTMLInputElement> {
  type?: string;
  /** Shows a red mark after the title. The caller checks the value. */
  required?: boolean;
  hideLabel?: boolean;
  /** Kinds of files to choose from. */
  accept?: string;
  onKeyPress?: KeyboardEventHandler<HTMLInputElement>;
  autoComplete?: string;
  /** The field is filled by other means than typing, such as a calendar. */
  readOnly?: boolean;
}

export default function Input({ type, accept, onKeyPress, autoComplete, readOnly, ...field }: Props) {
  return <Field tag={InputTag} attributes={{ type, accept, onKeyPress, autoComplete, readOnly }} {...field} />;
}
