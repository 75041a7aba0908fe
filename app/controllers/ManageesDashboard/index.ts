import { screenBody } from "app/_classes/screenBody";
import type { TrainingSummary } from "app/types/classicTraining";
import type { Completeness } from "app/types/training";
import type { TeamTraining } from "./TeamTraining";

const body = screenBody(() => import("./TeamTraining"));

/** The training of the member's reports, as it looked before the dashboards. No screen opens it; kept for plug-ins. */
export class ManageesDashboard {
  private team?: TeamTraining;

  fetchInfo(query = "", filter: Completeness = "all"): void {
    this.soon((team) => team.fetchInfo(query, filter));
  }

  render(summary: TrainingSummary): void {
    this.soon((team) => team.draw(summary));
  }

  private soon(run: (team: TeamTraining) => void): void {
    const place = document.getElementById("wideScreenViewContent");
    if (!place) return;
    body.into(place, (module) => {
      this.team ??= new module.TeamTraining();
      run(this.team);
    });
  }
}

declare global {
  interface Zelto {
    manageesDashboard: ManageesDashboard;
  }
}
