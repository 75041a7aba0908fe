import { t } from "app/_helpers/translator";
import { memo } from "react";
import { useTaskDashboardContext } from "../Context";
import { ListItemContainer } from "../Shared/StyledComponents";
import type { TaskActions } from "../State/useTaskList";
import type { DashboardTask } from "../Utils/tasks";
import AssignedTo from "./AssignedTo";
import ChoiceSelect from "./ChoiceSelect";
import DueDate from "./DueDate";
import NameAndPath from "./NameAndPath";
import Progress from "./Progress";

interface Props {
  task: DashboardTask;
  /** Whose list the task is in: the member's own, that of a team, or that of one of the team's members. */
  listOf: "self" | "team" | "member";
  actions: TaskActions;
}

/** A task that is changed in its row. When another page arrives, the rows before it are not drawn anew. */
export default memo(function Task({ task, listOf, actions }: Props) {
  const { isNarrow, listItemOptions } = useTaskDashboardContext();
  const { formId, isGroupTask, status, memberStatus, unsaved = {}, canEdit, isAdmin } = task;
  const statusOptions = listItemOptions.statusOptions[formId];
  // Nobody can answer for somebody else.
  const isOthersAnswer = isGroupTask && listOf === "member";
  const caption = t("task_header_status");
  return (
    <li>
      <ListItemContainer $isNarrow={isNarrow} $kind={listOf === "self" ? "own" : "team"}>
        <NameAndPath task={task} />
        {listOf !== "self" && <AssignedTo task={task} onConfirm={actions.handleConfirmAssignedTo} />}
        {isGroupTask && listOf === "team" ? (
          <Progress
            completed={task.totalCompleted}
            assigned={task.assignedLength}
            unit="Members"
            hasOwnLine="onPhones"
          />
        ) : (
          <ChoiceSelect
            hasOwnLine="onPhones"
            caption={isOthersAnswer ? `User's ${caption}` : caption}
            value={isOthersAnswer ? (memberStatus ?? "") : status}
            options={statusOptions}
            isEditable={canEdit && !isOthersAnswer}
            isUnsaved={unsaved.status}
            onChange={(choice) => actions.setListItemOption(task, { status: choice })}
          />
        )}
        <DueDate task={task} onChange={(dueDate) => actions.setListItemOption(task, { dueDate })} />
        <ChoiceSelect
          caption={t("priority")}
          value={task.priority}
          options={listItemOptions.priorityOptions[formId]}
          isEditable={isAdmin}
          isUnsaved={unsaved.priority}
          onChange={(choice) => actions.setListItemOption(task, { priority: choice })}
        />
      </ListItemContainer>
    </li>
  );
});
