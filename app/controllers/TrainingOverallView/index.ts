import { screenBody } from "app/_classes/screenBody";
import { contactMember } from "app/_helpers/contactMember";
import jQuery from "jquery";
import { openRoomTab } from "./roomTab";
import type { Holder, TrainingAnalytics, TrainingList, TrainingState } from "./TrainingAnalytics";

const body = screenBody(() => import("./TrainingAnalytics"), "administrators");

/**
 * The training of the app or of a room, as it looked before the dashboards. No screen opens it; kept for plug-ins. Only
 * its handler for the envelopes, which open a message to a learner, is also used by other classic training screens.
 */
export class TrainingOverallView implements TrainingState {
  type: TrainingList = "course";
  loopId: number | string | false = false;
  admin: 1 | false = false;
  onAdminView: 0 | 1 = 0;
  loadLock = false;
  model: Holder = { data: {} };
  private analytics?: TrainingAnalytics;

  constructor() {
    jQuery(document.body).on("tap", ".email-learner-btn", this.emailLearnerButtonListener);
  }

  /** Handles the envelopes of all classic training screens. */
  emailLearnerButtonListener({ currentTarget }: JQuery.TriggeredEvent): void {
    contactMember(JSON.parse(currentTarget.dataset.user));
  }

  /** Shows an overview: the administrators' if `mode` is "dashboard", otherwise the member's own. */
  loadTrainingAnalytics(model: Holder, mode = "dashboard"): void {
    this.model = model;
    this.onAdminView = mode === "dashboard" ? 1 : 0;
    model.data.onAdminView = this.onAdminView;
    this.type = "course";
    this.render();
  }

  render(list: TrainingList = "course"): void {
    this.into(document.getElementById("wideScreenViewContent"), (analytics) => analytics.draw(list));
  }

  loadTrainingAnalyticsForLoop(roomId: number | string): void {
    Object.assign(this, { type: "user", loopId: roomId, admin: false, onAdminView: 0 });
    if (this.loadLock) return;
    const tab = openRoomTab();
    this.into(tab, (analytics, place) => analytics.openRoom(place));
  }

  private into(
    place: HTMLElement | null | undefined,
    run: (analytics: TrainingAnalytics, place: HTMLElement) => void,
  ): void {
    if (!place) return;
    body.into(place, (module) => {
      this.analytics ??= new module.TrainingAnalytics(this);
      run(this.analytics, place);
    });
  }
}

declare global {
  interface Zelto {
    trainingOverallView: TrainingOverallView;
  }
}
