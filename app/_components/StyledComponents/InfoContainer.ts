import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";

/** Turns a `Container` into a box with a hint. */
export const InfoContainerStyle: CSSObject = {
  width: "100%",
  marginBottom: 10,
  padding: 8,
  borderRadius: 3,
  background: "#f3f3f3",
  boxShadow: "none",
};

/** The text of a box with a hint. */
export const InnerInfoContainer = styled.div({ marginBottom: 10 });
