/*
 * Checks that daily figures come out sorted with numeric days, and that plug-in rows cope with
 * loosely written, empty and null settings.
 */
import { expect, it } from "vitest";
import { dailySeries, pluginRows } from "./figures";

it("draws the days in their order, whatever the order of the answer", () => {
  const chart = { logged_in: { "1772582400": 5, "172800": 2, "1772496000": 4 } };
  expect(dailySeries(chart, "logged_in")).toEqual({ days: [172800, 1772496000, 1772582400], counts: [2, 4, 5] });
  expect(dailySeries(chart, "active_users")).toEqual({ days: [], counts: [] });
});

// The cases are strict JSON, an object literal with bare keys and single quotes, and empty
// settings that get the fallback texts.
it.each([
  ['{"title":"Rota","url":"/rota","iconUrl":"/r.png"}', { title: "Rota", url: "/rota", iconUrl: "/r.png" }],
  ["{title: 'Rota', url: '/rota'}", { title: "Rota", url: "/rota" }],
  ["{}", { title: "Untitled", url: "not found" }],
])("reads a plug-in from %s", (config, row) => {
  expect(pluginRows([{ plugin_id: 1, count: 3, config }])).toEqual([{ iconUrl: undefined, count: 3, ...row }]);
});

it("lists the first ten plug-ins, without those that were emptied", () => {
  // The cut to ten comes before the emptied entry 4 is dropped, so nine rows remain and entry 10
  // does not move up.
  const links = Array.from({ length: 11 }, (_, id) => ({ plugin_id: id, count: id, config: id === 4 ? "null" : "{}" }));
  expect(pluginRows(links).map(({ count }) => count)).toEqual([0, 1, 2, 3, 5, 6, 7, 8, 9]);
});
