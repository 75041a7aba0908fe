// @vitest-environment jsdom
import jQuery from "jquery";
import { expect, it } from "vitest";
import { View } from "./View";

class Counter extends View {
  taps = 0;

  override handlers() {
    return { ...super.handlers(), "tap .more": this.count };
  }

  count(_event: unknown, { step = 1 }: { step?: number } = {}) {
    this.taps += step;
  }
}

it("hears its gestures, with its fields in place", () => {
  document.body.innerHTML = '<div id="counter"><b class="more"></b></div>';
  const counter = new Counter({ el: "#counter" });
  jQuery(".more")
    .trigger("tap")
    .trigger("tap", [{ step: 2 }]);
  expect(counter.taps).toBe(3);
});
