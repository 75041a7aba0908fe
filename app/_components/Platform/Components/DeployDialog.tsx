/*
 * Shows the state of an app's containers and offers two orders, one container or none. It keeps no
 * numbers of its own: a press just calls deploy, and the counts change once the caller passes
 * other tasks.
 */
import Button from "app/_components/FormElements/Button";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import { grey } from "app/_components/FormElements/looks";
import type { MiniAppTaskSummary } from "app/types/platform";

interface Props {
  status: string;
  tasks?: MiniAppTaskSummary;
  /** Asks the service to run this number of containers. */
  deploy: (taskCount: 0 | 1) => void;
}

export default function DeployDialog({ status, tasks = {}, deploy }: Props) {
  // Without a summary, tasks is {}, so the three counts show 0 and the event its fallback text.
  // The defaults stand in for undefined, not for null.
  const { desiredCount = 0, pendingCount = 0, runningCount = 0, lastEvent } = tasks;
  return (
    <>
      <div>App Status: {status}</div>
      <div>Latest Event: {lastEvent || "No recent Events"}</div>
      <HorizontalLine />
      <div>Desired Tasks: {desiredCount}</div>
      <div>Pending Tasks: {pendingCount}</div>
      <div>Running Tasks: {runningCount}</div>
      <Button type="button" styles={{ marginTop: 20 }} onClick={() => deploy(1)}>
        Deploy new Containers
      </Button>
      <Button type="button" styles={{ ...grey, margin: 0 }} onClick={() => deploy(0)}>
        Stop Tasks
      </Button>
    </>
  );
}
