/*
 * Checks which texts count as phone numbers or addresses, then runs splitting and filtering
 * together on a copied list of recipients.
 */
import { expect, it } from "vitest";
import { isAddress, isPhone, piecesOf, withoutBrackets } from "./addresses";

it.each([
  ["212-555-0147", true],
  ["(212)555.0147", true],
  ["+2125550147", true],
  ["+4722334455", true],
  ["21255", false],
  ["555-0147", false],
  ["call 212-555-0147", false],
])("takes %s for a phone number: %s", (text, expected) => expect(isPhone(text)).toBe(expected));

it.each([
  ["ann@acme.test", true],
  ["mailto:ann@acme.test", true],
  ["ann@acme", false],
  ["@acme.test", false],
  ["", false],
])("can write to %s: %s", (text, expected) => expect(isAddress(text)).toBe(expected));

it("finds the addresses in what a mail program copies", () => {
  // Splitting also yields "Ann", "Lee" and empty pieces where two separators meet, and the filter
  // has to drop them.
  const pieces = piecesOf(withoutBrackets("Ann Lee <ann@x.test>; bob@x.test,\ncid@x.test"));
  expect(pieces.filter(isAddress)).toEqual(["ann@x.test", "bob@x.test", "cid@x.test"]);
});
