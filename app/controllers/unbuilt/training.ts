import jQuery from "jquery";
import { showNothing } from "./nothing";

export class PolicyTrainingView {
  loadPolicyAnalyticsForLoop(_roomId: number | string): void {
    jQuery("#infoPageHeader").after('<div id="component-learning"></div>');
    showNothing("component-learning");
  }
}

export class TrainingOverallView {}

export class ManageesDashboard {}

declare global {
  interface Zelto {
    policyTrainingView: PolicyTrainingView;
    trainingOverallView: TrainingOverallView;
    manageesDashboard: ManageesDashboard;
  }
}
