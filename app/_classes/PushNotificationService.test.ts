// @vitest-environment jsdom
import type { PhoneShellRuntime, PushMessage } from "app/_helpers/phoneShell";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { PushNotificationService } from "./PushNotificationService";

const navigate = vi.fn();
/**
 * Answers 2, the number of the "View" button, on which the service opens the address.
 */
const confirm = vi.fn(async () => 2);
const setBadge = vi.fn();
/**
 * Holds the listeners that the service registers, by event name, so that a test can fire an event
 * itself. A newly built service replaces those of the one before.
 */
const heard: Record<string, (event: never) => void> = {};

/**
 * The platform is Android because the service looks at the app's version only there.
 */
const phone = (version: string): PhoneShellRuntime => ({
  build: { packageName: "test.acme.app", version },
  device: { platform: "Android", version: "14", uuid: "d1", model: "M" },
  dialogs: { confirm },
  push: {
    start: () => ({
      on: (event, listener) => {
        heard[event] = listener;
      },
      setBadge,
      readPermission: async () => true,
    }),
  },
});

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so confirm still answers 2.
  vi.clearAllMocks();
  // Without a runtime the service takes the browser's path; tests for phones set one themselves.
  window.phoneShellRuntime = undefined;
  window.ZELTO = {
    appRouter: { navigate },
    appSettings: { app_name: "Acme", cdn_url: "https://cdn.test" },
  } as unknown as Zelto;
});

describe("a push message", () => {
  const arrive = (message: PushMessage, version = "10.0.0") => {
    // The runtime must be in place first, since the constructor decides once between push messages
    // and the browser.
    window.phoneShellRuntime = phone(version);
    new PushNotificationService();
    heard.notification?.(message as never);
  };
  const inApp = (content_url?: string) => ({ foreground: true, content_url });

  // The last two columns are the badge's count and the arguments of the question, where undefined
  // means that none is asked. A message without a count sets the badge to 0.
  it.each([
    ["a post", { message: "New", count: 3, additionalData: inApp("/posts/1") }, 3, ["New", "Alert", ["Close", "View"]]],
    ["a chat", { message: "Hi", count: 4, additionalData: inApp("/loops/5/chat") }, 4, undefined],
    ["no address", { message: "Hi", additionalData: inApp() }, 0, undefined],
    ["no text", { message: "", additionalData: inApp("/posts/1") }, 0, undefined],
  ])("while the app is open, about %s", async (_, message, count, question) => {
    arrive(message);
    expect(setBadge).toHaveBeenCalledWith(count);
    expect(confirm.mock.lastCall).toEqual(question);
    // The address opens only after the promise of confirm has resolved, hence the wait.
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledTimes(question ? 1 : 0));
  });

  it("that was tapped opens its address, or the start", () => {
    // The mark for a tapped message is added only to a record that exists already.
    ZELTO.onceTrackingParams = { a: 1 };
    arrive({ additionalData: { foreground: false, content_url: "/posts/1" } });
    arrive({ additionalData: { foreground: false } });
    expect(navigate.mock.calls).toEqual([
      ["/posts/1", { trigger: true }],
      ["", { trigger: true }],
    ]);
    expect(ZELTO.onceTrackingParams).toEqual({ a: 1, mobile_notification_clicked: 1 });
  });

  it.each([
    ["2.9.9", 7, "/posts/2?msgcnt=7"],
    ["3.0.0", 1, "/posts/1"],
    ["2.9.9-b", 1, "/posts/1"],
  ])("is read by the ways of phone app %s", (version, count, address) => {
    // Version 2.9.9 reads both values from id: the count 7 from "msgcnt=7" instead of the
    // message's own 1, and the whole id as address. The other versions use count and content_url.
    const additionalData = { foreground: false, content_url: "/posts/1", id: "/posts/2?msgcnt=7" };
    arrive({ count: 1, additionalData }, version);
    expect(setBadge).toHaveBeenCalledWith(count);
    expect(navigate).toHaveBeenCalledWith(address, { trigger: true });
  });
});

it("forgets a phone by a request that outlives the page, and no browser", () => {
  const request = vi.spyOn(window, "fetch").mockResolvedValue(new Response());
  expect(PushNotificationService.deregisterDevice()).toBeUndefined();
  expect(request).not.toHaveBeenCalled();
  window.phoneShellRuntime = phone("4.0.0");
  PushNotificationService.deregisterDevice();
  expect(request).toHaveBeenCalledExactlyOnceWith(
    `${location.origin}/unregister/1/user_devices/1`,
    expect.objectContaining({ method: "DELETE", body: '{"uuid":"d1","method":"delete"}', keepalive: true }),
  );
});

describe("a notification of the browser", () => {
  // Stands in for the browser's Notification and remembers the latest instance, so that a test can
  // read its options and click it.
  class Shown {
    static permission = "granted";
    static requestPermission = vi.fn(async () => "granted");
    static last?: Shown;
    onclick?: () => void;
    close = vi.fn();
    constructor(
      readonly title: string,
      readonly options: NotificationOptions,
    ) {
      Shown.last = this;
    }
  }

  beforeEach(() => {
    Object.assign(window, { Notification: Shown, focus: vi.fn() });
    // Clearing the mocks does not reach this static field, so an earlier test's notification would
    // still count as shown.
    Shown.last = undefined;
  });

  // The columns after the permission are the returned answer, whether a notification appears, and
  // how often the member is asked. With "default" that is twice, once by the constructor and once
  // by notifyBrowser, which returns undefined because the answer comes later.
  it.each([
    ["granted", true, true, 0],
    ["denied", false, false, 0],
    ["default", undefined, true, 2],
  ])("with the permission %s", async (permission, answer, isShown, questions) => {
    Shown.permission = permission;
    // The empty title falls back to the app's name, and the relative icon gets cdn_url in front.
    expect(new PushNotificationService().notifyBrowser("", "Hello", "/posts/1", "pics/1.png")).toBe(answer);
    await vi.waitFor(() => expect(Boolean(Shown.last)).toBe(isShown));
    expect(Shown.requestPermission).toHaveBeenCalledTimes(questions);
    if (!isShown) return;
    expect(Shown.last).toMatchObject({
      title: "Acme",
      options: { body: "Hello", icon: "https://cdn.test/pics/1.png" },
    });
    Shown.last?.onclick?.();
    expect(navigate).toHaveBeenCalledExactlyOnceWith("/posts/1", { trigger: true });
    expect(Shown.last?.close).toHaveBeenCalled();
  });

  it("keeps an icon with an address of its own, and goes nowhere without one", () => {
    // Set again because the static value outlasts the cases above, which end with "default".
    Shown.permission = "granted";
    new PushNotificationService().notifyBrowser("Title", "Hello", false, "https://pics.test/1.png");
    expect(Shown.last).toMatchObject({ title: "Title", options: { icon: "https://pics.test/1.png" } });
    // Without an address the click handler returns at once.
    Shown.last?.onclick?.();
    expect(navigate).not.toHaveBeenCalled();
  });
});
