import { takeEarly } from "app/_helpers/headStart";
import { readJson } from "app/_helpers/readJson";
import { refusalIn, requestFailureText } from "app/_helpers/ServiceError";
import { mayCarryKeys, withoutKeys } from "app/_helpers/trustedHosts";
import { errorMsg } from "app/_helpers/y/feedback";
import { getAuthHeaders, getFromTempStore, reload, tellRefusal, tempStore } from "app/_helpers/y/session";
import jQuery from "jquery";

/**
 * Whether a request may carry the session's keys. A path leads to the app's own service, even if a shell adds the host
 * later.
 */
function isTrusted(address = ""): boolean {
  if (!URL.canParse(address, location.href)) return false;
  const { host, href } = new URL(address, location.href);
  return host === location.host || mayCarryKeys(href);
}

jQuery.ajaxSetup({
  headers: getAuthHeaders(),
  // Sends the present keys, not those that were there when the page started. A request with a `beforeSend` of its own
  // still sends the latter.
  beforeSend(request, { url }) {
    const headers = isTrusted(url) ? getAuthHeaders() : withoutKeys(getAuthHeaders());
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  },
});

// The service answers with JSON or with nothing. Any other page comes from a network in between, and must not pass for
// "done".
jQuery.ajaxSetup({
  dataType: "json",
  converters: { "text json": (text: string) => (text.trim() ? readJson(text) : undefined) },
});

declare global {
  namespace JQuery {
    interface AjaxSettings {
      /** Ends the request, as it does for `fetch`. None of its callbacks runs then. */
      signal?: AbortSignal;
    }
  }
}

jQuery.ajaxPrefilter((settings, _given, request) => {
  const { signal } = settings;
  if (!signal) return;
  for (const step of ["success", "error", "complete"] as const) {
    const steps = [settings[step] ?? []].flat() as ((...values: unknown[]) => void)[];
    settings[step] = steps.map(
      (run) =>
        function (this: unknown, ...values: unknown[]) {
          if (!signal.aborted) run.apply(this, values);
        },
    ) as never;
  }
  const end = () => void request.abort();
  signal.addEventListener("abort", end, { once: true });
});

jQuery.ajaxPrefilter((settings) => {
  if (!isTrusted(settings.url)) settings.headers = withoutKeys({ ...settings.headers } as Record<string, string>);
});

jQuery.ajaxTransport("json", ({ url = "", type }) => {
  const early = type === "GET" ? takeEarly(url, getAuthHeaders()) : undefined;
  if (!early) return undefined;
  return {
    send(_headers, done) {
      early
        .then(async (response) =>
          done(response.status, response.statusText as JQuery.Ajax.TextStatus, { text: await response.text() }),
        )
        .catch(() => done(0, "error"));
    },
    abort() {},
  };
});

const handled = new WeakSet<JQuery.jqXHR>();

/** For a caller's own error callback that tells the member everything: nothing else is shown or done then. */
export const markHandled = (request: JQuery.jqXHR): void => {
  handled.add(request);
};

const startedAnew = "brevantaStartedAnew";

const hasJustStarted = () => Date.now() - Number(getFromTempStore(startedAnew) || 0) < 10_000;

/**
 * Whether the app starts anew after a refusal, because the session has ended. The address must stay as it is then:
 * members go on there after signing in.
 */
export const startsAnew = (status: number): boolean => status === 401 && !hasJustStarted();

/** If the app has only just started, something answers 401 for good, and the page would reload for ever. */
function startAnewOnce(): void {
  if (hasJustStarted()) return;
  tempStore(startedAnew, Date.now());
  const home = shellHome();
  if (home) location.assign(home);
  else reload();
}

/** The shells have a start page of their own. */
const shellHome = () => String(getFromTempStore("brevantaNativeHome") || "");

const lastRetry = 5;

/** Status 506: the service is busy, and its own page sends the member back after a while. */
function retry(): void {
  const count = Number(/retry=(\d+)/.exec(location.href)?.[1] ?? 1);
  if (count >= lastRetry) return;
  errorMsg(`There was an error. Retry (${count} of ${lastRetry})`);
  setTimeout(() => location.assign(shellHome() || `/error?retry=${count}`), count * 2000);
}

/** The words for a pane that tells of its failed request itself. No toast repeats them. */
export function failureInPlace(request: JQuery.jqXHR): string {
  // A session that has ended concerns the whole page, not one pane.
  if (request.status !== 401 && request.status !== 506) markHandled(request);
  return requestFailureText(request);
}

/** Every failed request of the DOM library comes here, after the caller's own error callback. */
export function globalAjaxErrorHandler(
  _event: unknown,
  request: JQuery.jqXHR,
  { url = "" }: JQuery.AjaxSettings,
  error: string,
): void {
  if (handled.has(request) || /pulse|http:/.test(url) || error === "abort") return;
  if (tellRefusal(request.status)) return;
  switch (request.status) {
    case 401:
      // The keys stay: the next start finds out whether they are still valid.
      startAnewOnce();
      break;
    case 506:
      retry();
      break;
    default: {
      const refusal = refusalIn(request.responseText);
      if (refusal) errorMsg(refusal);
    }
  }
}

jQuery(document).on("ajaxError", globalAjaxErrorHandler as never);
