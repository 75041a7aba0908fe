/*
 * Draws a text field of several lines by handing a styled textarea and the caller's props to
 * `Field`.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import Field, { type FieldProps } from "./Field";
import { fieldLook } from "./looks";

/**
 * Later styles win: 200 replaces the one-line height from `fieldLook`, and the caller's `styles`
 * come last.
 */
const TextAreaTag = styled.textarea<{ styles?: CSSObject }>(
  fieldLook,
  { height: 200, padding: "var(--space-2)", resize: "vertical" },
  ({ styles }) => styles,
);

export default function TextArea(props: FieldProps<HTMLTextAreaElement>) {
  return <Field tag={TextAreaTag} {...props} />;
}
