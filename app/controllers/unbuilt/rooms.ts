/**
 * An empty class that gives the global's `taskListView` a type.
 */
export class TaskListView {}

declare global {
  interface Zelto {
    taskListView: TaskListView;
  }
}
