import { TaskListBase } from "./TaskListBase";
import { withAssignees } from "./withAssignees";
import { withComments } from "./withComments";
import { withEdits } from "./withEdits";
import { withFilters } from "./withFilters";
import { withRows } from "./withRows";

/** A room's tasks, which can be filtered, changed in their rows, and commented on. */
export class TaskList extends withComments(withEdits(withAssignees(withRows(withFilters(TaskListBase))))) {}
