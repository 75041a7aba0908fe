/*
 * Shows a value that cannot be edited, with a button to copy it and, for passwords, one to reveal
 * it. The value stays the caller's and is drawn anew with each change; only the first type and
 * whether the password shows are kept here. Copying takes the value itself, so it also works while
 * the password is hidden.
 */
import type { CSSObject } from "@emotion/react";
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { useId, useState } from "react";
import { CopiedLabel, InnerButton, useCopying } from "./copying";
import Label from "./Label";
import { fieldLook } from "./looks";

const Wrapper = styled.div<{ styles?: CSSObject }>({ width: "100%", marginBottom: 10 }, ({ styles }) => styles);
/**
 * The buttons are placed against this box and not the wrapper, so that their full height is the
 * field's and leaves out the label.
 */
const InputContainer = styled.div({ position: "relative", width: "100%" });
const InputTag = styled.input(fieldLook, { textOverflow: "ellipsis" });
const Copy = styled(InnerButton)<{ styles?: CSSObject }>(
  { height: "100%", background: "#F3F3F3" },
  ({ styles }) => styles,
);
/**
 * Ends 56px from the right, beside the copy button. With its width of 36 it reaches to 92px, which
 * the field's padding of 96 for passwords leaves free.
 */
const Peep = styled(InnerButton)({ right: 56, width: 36, height: "100%", background: "none", fontSize: 14 });

interface Props {
  title?: string;
  /** Also the field's id. */
  name?: string;
  value?: string | number;
  /** "password" hides the value until the member asks to see it. */
  type?: string;
  labelCSS?: CSSObject;
  wrapperCSS?: CSSObject;
  buttonCSS?: CSSObject;
}

/** A value, with a button that copies it. */
export default function ReadOnlyInput({ title, name, value = "", type, labelCSS, wrapperCSS, buttonCSS }: Props) {
  // Stands in where there is no name, so that the label still finds its field. Two fields with the
  // same name on a page would share an id.
  const ownId = useId();
  const id = name ?? ownId;
  const [copied, copy] = useCopying();
  // The type is fixed at the first drawing: a later change of the property neither uncovers a
  // password nor adds the reveal button.
  const [firstType] = useState(type);
  const [passwordVisible, setPasswordVisible] = useState(false);
  // Asks the first type, not the one drawn now. That one is "text" while the password shows, and
  // the button to hide it again would vanish.
  const isPassword = firstType === "password";
  // Names what the next press will do, not the present state.
  const peepTitle = passwordVisible ? "hide password" : "show password";
  return (
    <Wrapper styles={wrapperCSS}>
      <Label htmlFor={id} styles={labelCSS}>
        {title}
      </Label>
      <InputContainer>
        <InputTag
          readOnly
          id={id}
          name={name}
          value={value}
          type={passwordVisible ? "text" : firstType}
          autoComplete="off"
          style={{ paddingRight: isPassword ? 96 : 64 }}
        />
        {isPassword && (
          <Peep
            type="button"
            title={peepTitle}
            aria-label={peepTitle}
            onClick={() => setPasswordVisible(!passwordVisible)}
          >
            <Icon name={passwordVisible ? "eye-slash" : "eye"} />
          </Peep>
        )}
        <CopiedLabel copied={copied} />
        <Copy
          type="button"
          aria-label={title && `Copy ${title}`}
          styles={buttonCSS}
          onClick={() => copy(String(value))}
        >
          Copy
        </Copy>
      </InputContainer>
    </Wrapper>
  );
}
