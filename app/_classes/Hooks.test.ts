/*
 * Checks the event bus through one spy on "all", which gets the full event name before the values.
 * The bus is a single shared object, so listeners and route are reset before each test.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { hooks } from "./Hooks";

const heard = vi.fn();

beforeEach(() => {
  heard.mockClear();
  hooks.off();
  // With a route left over, the first `route` call would also trigger a leave.
  hooks.lastRoute = "";
  hooks.on("all", heard);
});

it("turns each route into a leave and an enter", () => {
  hooks.route("a");
  hooks.route("a");
  expect(heard.mock.calls.map(([name]) => name)).toEqual(["enter:a", "leave:a", "enter:a"]);
});

// An empty or 0 suffix gives way to the route in the name, yet still arrives as a value.
it.each([
  [["x"], ["x:home"]],
  [
    ["x", ""],
    ["x:home", ""],
  ],
  [
    ["x", 0, 1],
    ["x:home", 0, 1],
  ],
  [
    ["x", "y", "y"],
    ["x:y", "y"],
  ],
  [["a:b"], ["a:b:home"]],
])("trigger(%j) reaches listeners as %j", (given, received) => {
  hooks.lastRoute = "home";
  hooks.trigger(...(given as ["enter"]));
  expect(heard).toHaveBeenCalledWith(...received);
});

it("lets the others hear an event when a listener fails, and reports what it threw", () => {
  const report = vi.fn();
  vi.stubGlobal("reportError", report);
  const failure = new Error("from a plug-in");
  const fail = () => {
    throw failure;
  };
  hooks.off();
  hooks.on("postEdit:closed", fail);
  // Listeners to "all" are called after the event's own, so this one runs after the throw.
  hooks.on("all", heard);
  hooks.trigger("postEdit", "closed");
  expect(heard).toHaveBeenCalledOnce();
  expect(report).toHaveBeenCalledExactlyOnceWith(failure);
  vi.unstubAllGlobals();
});
