/*
 * Checks which addresses count as shown, and that `withShown` adds a hidden one and removes a
 * shown one.
 */
import { expect, it } from "vitest";
import { shownAddresses, withShown } from "./addresses";

const settings = {
  addresses: [
    { email_id: 51, email: "a@acme.test", valid: 1 as const },
    { email_id: 52, email: "b@acme.test", valid: 1 as const },
  ],
  // The service sends some ids as text.
  show_on_profile: ["52"] as unknown as number[],
};

it("compares ids of both forms", () => {
  expect(shownAddresses(settings)).toEqual(["b@acme.test"]);
  // Id 51 is added after "52", yet the result follows the order of `addresses`.
  expect(shownAddresses(withShown(settings, "a@acme.test"))).toEqual(["a@acme.test", "b@acme.test"]);
  expect(shownAddresses(withShown(settings, "b@acme.test"))).toEqual([]);
  expect(withShown(settings, "c@acme.test")).toBe(settings);
});
