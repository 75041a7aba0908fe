import { TaskDashboardProvider } from "./Context";
import DashboardStructure from "./DashboardStructure";

/** All tasks of a member and of their team, whatever the room. */
export default function TaskDashboard() {
  return (
    <TaskDashboardProvider>
      <DashboardStructure />
    </TaskDashboardProvider>
  );
}
