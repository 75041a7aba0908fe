import { TourBase } from "./TourBase";

/** Guided tours. Only who takes one fetches what they are drawn with. */
export class ZeltoTutorials extends TourBase {
  private isLoading = false;

  override start(): void {
    if (!this.mayStart() || this.isLoading) return;
    this.isLoading = true;
    import("./TourRunner").then(
      ({ TourRunner }) => {
        // Everybody keeps this very object, so it is this one that gets the other methods.
        Object.setPrototypeOf(this, TourRunner.prototype);
        this.begin();
        this.start();
      },
      () => {
        this.isLoading = false;
      },
    );
  }
}

declare global {
  interface Zelto {
    tutorials: TourBase;
  }
}
