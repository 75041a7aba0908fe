/*
 * Shows text with its line breaks kept and copies it at the press of a button. The children are
 * first joined into one string, which is both drawn and copied, so the two cannot differ.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import { CopiedLabel, InnerButton, useCopying } from "./copying";

const Wrapper = styled.div({ position: "relative" });

/**
 * The 72px on the right keep the text clear of the copy button. Long words break anywhere, so they
 * do not widen the block.
 */
const Tag = styled.pre<{ styles?: CSSObject }>(
  {
    margin: "0 0 10px",
    padding: "var(--space-3) 72px var(--space-3) var(--space-3)",
    borderRadius: "var(--radius)",
    background: "#f3f3f3",
    fontSize: 13,
    whiteSpace: "pre-wrap",
    overflowWrap: "anywhere",
  },
  ({ styles }) => styles,
);

const Copy = styled(InnerButton)<{ styles?: CSSObject }>(
  { top: 6, right: 6, height: "calc(var(--control-height) - 4px)", background: "var(--paper)" },
  ({ styles }) => styles,
);

interface Props {
  children?: string | string[];
  preCSS?: CSSObject;
  buttonCSS?: CSSObject;
}

/** Preformatted text, with a button that copies it. */
export default function Pre({ children = "", preCSS, buttonCSS }: Props) {
  const [copied, copy] = useCopying();
  // Takes one string or several: "a" stays "a", and ["a", "b"] becomes "ab" with nothing between.
  // Without children the text is empty.
  const text = [children].flat().join("");
  return (
    <Wrapper>
      <Tag styles={preCSS}>{text}</Tag>
      <CopiedLabel copied={copied} />
      <Copy type="button" styles={buttonCSS} onClick={() => copy(text)}>
        Copy
      </Copy>
    </Wrapper>
  );
}
