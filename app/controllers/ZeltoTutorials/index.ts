import { growsInto } from "app/_classes/growsInto";
import { partMissing } from "app/_helpers/partMissing";
import { TourBase } from "./TourBase";

/** Guided tours. Their code is loaded when the first tour starts. */
export class ZeltoTutorials extends TourBase {
  private isLoading = false;

  override start(): void {
    if (!this.mayStart() || this.isLoading) return;
    this.isLoading = true;
    import("./TourRunner").then(
      ({ TourRunner }) => {
        grow(this, TourRunner);
        this.begin();
        // A plug-in may have replaced `start`, and its version has already been called.
        TourRunner.prototype.start.call(this);
      },
      () => {
        this.isLoading = false;
        partMissing();
      },
    );
  }
}

const grow = growsInto(ZeltoTutorials);

declare global {
  interface Zelto {
    tutorials: TourBase;
  }
}
