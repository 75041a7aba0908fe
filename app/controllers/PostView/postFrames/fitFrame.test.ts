/*
 * Checks that a frame shrinks to the available width, and keeps its scale only when that is passed
 * in again.
 */
import { expect, it } from "vitest";
import { fitFrame } from "./fitFrame";

it("scales down what is too wide, and stays at that", () => {
  const wide = fitFrame({ width: 1200, height: 300 }, 600);
  expect(wide).toMatchObject({ boxHeight: 150, scale: 0.5, frame: { width: "1200px", transform: "scale(0.5)" } });
  // 400 would fit, yet the earlier scale of 0.5 makes 100 into 50.
  expect(fitFrame({ width: 400, height: 100 }, 600, wide.scale)).toEqual({
    boxHeight: 50,
    scale: 0.5,
    frame: { height: "100px" },
  });
  expect(fitFrame({ width: 400, height: 100 }, 600)).toEqual({
    boxHeight: 100,
    frame: { width: "400px", height: "100px" },
  });
});
