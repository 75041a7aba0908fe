/*
 * Shows the due date of a task in a field with a date picker, which is disabled without isAdmin.
 * The date is held in seconds since 1970 and turned into text and back with dayjs; an empty text
 * is reported as null.
 */
import DateInput from "app/_components/FormElements/DateInput";
import { useToday } from "app/_helpers/hooks/useToday";
import { t } from "app/_helpers/translator";
import dayjs from "dayjs";
import { type DashboardTask, getDueDateColor } from "../Utils/tasks";
import Cell from "./Cell";

/**
 * Has no time of day, so a text in this format is parsed as midnight in local time.
 */
const format = "MMM D, YYYY";

interface Props {
  task: DashboardTask;
  onChange: (dueDate: number | null) => void;
}

/** The due date of a task. If the same day is picked again, nothing is sent, so that the stored time stays. */
export default function DueDate({ task, onChange }: Props) {
  useToday();
  const { dueDate, isAdmin, unsaved } = task;
  const { color, background } = getDueDateColor(task) ?? {};
  const caption = t("task_due_date");
  // Stays empty when the task has no colour, and is repeated under `:disabled` so that the colour
  // also shows where editing is off.
  const colours = { ...(background && { color, background, borderColor: background }) };
  return (
    <Cell caption={caption}>
      <DateInput
        hideLabel
        readOnly
        title={caption}
        picker={{ format, months: 2, hasYears: false, edge: "right" }}
        value={dueDate ? dayjs.unix(dueDate).format(format) : ""}
        disabled={!isAdmin}
        wrapperCSS={{ marginBottom: 0 }}
        inputCSS={{
          textAlign: "center",
          cursor: "pointer",
          ...colours,
          ":disabled": { ...colours, pointerEvents: "none" },
          ...(unsaved?.dueDate && { borderColor: "var(--danger)" }),
        }}
        onChange={(text) => onChange(text ? dayjs(text).unix() : null)}
      />
    </Cell>
  );
}
