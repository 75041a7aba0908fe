export class PolicyTrainingView {}

export class TrainingOverallView {}

export class ManageesDashboard {}

declare global {
  interface Zelto {
    policyTrainingView: PolicyTrainingView;
    trainingOverallView: TrainingOverallView;
    manageesDashboard: ManageesDashboard;
  }
}
