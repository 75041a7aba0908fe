// @vitest-environment jsdom
import jQuery from "jquery";
import { beforeEach, expect, it } from "vitest";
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

// A new element for each test drops the listeners of the counter before it.
beforeEach(() => {
  document.body.innerHTML = '<div id="counter"><b class="more"></b></div>';
});

it("hears its gestures, with its fields in place", () => {
  const counter = new Counter({ el: "#counter" });
  // Extra values of `trigger` reach `count` as its second argument: 1 by default, then 2, makes 3.
  jQuery(".more")
    .trigger("tap")
    .trigger("tap", [{ step: 2 }]);
  expect(counter.taps).toBe(3);
});

it("calls the method that a plug-in has put before its own meanwhile", () => {
  const counter = new Counter({ el: "#counter" });
  const { count } = counter;
  // Replaced after the constructor has bound the events: it is heard only because `handlers()` is
  // read again at each tap. A method kept from the start would give 1.
  counter.count = function (event) {
    count.call(this, event, { step: 10 });
  };
  jQuery(".more").trigger("tap");
  expect(counter.taps).toBe(10);
});
