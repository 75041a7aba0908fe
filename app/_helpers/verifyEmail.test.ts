/*
 * Checks that a text has to be one address as a whole: quoted names and bracketed numbers pass,
 * while misplaced dots, bare spaces, one-letter endings and lists fail.
 */
import { expect, it } from "vitest";
import { verifyEmail } from "./verifyEmail";

it.each([
  ["a@b.co", true],
  ["ann.lee+x@mail.acme.example", true],
  ['"ann lee"@acme.example', true],
  ["ann@[10.0.0.1]", true],
  ["", false],
  ["nobody", false],
  ["ann@acme", false],
  ["ann@acme.e", false],
  ["ann.@acme.example", false],
  ["ann..lee@acme.example", false],
  ["ann lee@acme.example", false],
  ["ann@acme.example, bob@acme.example", false],
])("takes %j as an address: %s", (text, isAddress) => {
  expect(verifyEmail(text)).toBe(isAddress);
});
