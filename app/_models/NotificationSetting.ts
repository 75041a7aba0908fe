import { Model } from "app/_helpers/DataLayerOverride";

/** Holds nothing: its collection keeps the member's notification settings as the service sends them. */
export class NotificationSetting extends Model {
  override url = () => "/notifications/1/member_settings/0";
}
