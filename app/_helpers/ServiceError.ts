/** What a member reads when the service gave no reason of its own. */
export function reasonFor(status: number): string {
  const phrases: Record<number, string> = { 0: "weak_network_signal", 405: "err_removed", 429: "requests_throttled" };
  // The very first requests can fail: there are no phrases yet.
  return window.ZELTO?.___?.t(phrases[status] ?? "encountered_error") ?? "Something went wrong. Please try again.";
}

/** The service's own words for a refusal. A body in any other form has nothing that a member could read. */
export function refusalIn(body = ""): string {
  try {
    const [{ message, zelto_message }] = JSON.parse(body).errors;
    return [message, zelto_message].filter((text) => typeof text === "string" && text).join(" - ");
  } catch {
    return "";
  }
}

/** What a member reads of a failed request of the DOM library or of an upload. An upload that never began has no request. */
export const requestFailureText = ({ responseText = "", status = 200 }: Partial<XMLHttpRequest | JQuery.jqXHR> = {}) =>
  refusalIn(responseText) || reasonFor(status);

/** A request that failed. Its message can be shown to the member. */
export class ServiceError extends Error {
  override readonly name = "ServiceError";
  /** 0 when no answer came. */
  readonly status: number;
  /** What the service answered, parsed; callers read further fields (`file_error`) from it. */
  readonly body: unknown;

  constructor(message = "", status = 0, body?: unknown) {
    super(message || reasonFor(status));
    this.status = status;
    this.body = body;
  }
}

/**
 * The words for any failure that a member can read. An unexpected answer may cause an error in the code that reads it,
 * whose own message would mean nothing to the member.
 */
export function failureText(failure: unknown): string {
  if (failure instanceof DOMException) return reasonFor(0);
  return failure instanceof Error && !(failure instanceof TypeError) ? failure.message : reasonFor(200);
}

export const statusOf = (failure: unknown): number => (failure instanceof ServiceError ? failure.status : 0);

/** Says that the member lacks a right. Undefined for other failures, where another try may help. */
export const lackOfRight = (failure: unknown) => (statusOf(failure) === 405 ? reasonFor(405) : undefined);

/** Whether the service refused for good: the same request would be refused again. */
export function isRefusal(failure: unknown): boolean {
  const status = statusOf(failure);
  return status === 506 || (status >= 400 && status < 500 && status !== 429);
}
