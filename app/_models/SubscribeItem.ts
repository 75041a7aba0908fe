import { Model } from "app/_helpers/DataLayerOverride";

/** Something that the member has subscribed to. */
export class SubscribeItem extends Model {
  override url = () => "/subscribed";
}
