import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import { type ChangeEventHandler, type ElementType, type ReactNode, type Ref, useId, useState } from "react";
import Label from "./Label";

const Wrapper = styled.div<{ styles?: CSSObject }>({ width: "100%", marginBottom: 10 }, ({ styles }) => styles);
const Required = styled.span({ marginLeft: 2, color: "var(--danger)" });

export interface FieldProps<Tag extends HTMLElement> {
  title?: ReactNode;
  /** A hint or an error, between the label and the field. */
  msg?: ReactNode;
  /** Also the field's id, unless it has one of its own: several fields can share a name. */
  name?: string;
  id?: string;
  /** The text at the start. From then on it belongs to the member: to reset it, draw a new field in the same place. */
  value?: string | number;
  placeholder?: string;
  handleChange?: ChangeEventHandler<Tag>;
  disabled?: boolean;
  inputRef?: Ref<Tag>;
  inputClassName?: string;
  wrapperCSS?: CSSObject;
  labelCSS?: CSSObject;
  inputCSS?: CSSObject;
}

interface Props<Tag extends HTMLElement> extends FieldProps<Tag> {
  tag: ElementType;
  hideLabel?: boolean;
  required?: boolean;
  /** Attributes that only one kind of field has. */
  attributes?: object;
}

/** What one-line and longer text fields have in common. */
export default function Field<Tag extends HTMLElement>({
  tag: FieldTag,
  title,
  hideLabel,
  required,
  msg,
  name,
  id: givenId,
  value,
  placeholder,
  handleChange,
  disabled,
  inputRef,
  inputClassName,
  wrapperCSS,
  labelCSS,
  inputCSS,
  attributes,
}: Props<Tag>) {
  const ownId = useId();
  const id = givenId ?? name ?? ownId;
  const msgId = msg ? `${ownId}msg` : undefined;
  // A changed first value would still show in a field that nobody has typed in yet.
  const [firstValue] = useState(value);
  return (
    <Wrapper styles={wrapperCSS}>
      {!hideLabel && (
        <Label htmlFor={id} styles={labelCSS}>
          {title}
          {required && <Required aria-hidden>*</Required>}
        </Label>
      )}
      {msg && <div id={msgId}>{msg}</div>}
      <FieldTag
        id={id}
        name={name}
        className={inputClassName}
        defaultValue={firstValue}
        placeholder={placeholder}
        disabled={disabled}
        onChange={handleChange}
        ref={inputRef}
        styles={inputCSS}
        aria-label={hideLabel && typeof title === "string" ? title : undefined}
        aria-describedby={msgId}
        aria-required={required}
        {...attributes}
      />
    </Wrapper>
  );
}
