import type { TutorialStep } from "app/controllers/ZeltoTutorials/TourBase";
import type { Flag } from "app/types/flags";

const seen = "tutorials.w1";

/** The tour that greets a new member. It comes once, until he asks for it again; nobody else fetches it. */
export class TutorialPages {
  /** The steps of the tour that runs. */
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
      // Without the network there is no tour: the next start offers it again.
      () => {},
    );
  }

  /** Remembers that the member knows the tour. */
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
