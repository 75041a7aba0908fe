import { screenBody } from "app/_classes/screenBody";
import { openRoomTab } from "app/controllers/TrainingOverallView/roomTab";
import type { PolicyDashboard } from "./PolicyDashboard";

const body = screenBody(() => import("./PolicyDashboard"), "administrators");

/** Who has accepted the policies of a room, in a tab of the room. */
export class PolicyTrainingView {
  /** The room that was opened last. */
  loopId: number | string | false = false;
  /** While something is being loaded. */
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
