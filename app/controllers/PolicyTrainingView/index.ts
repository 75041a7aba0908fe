import { screenBody } from "app/_classes/screenBody";
import { openRoomTab } from "app/controllers/TrainingOverallView/roomTab";
import type { PolicyDashboard } from "./PolicyDashboard";

const body = screenBody(() => import("./PolicyDashboard"), "administrators");

/** The room's tab that shows who has accepted its policies. */
export class PolicyTrainingView {
  /** The room that was opened last. */
  loopId: number | string | false = false;
  /** True while a request is running. */
  loadLock = false;
  onFree?: () => void;
  private dashboard?: PolicyDashboard;

  loadPolicyAnalyticsForLoop(roomId: number | string): void {
    this.loopId = roomId;
    const place = openRoomTab();
    if (!place) return;
    body.into(place, (module) => {
      this.dashboard ??= new module.PolicyDashboard(this);
      this.dashboard.open(place);
    });
  }
}

declare global {
  interface Zelto {
    policyTrainingView: PolicyTrainingView;
  }
}
