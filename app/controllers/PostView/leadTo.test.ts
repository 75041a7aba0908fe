// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";
import { leadTo } from "./leadTo";

beforeEach(() => {
  vi.stubGlobal("matchMedia", () => ({ matches: false }));
});

it.each([
  ["gets there", undefined, 850],
  ["stays where the member does something", "keydown", 0],
])("%s", async (_, act, end) => {
  const [scroller, page, place] = ["div", "div", "div"].map((name) => document.createElement(name)) as [
    HTMLElement,
    HTMLElement,
    HTMLElement,
  ];
  // jsdom has no layout, so the page's own top is 0 and the target is 1000 - 0 - 150 = 850.
  place.getBoundingClientRect = () => new DOMRect(0, 1000);
  leadTo(place, { scroller, page });
  if (act) window.dispatchEvent(new Event(act));
  // Real time passes here, so the scrolling must end within these 1500 ms.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(scroller.scrollTop).toBe(end);
});
