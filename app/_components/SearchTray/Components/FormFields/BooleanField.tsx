/*
 * Draws a field as a single tick box: "" and "0" are unticked, any other text is ticked, and a
 * change is reported as 1 or 0.
 */
import styled from "app/theme/styled";
import { labelCSS } from "../looks";
import { Tick } from "./TickGroup";
import type { FilterProps } from "./types";

const Title = styled.span(labelCSS, { marginBottom: 0 });

export default function BooleanField({ field, title, value, fieldValueHandler }: FilterProps) {
  return (
    <Tick
      name={field.name}
      isTicked={value !== "" && value !== "0"}
      onTick={(isTicked) => fieldValueHandler({ [field.name]: isTicked ? 1 : 0 })}
    >
      <Title>{title}</Title>
    </Tick>
  );
}
