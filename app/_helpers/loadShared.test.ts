/*
 * Checks how calls that share a name are bundled into loads, which the test ends by hand.
 */
import { expect, it, vi } from "vitest";
import { loadShared } from "./loadShared";

it("runs once, and once more for all that asked meanwhile", async () => {
  const ends: (() => void)[] = [];
  const load = vi.fn(() => new Promise<void>((end) => ends.push(end)));
  const all = Promise.all(Array.from({ length: 40 }, () => loadShared("menu", load)));
  loadShared("counts", load);
  expect(load).toHaveBeenCalledTimes(2);
  ends[0]?.();
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  // The second entry belongs to "counts", so this ends the one load that the 39 later calls share.
  ends[2]?.();
  await all;
  loadShared("menu", load);
  expect(load).toHaveBeenCalledTimes(4);
});
