import { authHandler, getAuthHeaders, getMainDomain } from "app/_helpers/auth";
import { ServiceError } from "app/_helpers/ServiceError";
import { mayCarryKeys, withoutKeys } from "app/_helpers/trustedHosts";

function send(path: string, options: RequestInit): Promise<Response> {
  const address = /^https?:\/\//i.test(path) ? path : getMainDomain() + path;
  const session = mayCarryKeys(address) ? getAuthHeaders() : withoutKeys(getAuthHeaders());
  const headers = { ...session, "X-Brevanta-Native": "yes", "X-Requested-With": "XMLHttpRequest" };
  // The caller's own headers replace the whole set.
  return fetch(address, { headers, ...options });
}

/**
 * Reads from the service. Resolves with the JSON whatever the status, but for 401, 405 and 429: look at the answer's
 * `error` before you call it a success. To change something use `requestOrThrow`.
 */
export async function request<Answer = unknown>(path: string, options: RequestInit = {}): Promise<Answer> {
  return authHandler(await send(path, options)).json();
}

interface Refusal {
  error?: unknown;
  errors?: unknown;
}

const isFilled = (value: unknown) =>
  typeof value === "object" && value !== null ? Object.keys(value).length > 0 : Boolean(value);

/** The service's own words, as its two families of answers carry them. */
function refusalText({ error, errors }: Refusal): string | undefined {
  const [first] = Array.isArray(errors) ? errors : [];
  const text = typeof error === "string" && error ? error : (first?.zelto_message ?? first?.message);
  return typeof text === "string" ? text : undefined;
}

/**
 * Changes something on the service. The same request as `request`, but a refused change rejects with a `ServiceError`:
 * a status that is not 2xx, or an answer with `error` or `errors` in it.
 */
export async function requestOrThrow<Answer = unknown>(path: string, options: RequestInit = {}): Promise<Answer> {
  const response = await send(path, options);
  const body: unknown = await response.json().catch((failure: Error) => {
    if (response.ok) throw failure;
  });
  const answer: Refusal = typeof body === "object" && body !== null ? body : {};
  const refused = () => new ServiceError(refusalText(answer) ?? response.statusText, response.status, body);
  try {
    authHandler(response);
  } catch {
    throw refused();
  }
  if (!response.ok || isFilled(answer.error) || isFilled(answer.errors)) throw refused();
  return body as Answer;
}
