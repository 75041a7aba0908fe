import { Training } from "app/_models/Training";
import { DataHolder } from "./DataHolder";

/** The training summary. No screen reads it; it is kept for plug-ins, which pass it to `ZELTO.trainingOverallView`. */
export class TrainingOverall extends DataHolder<Record<string, unknown>> {
  static {
    TrainingOverall.prototype.model = Training;
    TrainingOverall.prototype.resource = "training";
  }

  override url = () => "/overall/1/training";
}

declare global {
  interface Zelto {
    trainingOverall: TrainingOverall;
  }
}
