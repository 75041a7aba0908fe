import { View } from "app/_classes/View";
import { registerTemplates } from "app/_helpers/render";
import taskListView from "app/_templates/post-view/loop/taskListView.html?raw";

registerTemplates({ taskListView });

/** Draws nothing; kept for plug-ins that use its name. `ZELTO.loopView` draws a room's tasks. */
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
