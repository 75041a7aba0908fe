import { Model } from "app/_helpers/DataLayerOverride";
import type { Profile as ProfileRecord } from "app/types/posts";

/** A member's page: a post and what belongs to the member. */
export class Profile extends Model<Partial<ProfileRecord>> {
  static {
    Profile.prototype.idAttribute = "user_id";
  }

  override url = () => `/members/${this.id}/profiles`;
}
