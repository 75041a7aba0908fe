import { View } from "app/_classes/View";
import { contactMember } from "app/_helpers/contactMember";

/** The training of the app or of a room, as it looked before the dashboards. */
export class TrainingOverallView extends View {
  constructor() {
    super({ el: document.body });
  }

  override handlers() {
    return { ...super.handlers(), "tap .email-learner-btn": this.emailLearnerButtonListener };
  }

  /** Answers the envelopes of all classic training screens. */
  emailLearnerButtonListener({ currentTarget }: JQuery.TriggeredEvent): void {
    contactMember(JSON.parse(currentTarget.dataset.user));
  }
}

declare global {
  interface Zelto {
    trainingOverallView: TrainingOverallView;
  }
}
