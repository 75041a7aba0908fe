import type { TutorialStep } from "app/controllers/ZeltoTutorials/TourBase";
import type { Flag } from "app/types/flags";

const seen = "tutorials.w1";

/**
 * The tour for new members. It is shown once, and again if the member asks for it. Its code is loaded only for these
 * members.
 */
export class TutorialPages {
  /** The steps of the running tour. */
  tutorials: TutorialStep[] = [];
  isRunning: Flag = 0;
  private running = new AbortController();

  constructor() {
    ZELTO.hooks.on("enter:finishedRun render:home", () => {
      if (!this.isRunning) this.setUp();
    });
  }

  setUp(): void {
    this.clear();
    ZELTO.tutorials.active = 0;
    if (ZELTO.settings.get(seen) || !ZELTO.settings.areRead) return;
    this.isRunning = 1;
    const { signal } = this.running;
    import("./firstTour").then(
      ({ stepsForMember, begin }) => {
        if (signal.aborted) return;
        this.tutorials = stepsForMember();
        begin(this.tutorials);
      },
      // Without a connection there is no tour. It is offered again at the next start.
      () => {},
    );
  }

  /** Remembers that the member has seen the tour. */
  save(): void {
    if (!ZELTO.settings.get(seen)) ZELTO.settings.set(seen, 1).save();
  }

  clear(): void {
    this.running.abort();
    this.running = new AbortController();
    this.tutorials = [];
    ZELTO.tutorials.tutorials = [];
    this.isRunning = 0;
  }
}

declare global {
  interface Zelto {
    tutorialPages: TutorialPages;
  }
}
