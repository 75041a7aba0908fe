// @vitest-environment jsdom
import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useInterval } from "./useInterval";
import { useMedia } from "./useMedia";
import { usePrevious } from "./usePrevious";

beforeEach(() => {
  // React expects this flag wherever act is used, and warns without it.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Each call of draw renders into the same root, so state, refs and effects live on from one
 * drawing to the next. act runs the effects before the text is read.
 */
function drawing() {
  const box = document.createElement("div");
  const root = createRoot(box);
  const draw = (node: ReactNode) => {
    act(() => root.render(node));
    return box.textContent;
  };
  return { draw, box, remove: () => act(() => root.unmount()) };
}

function Ticking({ tick, delay }: { tick: () => void; delay: number | null }) {
  useInterval(tick, delay);
  return null;
}

test("an interval keeps its rhythm when its callback changes, and stops for null", () => {
  const { draw, remove } = drawing();
  const [first, second] = [vi.fn(), vi.fn()];
  draw(<Ticking tick={first} delay={1000} />);
  vi.advanceTimersByTime(600);
  draw(<Ticking tick={second} delay={1000} />);
  vi.advanceTimersByTime(400);
  // 600 ms with the first callback and 400 with the second make one full period. The tick falls
  // due at 1000 ms and reaches the second callback; a timer restarted by the redraw would not have
  // fired yet.
  expect([first, second].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
  draw(<Ticking tick={second} delay={null} />);
  vi.advanceTimersByTime(5000);
  draw(<Ticking tick={second} delay={1000} />);
  // Unmounting has to clear the timer started just before. The 5000 ms that follow would otherwise
  // add five calls to the one expected.
  remove();
  vi.advanceTimersByTime(5000);
  expect(second).toHaveBeenCalledTimes(1);
});

/**
 * Stands in for the result of matchMedia. Its counter goes up and down with the listeners, so a
 * subscription that is left behind shows as a number above 0.
 */
class FakeMedia extends EventTarget {
  matches = false;
  listeners = 0;
  override addEventListener(...given: Parameters<EventTarget["addEventListener"]>) {
    this.listeners++;
    super.addEventListener(...given);
  }
  override removeEventListener(...given: Parameters<EventTarget["removeEventListener"]>) {
    this.listeners--;
    super.removeEventListener(...given);
  }
}

const Layout = () => useMedia(["print", "(max-width: 9px)"], ["paper", "tiny"], "normal");

test("a layout follows the first query that matches, and lets go of the queries", () => {
  const queries: Record<string, FakeMedia> = { print: new FakeMedia(), "(max-width: 9px)": new FakeMedia() };
  // The same object comes back for the same query, so a change made by the test reaches the one
  // that the hook holds.
  vi.stubGlobal("matchMedia", (query: string) => queries[query]);
  const { draw, box, remove } = drawing();
  expect(draw(<Layout />)).toBe("normal");
  // The narrow query still matches when "print" begins to. "paper" then wins because "print"
  // stands first in the hook's list, not because it changed last.
  for (const [query, layout] of [
    ["(max-width: 9px)", "tiny"],
    ["print", "paper"],
  ] as const) {
    act(() => {
      // The new value must be there before the event, since the hook reads matches again when it
      // hears of a change.
      Object.assign(queries[query] ?? {}, { matches: true });
      queries[query]?.dispatchEvent(new Event("change"));
    });
    expect(box.textContent).toBe(layout);
  }
  remove();
  expect(Object.values(queries).map(({ listeners }) => listeners)).toEqual([0, 0]);
});

const Before = ({ value }: { value: string }) => `${usePrevious(value)}`;

test("the value before a change", () => {
  const { draw } = drawing();
  // The hook returns its ref while drawing and updates it in an effect afterwards, so the second
  // drawing still sees "a". The first has no earlier value, which the template writes as
  // "undefined".
  expect(["a", "b"].map((value) => draw(<Before value={value} />))).toEqual(["undefined", "a"]);
});
