import DateInput from "app/_components/FormElements/DateInput";
import styled from "app/theme/styled";
import type { ComponentProps, ReactNode } from "react";

/** Two bounds with "to" between them. */
export const Bounds = styled.div({ display: "flex", gap: "var(--space-5)", alignItems: "center" });

interface Props {
  children: [min: ReactNode, max: ReactNode];
}

export const Range = ({ children: [min, max] }: Props) => (
  <Bounds>
    {min}
    <span>to</span>
    {max}
  </Bounds>
);

type DayProps = Pick<ComponentProps<typeof DateInput>, "id" | "name" | "title" | "value" | "placeholder" | "onChange">;

/** A day with the month first. Addresses may also have it with the year first. */
export const Day = (props: DayProps) => (
  <DateInput
    {...props}
    hideLabel
    wrapperCSS={{ flex: 1, minWidth: 0, marginBottom: 0 }}
    picker={{ format: "MM/DD/YYYY", alsoReads: ["YYYY-MM-DD"], isClearable: true }}
  />
);
