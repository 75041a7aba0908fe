/*
 * Collects changes to the assignees of a task as two drafts, one of those to add and one of those
 * to remove, and hands both to onConfirm when the form is submitted. Until then nothing leaves the
 * dialog, so a mark can be taken back. Without isAdmin the list gets no toggle and the form is
 * left out, which makes it a plain view.
 */
import DialogForm from "app/_components/Modals/DialogForm";
import UserGroupSelect from "app/_components/Pickers/Async/UserGroupSelect";
import UserSelect from "app/_components/Pickers/Async/UserSelect";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { AssigneeRef } from "app/types/tasks";
import { useState } from "react";
import type { AssigneeChange } from "../State/useTaskList";
import type { DashboardTask } from "../Utils/tasks";
import type { Assignee } from "../Utils/updates";
import AssigneeList from "./AssigneeList";

const Body = styled.div({ width: 400, maxWidth: "100%" });

interface Props {
  task: DashboardTask;
  onConfirm: (change: AssigneeChange) => Promise<void>;
}

/** Lists the assignees of a task. Members in charge of the task can change them. */
export default function AssignedToModalBody({ task, onConfirm }: Props) {
  const { assignedTo, loopId, isGroupTask, isAdmin } = task;
  // The picker's report replaces the whole draft, so what it reported last is what gets submitted.
  const [newAssignedTo, addAssignedTo] = useState<Assignee[]>([]);
  const [markedForRemoval, setMarked] = useState<AssigneeRef[]>([]);
  // Works on the latest marks and builds a new array. Toggling a, b and then a again leaves just
  // b.
  const toggle = (reference: AssigneeRef) =>
    setMarked((marked) =>
      marked.includes(reference) ? marked.filter((each) => each !== reference) : [...marked, reference],
    );
  return (
    <Body>
      <AssigneeList {...{ assignedTo, markedForRemoval }} toggleMarkForRemoval={isAdmin ? toggle : undefined} />
      {isAdmin && (
        <DialogForm onSubmit={() => onConfirm({ newAssignedTo, markedForRemoval })} submitLabel={t("confirm")}>
          {isGroupTask ? (
            <UserGroupSelect
              multiple
              onlyKnown
              loopId={loopId}
              onChange={(chosen) => addAssignedTo(chosen as Assignee[])}
            />
          ) : (
            <UserSelect multiple loopId={loopId} onChange={addAssignedTo} />
          )}
        </DialogForm>
      )}
    </Body>
  );
}
