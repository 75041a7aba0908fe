import { expect, test } from "vitest";
import { DropdownValues } from "./DropdownValues";

test.each([
  [["In Progress", "Done"], "In%20Progress,Done"],
  [["Yes, please", "No"], "Yes%2C%20please,No"],
  [["Ver. 2.0 (beta)!"], "Ver\\.%202\\.0%20\\(beta\\)\\!"],
  [["", "Low", "50% off", "Café"], ",Low,50%25%20off,Caf%C3%A9"],
])("%j is stored as %s and read back", (choices, stored) => {
  expect(DropdownValues.write(choices)).toBe(stored);
  expect(DropdownValues.read(stored)).toEqual(choices);
});

test("plain lists read as they stand", () => {
  expect(DropdownValues.read("Open,In Progress,50% off")).toEqual(["Open", "In Progress", "50% off"]);
  expect(DropdownValues.decode("In%20Review\\")).toBe("In Review");
});
