import { Model } from "app/_helpers/DataLayerOverride";
import type { Notification as NotificationRecord } from "app/types/inbox";
import jQuery from "jquery";

/** Escapes the characters that would end or change a value inside a query. */
const inQuery = (address: string) => address.replace(/[%&#+\s]/g, encodeURIComponent);

/** A row of the inbox: the latest of all updates about the same thing. */
export class Notification extends Model<Partial<NotificationRecord>> {
  static {
    Notification.prototype.idAttribute = "notification_id";
  }

  /** Loads the other updates and shows them in the row. */
  getMore(): void {
    const { post_id, content_url = "" } = this.attributes;
    const { user_id } = ZELTO.store.getState().userSettings;
    const url = post_id
      ? `/posts/${post_id}/notifications/${user_id}`
      : `/notifications/${user_id}?content_url=${inQuery(content_url)}`;
    jQuery.getJSON(url, ({ notifications }) => ZELTO.notificationListActions?.displayMore(this.id, notifications));
  }
}
