/*
 * Checks what becomes of null in an answer.
 */
import { expect, it } from "vitest";
import { readJson } from "./readJson";

it("reads null as undefined, at any depth, and keeps the key", () => {
  const answer = readJson<Record<string, unknown>>('{"name": null, "rooms": [null, {"icon": null, "count": 0}]}');
  // `toEqual` would pass without the undefined keys; the strict form fails if one is dropped.
  expect(answer).toStrictEqual({ name: undefined, rooms: [undefined, { icon: undefined, count: 0 }] });
  expect({ name: "Kim", ...answer }.name).toBeUndefined();
  expect(readJson("null")).toBeUndefined();
});
