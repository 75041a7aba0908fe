import { authHandler, getAuthHeaders, getMainDomain } from "app/_helpers/auth";
import { takeEarly } from "app/_helpers/headStart";
import { readJson } from "app/_helpers/readJson";
import { ServiceError } from "app/_helpers/ServiceError";
import { isOwnPage } from "app/_helpers/storedPages";
import { mayCarryKeys, withoutKeys } from "app/_helpers/trustedHosts";

/**
 * Waits for a step of a request. Turns its failure into a `ServiceError` where there is no network, or where the
 * connection was cut off in the middle of an answer.
 */
async function reached<Result>(step: Promise<Result>, { signal }: RequestInit): Promise<Result> {
  try {
    return await step;
  } catch (failure) {
    // If the caller ended the request, the caller's own reason is thrown.
    signal?.throwIfAborted();
    throw failure instanceof TypeError ? new ServiceError() : failure;
  }
}

async function send(path: string, options: RequestInit): Promise<Response> {
  const address = /^https?:\/\//i.test(path) ? path : getMainDomain() + path;
  const session = mayCarryKeys(address) ? getAuthHeaders() : withoutKeys(getAuthHeaders());
  const headers = { ...session, "x-brevanta-native": "yes", "X-Requested-With": "XMLHttpRequest" };
  // The caller's own headers replace the whole set.
  const isRead = (options.method ?? "GET") === "GET" && options.cache === undefined;
  const early = isRead ? takeEarly(address, session) : undefined;
  const response = await reached(early ?? fetch(address, { headers, ...options }), options);
  if (!isRead || !response.headers.get("Content-Type")?.includes("html")) return response;
  const text = await reached(response.clone().text(), options);
  return isOwnPage(text) ? send(path, { ...options, cache: "reload" }) : response;
}

/**
 * Reads the JSON of an answer. A page in place of JSON does not come from the service: a hotel's network may want its
 * own sign-in first.
 */
async function read(response: Response, options: RequestInit): Promise<unknown> {
  const text = await reached(response.text(), options);
  if (text.trim() === "") return undefined;
  try {
    return readJson(text);
  } catch {
    throw new ServiceError("", response.status);
  }
}

/**
 * Resolves with the JSON whatever the status, except for 401, 405 and 429. It is for callers that read a refusal's
 * body; all others use `requestOrThrow`.
 */
export async function request<Answer = unknown>(path: string, options: RequestInit = {}): Promise<Answer> {
  return (await read(authHandler(await send(path, options)), options)) as Answer;
}

export interface Refusal {
  error?: unknown;
  errors?: unknown;
}

const isFilled = (value: unknown) =>
  typeof value === "object" && value !== null ? Object.keys(value).length > 0 : Boolean(value);

/** The service's own words, in either of its two forms. */
export function refusalText({ error, errors }: Refusal): string | undefined {
  const [first] = Array.isArray(errors) ? errors : [];
  const text = typeof error === "string" && error ? error : (first?.zelto_message ?? first?.message);
  return typeof text === "string" ? text : undefined;
}

/**
 * Reads or changes something on the service. Rejects with a `ServiceError` when it refused: a status that is not 2xx,
 * or an answer with `error` or `errors` in it. An empty answer resolves with undefined.
 */
export async function requestOrThrow<Answer = unknown>(path: string, options: RequestInit = {}): Promise<Answer> {
  const response = await send(path, options);
  const body = await read(response, options).catch((failure) => {
    if (response.ok) throw failure;
  });
  const answer: Refusal = typeof body === "object" && body !== null ? body : {};
  const refused = () => new ServiceError(refusalText(answer), response.status, body);
  try {
    authHandler(response);
  } catch {
    throw refused();
  }
  if (!response.ok || isFilled(answer.error) || isFilled(answer.errors)) throw refused();
  return body as Answer;
}
