import { desktopShell } from "app/_helpers/desktopShell";
import { type PushMessage, type PushReceiver, phoneShell } from "app/_helpers/phoneShell";
import { compareVersionNumbers, flags, isDesktopApp } from "app/_helpers/y/platform";
import { getAuthHeaders, getMainDomain } from "app/_helpers/y/session";
import { settings } from "app/settings";
import jQuery from "jquery";

declare global {
  interface Window {
    /**
     * The shell's push plug-in in the phone shell, elsewhere the service below. `notifyBrowser` exists where
     * notifications are possible.
     */
    pushNotificationObject?: Partial<PushReceiver & PushNotificationService>;
    PushNotificationService?: typeof PushNotificationService;
  }

  interface Zelto {
    /** Sent along with the next reading record; supplied from outside. */
    onceTrackingParams?: Record<string, unknown>;
  }
}

const open = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/**
 * Whether the member's answer allows notifications. Some browsers give other words than the standard: those count as
 * consent.
 */
const isPermitted = (answer: string) => !["denied", "blocked", "default"].includes(answer);
const isRefused = () => ["denied", "blocked"].includes(Notification.permission);

const isSafari = /^((?!chrome|android).)*safari/i.test(navigator.userAgent);

/** Asks the member for permission. Older versions of Safari answer only by a callback. */
const askMember = () =>
  new Promise<string>((resolve) => {
    if (isSafari) Notification.requestPermission(resolve);
    else Notification.requestPermission().then(resolve);
  });

/** Reads the count and the address of a message. Phone apps before version 3 on Android get both in one address. */
function readMessage(message: PushMessage): { count: number; address: string | undefined } {
  const { device, build } = phoneShell.plugins;
  const { content_url, id = "" } = message.additionalData;
  if (device?.platform === "Android" && build && compareVersionNumbers(build.version, "3.0.0") === -1) {
    return { count: Number(/[?&]msgcnt=(\d+)/.exec(id)?.[1] ?? 0), address: id };
  }
  return { count: message.count ?? 0, address: content_url };
}

/** Reaches the member outside the page: by the phone's push messages, or by the browser's notifications. */
export class PushNotificationService {
  constructor() {
    const receiver = phoneShell.plugins.push?.start({
      android: { senderId: settings.pushSenderId, icon: "notif_icon" },
      ios: { alert: "true", badge: "true", sound: "true" },
      windows: {},
    });
    if (!receiver) {
      window.pushNotificationObject = this;
      window.PushNotificationService = PushNotificationService;
      this.pushRegisterBrowserPermissions();
      return;
    }
    window.pushNotificationObject = receiver;
    receiver.on("registration", (registration) => this.pushRegistration(registration));
    receiver.on("notification", (message) => this.pushNotification(message));
    receiver.on("error", () => this.pushError());
  }

  /**
   * Whether the browser may show notifications. If that is not decided yet, asks the member and returns undefined: the
   * answer counts from the next time on.
   */
  pushRegisterBrowserPermissions(): boolean | undefined {
    if (!("Notification" in window) || isRefused()) return false;
    if (Notification.permission === "granted") return true;
    askMember();
  }

  setBrowserBadge(count: number): void {
    if (isDesktopApp()) desktopShell.send("update-badge", { notificationCount: count });
  }

  /** Shows a notification and returns whether that worked: browsers on phones have notifications, but not for pages. */
  _notify(title: string | false, body: string, address: string | false, icon: string | false): boolean {
    const { app_name = "", cdn_url } = ZELTO.appSettings ?? {};
    const picture = icon && !icon.includes("http") ? `${cdn_url}/${icon}` : icon;
    const options = { body, ...(picture && { icon: picture }), data: { url: address } };
    let notification: Notification;
    try {
      notification = new Notification(title || app_name, options);
    } catch {
      return false;
    }
    notification.onclick = () => {
      if (!address) return;
      open(address);
      window.focus();
      notification.close();
      if (isDesktopApp()) desktopShell.send("notification-clicked", {});
    };
    if (isDesktopApp()) notification.onshow = () => desktopShell.send("notification-incoming", {});
    return true;
  }

  /** Shows a notification of the browser. All values are plain text, and the address is a path of the app. */
  notifyBrowser(
    title: string | false = false,
    body = "",
    address: string | false = false,
    icon: string | false = false,
  ): boolean | undefined {
    if (!("Notification" in window)) return false;
    if (flags.isNative) return undefined;
    if (isRefused()) return false;
    if (Notification.permission === "granted") return this._notify(title, body, address, icon);
    askMember().then((answer) => {
      if (isPermitted(answer)) this._notify(title, body, address, icon);
    });
  }

  /** Registers this device, so that the service sends the member's messages to it from now on. */
  pushRegistration({ registrationId }: { registrationId: string }): void {
    const { device, build } = phoneShell.plugins;
    if (!device) return;
    const data = {
      uuid: device.uuid,
      device_token: registrationId,
      platform: device.platform,
      os_version: device.version,
      model: device.model,
      bundle_id: build?.packageName,
      app_version: build?.version,
      debug: build?.debug ? 1 : 0,
    };
    jQuery.ajax({ url: "/user_devices.json", method: "POST", data });
  }

  viewPostClicked(): void {}

  pushNotification(message: PushMessage): void {
    const { count, address } = readMessage(message);
    window.pushNotificationObject?.setBadge?.(count);
    if (!message.additionalData.foreground) {
      if (ZELTO.onceTrackingParams) ZELTO.onceTrackingParams.mobile_notification_clicked = 1;
      open(address ?? "");
    } else if (message.message && address && !address.includes("chat")) {
      // New chat messages are shown in the app itself.
      PushNotificationService.blastNotification(message.message, address, message.title || undefined);
    }
  }

  pushError(): void {}

  testPushPermissions(): void {
    window.pushNotificationObject?.readPermission?.();
  }

  /** Call it before a session ends or changes. The request outlives the page, so nobody has to wait for it. */
  static deregisterDevice(): Promise<unknown> | undefined {
    const { device } = phoneShell.plugins;
    if (!device) return undefined;
    return fetch(`${getMainDomain()}/unregister/1/user_devices/1`, {
      method: "DELETE",
      headers: { ...getAuthHeaders(), "Content-Type": "application/json", Accept: "application/json" },
      body: JSON.stringify({ uuid: device.uuid, method: "delete" }),
      keepalive: true,
    }).catch(() => {});
  }

  static async blastNotification(message: string, address: string, title = "Alert"): Promise<void> {
    const chosen = await phoneShell.plugins.dialogs?.confirm(message, title, ["Close", "View"]);
    if (chosen === 2) open(address);
  }
}
