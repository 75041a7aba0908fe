import { failureText, reasonFor, refusalIn } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";

const isDomLibraryRequest = (failure: unknown): failure is JQuery.jqXHR =>
  typeof failure === "object" && failure !== null && "responseText" in failure;

/**
 * The toast for what a member asked for in vain: the service's reason, or the next best words. It takes what a promise
 * rejects with, or a failed request of the DOM library. What was given up says nothing.
 */
export function tellFailure(failure: unknown): void {
  if (!isDomLibraryRequest(failure)) {
    if ((failure as Error | undefined)?.name !== "AbortError") errorMsg(failureText(failure));
    return;
  }
  // What the service says of a request of the DOM library is shown for all of them.
  const { status, statusText, responseText } = failure;
  if (statusText !== "abort" && !refusalIn(responseText)) errorMsg(reasonFor(status));
}
