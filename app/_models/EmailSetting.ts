import { Model } from "app/_helpers/DataLayerOverride";

/** Holds nothing: its collection keeps the member's e-mail settings as the service sends them. */
export class EmailSetting extends Model {
  override urlRoot = `/emails/1/member_settings/${ZELTO.store.getState().userSettings.user_id}`;
}
