// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { AUTO_LOGOUT_AT, AutoLogoutListener, NOTIFY_USER_AT } from "./AutoLogoutListener";

const trigger = vi.fn();
const warn = vi.fn();
let listener: AutoLogoutListener;

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  vi.clearAllMocks();
  window.ZELTO = {
    ___: { t: (key: string) => key },
    appRouter: { trigger },
    store: { dispatch: warn },
  } as unknown as Zelto;
  listener = new AutoLogoutListener();
  listener.registerWindowListeners();
});

afterEach(() => listener.deregisterWindowListeners());

const input = (type: string) => document.body.dispatchEvent(new Event(type, { bubbles: true }));

it("leaves alone who has done nothing yet", () => {
  vi.advanceTimersByTime(10 * NOTIFY_USER_AT);
  expect([warn, trigger].flatMap((each) => each.mock.calls)).toEqual([]);
});

it("warns, and signs out a minute later and once", () => {
  input("mousemove");
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(AUTO_LOGOUT_AT - 1);
  expect(trigger).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(trigger.mock.calls).toEqual([["route:logout"]]);
  // If signing out failed, the page stays as it is.
  input("mousemove");
  vi.advanceTimersByTime(10 * NOTIFY_USER_AT);
  expect(trigger).toHaveBeenCalledTimes(1);
});

it.each(["click", "mousemove", "mousedown", "touchstart", "keydown"])(
  "begins anew with a %s, whoever hears it",
  (type) => {
    input("mousemove");
    vi.advanceTimersByTime(NOTIFY_USER_AT);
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
  localStorage.setItem("last_input", String(Date.now()));
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
  // Somebody comes back to the other window at the last moment.
  localStorage.setItem("last_input", String(Date.now()));
  vi.advanceTimersByTime(AUTO_LOGOUT_AT);
  expect(trigger).not.toHaveBeenCalled();
});

it("counts a film as input while it can be seen, for all windows", () => {
  const film = document.body.appendChild(document.createElement("video"));
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  const play = () => film.dispatchEvent(new Event("timeupdate"));
  input("mousemove");
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  play();
  expect(localStorage.getItem("last_input")).toBe(String(Date.now()));
  vi.advanceTimersByTime(NOTIFY_USER_AT - 1);
  expect(warn).not.toHaveBeenCalled();
  hidden.mockReturnValue(true);
  play();
  vi.advanceTimersByTime(1);
  expect(warn).toHaveBeenCalledTimes(1);
});
