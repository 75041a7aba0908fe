import { growsInto } from "app/_classes/growsInto";
import { TourBase } from "./TourBase";

/** Guided tours. Only who takes one fetches what they are drawn with. */
export class ZeltoTutorials extends TourBase {
  private isLoading = false;

  override start(): void {
    if (!this.mayStart() || this.isLoading) return;
    this.isLoading = true;
    import("./TourRunner").then(
      ({ TourRunner }) => {
        grow(this, TourRunner);
        this.begin();
        // Not a plug-in's method in its place, which has had its turn.
        TourRunner.prototype.start.call(this);
      },
      () => {
        this.isLoading = false;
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
