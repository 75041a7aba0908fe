// @vitest-environment jsdom
import { expect, test } from "vitest";
import { extractEmailAddress } from "./inboundHelpDeskBlacklistActions";

test.each([
  ['{"inbound_email_address":"help@org.com"}', "help@org.com"],
  ["{}", ""],
  ["null", ""],
  ["help@org.com", ""],
  [undefined, ""],
])("a folder with %s is written to at %j", (meta, address) => {
  expect(extractEmailAddress(meta)).toBe(address);
});
