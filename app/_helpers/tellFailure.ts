import { failureText, reasonFor, refusalIn } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";

const isDomLibraryRequest = (failure: unknown): failure is JQuery.jqXHR =>
  typeof failure === "object" && failure !== null && "statusText" in failure;

/**
 * Shows a toast for something that a member asked for and that failed: the service's reason, or the next best words. It
 * takes the reason of a rejected promise, or a failed request of the DOM library. Requests that were given up show
 * nothing.
 */
export function tellFailure(failure: unknown): void {
  if (!isDomLibraryRequest(failure)) {
    if ((failure as Error | undefined)?.name !== "AbortError") errorMsg(failureText(failure));
    return;
  }
  // The service's own reason for refusing a request of the DOM library is shown already, by the handler for all of
  // them.
  const { status, statusText, responseText } = failure;
  if (statusText !== "abort" && !refusalIn(responseText)) errorMsg(reasonFor(status));
}
