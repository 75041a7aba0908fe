/**
 * An empty class whose place on the global interface is already typed.
 */
export class NotificationsModal {}

declare global {
  interface Zelto {
    notificationsModal: NotificationsModal;
  }
}
