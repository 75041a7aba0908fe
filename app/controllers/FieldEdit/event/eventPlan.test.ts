import { expect, it } from "vitest";
import { type EventPlan, settled } from "./eventPlan";

const now = { day: "2026/03/05", time: 12 * 60 };
const plan: EventPlan = { startDate: "2026/03/10", startTime: 600, endDate: "2026/03/10", endTime: 660 };

it.each<[string, EventPlan, keyof EventPlan, EventPlan]>([
  ["the first end day", { endTime: undefined }, "endDate", { endTime: 630 }],
  ["a start after the end", { startTime: 700 }, "startTime", { endTime: 730 }],
  ["a start shortly before midnight", { startTime: 1425 }, "startTime", { endTime: 1439 }],
  ["a start on a later day", { startDate: "2026/03/12" }, "startDate", { endDate: "2026/03/12" }],
  ["a start on an earlier day", { startDate: "2026/03/08", startTime: 900 }, "startDate", {}],
  ["a start today, at a time that has passed", { startDate: now.day }, "startDate", { startTime: now.time }],
  ["a start on a day without an end", { endDate: undefined }, "startDate", { endDate: "2026/03/10" }],
  ["a start today, too early", { startDate: now.day, startTime: 60 }, "startTime", { startTime: now.time }],
  ["an end on a day before the start", { endDate: "2026/03/09" }, "endDate", {}],
  ["an end at a time before the start", { endTime: 540 }, "endTime", {}],
])("%s", (_, choice, chosen, settledTo) => {
  expect(settled({ ...plan, ...choice }, chosen, now)).toEqual({ ...plan, ...choice, ...settledTo });
});
