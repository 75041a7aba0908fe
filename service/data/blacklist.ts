import type { HelpDeskBlacklistEntry } from "../../app/types/tickets.ts";

export const blacklistEntry = (email_id: number, email_address: string): HelpDeskBlacklistEntry => ({
  email_id,
  email_address,
  type: /^[^@]+@/.test(email_address) ? "email" : "domain",
});

export const createBlacklist = () =>
  ["@spam.test", "ads@x.test"].map((address, place) => blacklistEntry(place + 1, address));
