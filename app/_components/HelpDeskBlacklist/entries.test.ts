/*
 * Checks which texts pass as an address or domain, that a hopeless text is rejected quickly, and
 * that entries come newest first.
 */
import { expect, test } from "vitest";
import { orderBlacklist, validateEmail } from "./entries";

test.each([
  ["a.b-c@mail.ex.com", true],
  ["ex.com", true],
  ["@ex.co.uk", true],
  [" a@b.co", false],
  ["a@b.co ", false],
  ["a@b.info", false],
  ["a@b.c", false],
  ["a+b@ex.com", false],
  ["a..b@ex.com", false],
  ["", false],
])("%j can be kept out: %s", (text, isValid) => {
  expect(validateEmail(text)).toBe(isValid);
});

// The closing "!" fits neither pattern, so the match must fail, and that is when nested
// repetitions would try every way of splitting the text.
test("a long text without an ending is judged at once", () => {
  const begun = performance.now();
  for (const sign of ["a", "a-", "a.", "a.aa"]) validateEmail(`${sign.repeat(60)}!`);
  expect(performance.now() - begun).toBeLessThan(50);
});

// Ids 2 and 10 tell numeric order from text order, where "10" precedes "2".
test("the latest entry comes first, however the list arrives", () => {
  const [old, recent] = [2, 10].map((email_id) => ({ email_id, email_address: "", type: "" }));
  if (!old || !recent) throw new Error();
  expect(orderBlacklist({ 10: recent, 2: old })).toEqual([recent, old]);
  expect(orderBlacklist([old, recent])).toEqual([recent, old]);
  expect(orderBlacklist([old, null])).toEqual([old]);
  expect(orderBlacklist(null)).toEqual([]);
});
