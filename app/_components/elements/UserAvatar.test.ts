// @vitest-environment jsdom
import { expect, test } from "vitest";
import { initialsOf, pictureOfSize } from "./UserAvatar";

// The double space makes an empty word, which must add nothing. Letters keep their case, as
// capitals are left to the style sheet.
test.each([
  ["Jane Doe", "JD"],
  ["jane doe", "jd"],
  ["Mary  Ann Smith", "MAS"],
  ["", ""],
])("initials of %j", (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});

// An address that does not finish in a file ending stays unchanged.
test.each([
  ["https://cdn.test/a/b.png", 22, false, "https://cdn.test/a/b_22x22.png"],
  ["photo.large.jpg", 40, true, "photo.large_40c40.jpg"],
  ["/files/12", 40, true, "/files/12"],
  ["b.png?v=2", 40, true, "b.png?v=2"],
])("the picture %s at %d px", (address, size, crop, wanted) => {
  expect(pictureOfSize(address, size, crop)).toBe(wanted);
});
