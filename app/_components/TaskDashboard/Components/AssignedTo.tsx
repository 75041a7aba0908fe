/*
 * Shows who a task is assigned to as a button that opens a dialog with the assignees. The label is
 * worked out from the task alone, while the dialog's code is loaded separately. A confirmed change
 * comes back from the dialog, is joined with its task and goes on to the action given by the
 * parent. In a narrow dashboard the caption stands inside the line; otherwise Cell draws it.
 */
import { openGenericModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import { lazyScreen } from "app/_components/lazyScreen";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useTaskDashboardContext } from "../Context";
import { Cut, IconLabelContainer, ListItemLabel } from "../Shared/StyledComponents";
import type { TaskActions } from "../State/useTaskList";
import type { DashboardTask } from "../Utils/tasks";
import Cell from "./Cell";

/** The dialog is fetched when it is needed: its pickers weigh more than all the rest of the dashboard. */
const AssignedToModalBody = lazyScreen(() => import("./AssignedToModalBody"));

const Value = styled.button(pressLook, {
  maxWidth: "100%",
  minHeight: 35,
  padding: 0,
  border: 0,
  background: "none",
  color: "var(--text)",
  fontSize: 14,
});

const Line = styled.div<{ $isNarrow: boolean }>(
  ({ $isNarrow }) =>
    $isNarrow && {
      display: "flex",
      alignItems: "center",
      gap: 9,
      marginLeft: 23,
      "> span": { flex: "none", margin: 0 },
    },
);

/** One assignee by name, several by their number. */
function peopleOf({ assignedTo, assignedLength, isGroupTask }: DashboardTask): { icon: string; label: string } {
  // With an empty list `only` is undefined, which leads to the count below instead of a name.
  const [only, ...others] = assignedTo;
  // The number comes from assignedLength, not from the entries at hand. A group task takes this
  // way even with a single entry.
  if (isGroupTask || !only || others.length > 0) {
    return { icon: "user-group", label: t("smart_count_people", { smart_count: assignedLength }) };
  }
  // Exactly one assignee is left here, and the presence of group_id tells a group from a person.
  return "group_id" in only ? { icon: "user-group", label: only.group_name } : { icon: "user", label: only.alias };
}

interface Props {
  task: DashboardTask;
  onConfirm: TaskActions["handleConfirmAssignedTo"];
}

export default function AssignedTo({ task, onConfirm }: Props) {
  const dispatch = useAppDispatch();
  const { isNarrow } = useTaskDashboardContext();
  const { icon, label } = peopleOf(task);
  const caption = "Assigned To";
  // The dialog's body is created at the click and keeps the task as it was then.
  const open = () =>
    dispatch(
      openGenericModal({
        title: t("manage_assignees"),
        showButton: false,
        body: <AssignedToModalBody task={task} onConfirm={(change) => onConfirm(task, change)} />,
      }),
    );
  return (
    <Cell caption={caption} hasOwnLine>
      <Line $isNarrow={isNarrow}>
        {isNarrow && <ListItemLabel>{caption}</ListItemLabel>}
        <Value type="button" title={label} aria-label={`${caption}: ${label}`} onClick={open}>
          <IconLabelContainer>
            <Icon name={icon} />
            <Cut $width={150}>{label}</Cut>
          </IconLabelContainer>
        </Value>
      </Line>
    </Cell>
  );
}
