/*
 * Binds the rows of the inbox to their model and to `notifications`, the name under which answers
 * carry them.
 */
import { Collection } from "app/_helpers/DataLayerOverride";
import { Notification } from "app/_models/Notification";

/** The rows of the inbox. */
export class Notifications extends Collection<Notification> {
  static {
    Notifications.prototype.model = Notification;
    Notifications.prototype.resource = "notifications";
  }
}

declare global {
  interface Zelto {
    notifications: Notifications;
  }
}
