/*
 * Shows the tasks of one member below their row, with a list state of its own. useTaskList loads
 * them from the member's path and supplies the actions that each task gets. Placeholder, empty
 * line, failure and button depend on whether tasks are held, more are expected or a load failed.
 */
import Button from "app/_components/FormElements/Button";
import EmptyLine from "app/_components/Lists/EmptyLine";
import LoadFailed from "app/_components/Lists/LoadFailed";
import PlaceholderRows from "app/_components/Lists/PlaceholderRows";
import { failureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useTaskDashboardContext } from "../Context";
import { memberPath } from "../Requests/fetchTaskData";
import { Rows } from "../Shared/StyledComponents";
import { useTaskList } from "../State/useTaskList";
import Task from "./Task";

const Box = styled.div<{ $isNarrow: boolean }>(({ $isNarrow }) => ({
  padding: $isNarrow ? "0 16px 0 32px" : "var(--space-2) 0 var(--space-3) var(--space-5)",
}));

/**
 * The filters chosen in the dashboard do not apply here. Being defined outside the component, this
 * stays the same object in each render and cannot look like a change.
 */
const filters = { status: "all", priority: "all", sort: "due_date_asc", q: "" };

/** All tasks of one member of the team. */
export default function MemberTasks({ userId }: { userId: number }) {
  const { isNarrow } = useTaskDashboardContext();
  const { items, isLoading, hasMore, failure, next, actions } = useTaskList(memberPath(userId), filters);
  // True before the first answer and also for an empty list; hasMore tells the two apart.
  const isFirst = items.length === 0;
  return (
    <Box $isNarrow={isNarrow}>
      {!isFirst && (
        <Rows $isNarrow={isNarrow}>
          {items.map((task) => (
            <Task key={task.postId} task={task} listOf="member" actions={actions} />
          ))}
        </Rows>
      )}
      {isFirst && isLoading && <PlaceholderRows amount={1} />}
      {isFirst && !hasMore && <EmptyLine>{t("nothing_here_yet")}</EmptyLine>}
      {failure && <LoadFailed retry={next}>{failureText(failure)}</LoadFailed>}
      {!isFirst && hasMore && !failure && (
        <Button
          type="button"
          styles={{ display: "block", width: 200, margin: "10px auto" }}
          showLoader={isLoading}
          onClick={next}
        >
          {t("show_more")}
        </Button>
      )}
    </Box>
  );
}
