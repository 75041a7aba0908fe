import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import type { HelpDeskBlacklistEntry } from "app/types/tickets";
import { orderBlacklist } from "./entries";

/** Every answer brings the whole list. */
async function makeRequest(path: string, options?: RequestInit): Promise<HelpDeskBlacklistEntry[]> {
  const answer = await requestOrThrow<{ blacklist?: unknown } | undefined>(`${path}/blacklist.json`, options);
  // An answer about something else must not look like an empty list.
  if (answer?.blacklist === undefined) throw new ServiceError("", 200);
  return orderBlacklist(answer.blacklist);
}

export const getBlacklist = () => makeRequest("");

export const addEmail = (email: string) => makeRequest("/add/1", { method: "POST", body: JSON.stringify({ email }) });

export const removeEmail = (email_id: number) =>
  makeRequest("/remove/1", { method: "DELETE", body: JSON.stringify({ email_id }) });
