// @vitest-environment jsdom
import type { Person } from "app/types/people";
import { afterEach, expect, it, vi } from "vitest";
import { contactMember } from "./contactMember";
import { flags } from "./y/platform";

/**
 * One mock serves both rows, so its count is cleared inside the test before each call.
 */
const loadInMember = vi.fn();
/**
 * The address carries a "?cc=" of its own. In the expected letter its "?" and "=" come out as %3F
 * and %3D, so they stay part of the recipient and add no copy.
 */
const member = { user_id: 5, email: "ann+x@acme.test?cc=all@acme.test" } as Person;

afterEach(() => vi.unstubAllGlobals());

it.each([
  [1, 1, []],
  [0, 0, [["mailto:ann+x@acme.test%3Fcc%3Dall@acme.test?subject=&body=", "_blank", "noopener"]]],
] as const)("with %i forms for private posts it begins %i of them, else a letter", (hasPM, begun, letters) => {
  const open = vi.fn();
  vi.stubGlobal("open", open);
  vi.stubGlobal("ZELTO", { privateMessages: { loadInMember } });
  loadInMember.mockClear();
  flags.hasPM = hasPM;
  contactMember(member);
  expect(loadInMember).toHaveBeenCalledTimes(begun);
  expect(open.mock.calls).toEqual(letters);
});
