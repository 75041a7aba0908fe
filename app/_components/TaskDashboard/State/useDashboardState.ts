import { isEqual } from "es-toolkit";
import { useState } from "react";
import type { TaskFilterValues } from "../Requests/fetchTaskData";
import type { TabKey } from "../Utils/tabs";

const initialFilters: TaskFilterValues = {
  status: "incomplete",
  priority: "all",
  sort: "due_date_asc",
  q: "",
  profileAttributes: {},
};

export interface DashboardState {
  currentTab: TabKey;
  filterValues: TaskFilterValues;
  /** Whether the member has set a filter. If so, an empty list says that nothing was found. */
  isFiltered: boolean;
  /** Grows whenever the filters start anew. */
  opening: number;
  setCurrentTab: (tab: TabKey) => void;
  setFilterOption: (changes: Partial<TaskFilterValues>) => void;
}

/** The chosen tab and its filters. Every tab starts with the initial filters. */
export function useDashboardState(): DashboardState {
  const [state, setState] = useState({
    currentTab: "assignedToMe" as TabKey,
    filterValues: initialFilters,
    opening: 0,
  });
  const { sort } = initialFilters;
  return {
    ...state,
    isFiltered: !isEqual({ ...state.filterValues, sort }, initialFilters),
    setCurrentTab: (currentTab) =>
      setState(({ opening }) => ({ currentTab, filterValues: initialFilters, opening: opening + 1 })),
    setFilterOption: (changes) =>
      setState((before) => ({ ...before, filterValues: { ...before.filterValues, ...changes } })),
  };
}
