import { createAnswers } from "./app.ts";
import type { Service } from "./service.ts";

/** For tests: sends a request as a member directly to the service. Resolves with the status and the answer. */
export async function askAs(
  service: Service,
  user: string,
  method: string,
  path: string,
  /** The fields of a form, or a text as it is. */
  sent?: Record<string, string> | string,
) {
  const member = [...service.organisation.members.values()].find(({ alias }) => alias === user);
  if (!member) throw new Error(`Nobody is called ${user}`);
  const { shared_key, session_key } = service.sessions.start(member);
  const headers = { yv: "4", "x-zelto-shared-key": shared_key, "x-zelto-session-key": session_key };
  const body = typeof sent === "object" ? new URLSearchParams(sent) : sent;
  const response = await createAnswers(service)(path, true)?.(
    new Request(`http://local${path}`, { method, headers, body }),
  );
  return { status: response?.status, ...(await response?.json()) };
}
