import { View } from "app/_classes/View";
import { registerTemplates } from "app/_helpers/render";
import taskListView from "app/_templates/post-view/loop/taskListView.html?raw";

registerTemplates({ taskListView });

/** Stands for plug-ins, and draws nothing: the tasks of a room are those of `loopView`. */
export class TaskListView extends View {
  constructor() {
    super({ el: "#postViewContent" });
  }
}

declare global {
  interface Zelto {
    taskListView: TaskListView;
  }
}
