/*
 * Checks the periods that are worked out from a version's place in the history.
 */
import { expect, it } from "vitest";
import { acceptancePeriod, type Times, viewsPeriod } from "./periods";

/**
 * An `edited` of 0 means no edit. The creation time is given both as a number and as text, so the
 * expected 150 and "200" show which field was used.
 */
const version = (time: number, edited = 0): Times => ({
  unix_created_timestamp: time,
  unix_edited_timestamp: edited,
  created_timestamp: String(time),
});
const history = [version(100), version(200), version(300)];

it("a policy's first version counts all that came before the next, its latest has no end", () => {
  expect(history.map((_, index) => acceptancePeriod(history, index))).toEqual([
    { start: "0", end: "200" },
    { start: "200", end: "300" },
    { start: "300" },
  ]);
});

it.each([
  ["its own edit", [version(100, 150), version(200)], 150],
  ["the second version, where it has none", history, "200"],
  ["nothing, where there was no edit", [version(100)], undefined],
])("the readers of a version are divided by %s", (_, versions, edit) => {
  expect(viewsPeriod(versions, 0)).toEqual({ since: 100, edit });
});
