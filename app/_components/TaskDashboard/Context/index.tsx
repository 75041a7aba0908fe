import { useAppSelector } from "app/_reducers/store";
import { createContext, type ReactNode, useContext, useMemo } from "react";
import { type DashboardState, useDashboardState } from "../State/useDashboardState";
import { useResponsiveWidth } from "../State/useResponsiveWidth";
import {
  getFilterSortOptions,
  getListItemOptions,
  getProfileAttributes,
  type TaskFilterOptions,
  type TaskListItemOptions,
  type TaskOption,
} from "../Utils/options";

interface TaskDashboardContextValue extends DashboardState {
  isNarrow: boolean;
  filterOptions: TaskFilterOptions;
  listItemOptions: TaskListItemOptions;
  profileAttributeOptions: TaskOption[];
}

const TaskDashboardContext = createContext<TaskDashboardContextValue | undefined>(undefined);

export function useTaskDashboardContext(): TaskDashboardContextValue {
  const value = useContext(TaskDashboardContext);
  if (!value) throw new Error("useTaskDashboardContext must be used within a TaskDashboardProvider");
  return value;
}

/** The state that all parts of the dashboard share: tab and filters, and the choices that the forms offer. */
export function TaskDashboardProvider({ children }: { children: ReactNode }) {
  const { forms } = useAppSelector((state) => state.forms);
  const state = useDashboardState();
  const isNarrow = useResponsiveWidth();
  const options = useMemo(
    () => ({
      filterOptions: getFilterSortOptions(forms),
      listItemOptions: getListItemOptions(forms),
      profileAttributeOptions: getProfileAttributes(forms),
    }),
    [forms],
  );
  return <TaskDashboardContext value={{ ...state, ...options, isNarrow }}>{children}</TaskDashboardContext>;
}
