/** The member's choices above a room's tasks. */
interface TaskChoices {
  /** "all", "incomplete", "overdue", or a status of the room's tasks. */
  currentSelectedStatus: string;
  currentSelectedPriority: string;
  currentSelectedFolder: string;
  currentSelectedSorting: string;
  /** The text as it was typed, even if it names an assignee. */
  currentKeyword: string;
  mineOnly: boolean;
}

/** The options of a room's task list. They last as long as the page, because other screens and plug-ins read them. */
export interface TaskOptions extends TaskChoices {
  initialTaskLimit: number;
  currentTaskLimit: number;
  currentTasksTotal: number;
  formHasPriority: boolean;
  validDoneValues: string[];
  /** Full names of assignees that were looked up, by their references. */
  assignee_map: Record<string, string>;
}

export const initialChoices = (): TaskChoices => ({
  currentSelectedStatus: "incomplete",
  currentSelectedPriority: "all",
  currentSelectedFolder: "all",
  currentSelectedSorting: "due_date:asc",
  currentKeyword: "",
  mineOnly: false,
});

export const initialOptions = (): TaskOptions => ({
  ...initialChoices(),
  initialTaskLimit: 20,
  currentTaskLimit: 10,
  currentTasksTotal: 0,
  formHasPriority: false,
  validDoneValues: [],
  assignee_map: {},
});
