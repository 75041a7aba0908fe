/*
 * Points the model at one fixed address, whatever its attributes hold.
 */
import { Model } from "app/_helpers/DataLayerOverride";

/** The training summary. */
export class Training extends Model {
  override url = () => "/overall/1/training";
}
