import { TaskDashboardProvider } from "./Context";
import DashboardStructure from "./DashboardStructure";

/** All tasks of a member and of his team, whatever their room. */
export default function TaskDashboard() {
  return (
    <TaskDashboardProvider>
      <DashboardStructure />
    </TaskDashboardProvider>
  );
}
