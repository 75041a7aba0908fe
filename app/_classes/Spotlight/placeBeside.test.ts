/*
 * Runs `placeBeside` on plain numbers and compares only the fields that a row names.
 */
import { expect, test } from "vitest";
import { placeBeside } from "./placeBeside";

const desktop = { width: 1300, height: 800 };
const box = { width: 350, height: 200 };

// The header's button has 1110 px to its left and 60 to its right, so left = 1110 - 350 - 100 =
// 660. In the narrow window 300 - 284 - 100 is negative, and the margin 8 counts.
test.each([
  ["an entry of the menu", { x: 0, y: 104, h: 33, w: 280 }, desktop, { side: "tutDeskRight", left: 310, top: 104 }],
  ["the header's button", { x: 1110, y: 8, h: 40, w: 130 }, desktop, { side: "tutDeskLeft", left: 660, top: 8 }],
  ["what reaches down to the edge", { x: 700, y: 54, h: 746, w: 600 }, desktop, { left: 250, top: "30%" }],
  [
    "what leaves a narrow side only",
    { x: 300, y: 54, h: 746, w: 600 },
    { width: 900, height: 800 },
    { left: 8, maxWidth: 284 },
  ],
])("the box beside %s is within the window", (_, hole, view, place) => {
  expect(placeBeside(hole, box, view)).toMatchObject(place);
});
