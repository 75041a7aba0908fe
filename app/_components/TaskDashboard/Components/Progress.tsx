import ProgressBar from "app/_components/FormElements/ProgressBar";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { OwnLine } from "../Shared/StyledComponents";
import Cell from "./Cell";

const Figures = styled.div({
  display: "flex",
  flexWrap: "wrap",
  justifyContent: "center",
  gap: "0 7px",
  marginTop: 5,
  color: "var(--text-soft)",
  fontSize: 12,
  lineHeight: "15px",
});

interface Props {
  completed: number;
  assigned: number;
  /** The things that are counted. */
  unit: "Members" | "Tasks";
  hasOwnLine?: OwnLine;
}

/** The progress of a group task, or of a member with their tasks. */
export default function Progress({ completed, assigned, unit, hasOwnLine = true }: Props) {
  const caption = t("task_header_status");
  const percent = assigned ? (completed / assigned) * 100 : 0;
  return (
    <Cell caption={caption} hasOwnLine={hasOwnLine}>
      <ProgressBar percent={percent} label={caption} />
      <Figures>
        <span>{percent ? percent.toFixed(2) : 0}%</span>
        <span>
          {completed}/{assigned} {unit}
        </span>
      </Figures>
    </Cell>
  );
}
