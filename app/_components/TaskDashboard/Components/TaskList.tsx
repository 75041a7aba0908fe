import EmptyLine from "app/_components/Lists/EmptyLine";
import MoreRows from "app/_components/Lists/MoreRows";
import { t } from "app/_helpers/translator";
import { useTaskDashboardContext } from "../Context";
import { pathOf } from "../Requests/fetchTaskData";
import { Rows } from "../Shared/StyledComponents";
import { useTaskList } from "../State/useTaskList";
import type { TabKey } from "../Utils/tabs";
import ListItemCount from "./ListItemCount";
import Task from "./Task";

/** The tasks of a tab. */
export default function TaskList({ tab }: { tab: Exclude<TabKey, "myTeamsTasksMembers"> }) {
  const { filterValues, isFiltered, isNarrow } = useTaskDashboardContext();
  const { actions, ...list } = useTaskList(pathOf(tab), filterValues);
  const { items, hasMore, total } = list;
  return (
    <>
      <ListItemCount of="tasks" totalCount={total} />
      {items.length > 0 && (
        <Rows $isNarrow={isNarrow}>
          {items.map((task) => (
            <Task key={task.postId} task={task} listOf={tab === "assignedToMe" ? "self" : "team"} actions={actions} />
          ))}
        </Rows>
      )}
      {items.length === 0 && !hasMore && <EmptyLine>{t(isFiltered ? "no_results" : "nothing_here_yet")}</EmptyLine>}
      <MoreRows {...list} />
    </>
  );
}
