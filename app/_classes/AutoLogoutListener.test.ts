// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { AUTO_LOGOUT_AT, AutoLogoutListener, NOTIFY_USER_AT } from "./AutoLogoutListener";

const trigger = vi.fn();
/**
 * Stands in for the store's dispatch, so it counts the hiding of a warning as well as its opening.
 */
const warn = vi.fn();
let listener: AutoLogoutListener;

beforeEach(() => {
  vi.useFakeTimers();
  // A time left by an earlier test would count as input from another window.
  localStorage.clear();
  vi.clearAllMocks();
  document.body.className = "";
  window.ZELTO = {
    ___: { t: (key: string) => key },
    appRouter: { trigger },
    store: { dispatch: warn },
  } as unknown as Zelto;
  listener = new AutoLogoutListener();
  listener.registerWindowListeners();
});

// The listeners sit on the window, which all tests share, and signOut sets its own timer again
// each time. Both would reach into the next test if they were left.
afterEach(() => {
  listener.deregisterWindowListeners();
  vi.clearAllTimers();
});

const input = (type: string) => document.body.dispatchEvent(new Event(type, { bubbles: true }));

it("leaves alone who has done nothing yet", () => {
  // No timer runs before the first input, because only resetTimer starts one. Even ten times the
  // limit passes without a warning.
  vi.advanceTimersByTime(10 * NOTIFY_USER_AT);
  expect([warn, trigger].flatMap((each) => each.mock.calls)).toEqual([]);
});

it("warns, signs out a minute later, and tries again until the page is gone", () => {
  input("mousemove");
  // The listener looks every 5 seconds at most, but shortens the last wait to what is left, so the
  // warning comes exactly at 1,740,000 ms and the sign-out exactly 60,000 ms later.
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(AUTO_LOGOUT_AT - 1);
  expect(trigger).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(trigger.mock.calls).toEqual([["route:logout"]]);
  // Without a network the sign-out fails. Whoever comes then changes nothing.
  input("mousemove");
  vi.advanceTimersByTime(AUTO_LOGOUT_AT);
  expect(trigger).toHaveBeenCalledTimes(2);
});

/** Timers stand still while a computer sleeps. */
const sleep = (milliseconds: number) => vi.setSystemTime(Date.now() + milliseconds);

it("signs out after a long sleep, before the first touch does anything", () => {
  const press = vi.fn();
  document.body.addEventListener("mousedown", press);
  input("mousedown");
  // One millisecond below the limit of 1,800,000, the press still counts as input and reaches the
  // page. After the full limit, the handler signs out first and then swallows this press and the
  // next.
  sleep(NOTIFY_USER_AT + AUTO_LOGOUT_AT - 1);
  input("mousedown");
  expect(press).toHaveBeenCalledTimes(2);
  sleep(NOTIFY_USER_AT + AUTO_LOGOUT_AT);
  input("mousedown");
  input("mousedown");
  document.body.removeEventListener("mousedown", press);
  expect(press).toHaveBeenCalledTimes(2);
  expect(trigger.mock.calls).toEqual([["route:logout"]]);
});

it("hides the page soon after a long sleep, without a touch", () => {
  input("mousemove");
  sleep(10 * NOTIFY_USER_AT);
  // The look that was pending when the sleep began has at most 5 seconds left, and it finds the
  // limit long exceeded.
  vi.advanceTimersByTime(5000);
  expect(trigger).toHaveBeenCalledTimes(1);
  expect(document.body.className).toBe("signedOut");
});

it("is not deceived by a time that lies ahead, once the clock is set back", () => {
  input("mousemove");
  sleep(-10 * NOTIFY_USER_AT);
  // The first look after the change finds a negative idle time and starts again from the present.
  // That look can come up to 5 seconds late, hence the extra 5000.
  vi.advanceTimersByTime(NOTIFY_USER_AT + AUTO_LOGOUT_AT + 5000);
  expect(trigger).toHaveBeenCalledTimes(1);
});

it.each(["click", "mousemove", "mousedown", "touchstart", "keydown"])(
  "begins anew with a %s, whoever hears it",
  (type) => {
    input("mousemove");
    vi.advanceTimersByTime(NOTIFY_USER_AT);
    // The window's capture phase comes before the body's listeners, so stopping the event here
    // cannot hide it from the listener.
    document.body.addEventListener(type, (event) => event.stopPropagation(), { once: true });
    input(type);
    vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
    expect(warn).toHaveBeenCalledTimes(1);
    expect(trigger).not.toHaveBeenCalled();
  },
);

it("waits while the member works in another window", () => {
  input("mousemove");
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1000);
  // Written straight to the storage, as another window would do. This window's own lastInput stays
  // old, and idleTime takes the later of the two.
  localStorage.setItem("last_input", String(Date.now()));
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
  // Somebody comes back to the other window at the last moment.
  localStorage.setItem("last_input", String(Date.now()));
  // The next look, 5 seconds on, finds the new time, hides the warning and puts off the sign-out.
  vi.advanceTimersByTime(AUTO_LOGOUT_AT);
  expect(trigger).not.toHaveBeenCalled();
});

it("counts a film as input while it can be seen, for all windows", () => {
  const film = document.body.appendChild(document.createElement("video"));
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  // This event does not bubble, yet the window hears it, because the capture phase passes there in
  // any case.
  const play = () => film.dispatchEvent(new Event("timeupdate"));
  input("mousemove");
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  play();
  expect(localStorage.getItem("last_input")).toBe(String(Date.now()));
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  // From here on, playing no longer counts, so the warning falls due 1,740,000 ms after the first
  // play.
  hidden.mockReturnValue(true);
  play();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
});
