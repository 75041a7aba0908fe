import { requestOrThrow } from "app/_helpers/request";
import type { HelpDeskBlacklistEntry } from "app/types/tickets";
import { type Entries, orderBlacklist } from "./entries";

/** Every answer brings the whole list. */
async function makeRequest(path: string, options?: RequestInit): Promise<HelpDeskBlacklistEntry[]> {
  const answer = await requestOrThrow<{ blacklist?: Entries } | undefined>(`${path}/blacklist.json`, options);
  return orderBlacklist(answer?.blacklist);
}

export const getBlacklist = () => makeRequest("");

export const addEmail = (email: string) => makeRequest("/add/1", { method: "POST", body: JSON.stringify({ email }) });

export const removeEmail = (email_id: number) =>
  makeRequest("/remove/1", { method: "DELETE", body: JSON.stringify({ email_id }) });
