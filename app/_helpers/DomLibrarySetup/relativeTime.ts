const steps: [unit: Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ["year", 31_536_000],
  ["month", 2_592_000],
  ["day", 86_400],
  ["hour", 3600],
  ["minute", 60],
];

interface Formats {
  relative: Intl.RelativeTimeFormat;
  exact: Intl.DateTimeFormat;
}

const formats = new Map<string, Formats>();

/** Formats take long to make, and a long list needs them for every row. */
function formatsOf(locale: string): Formats {
  const made = formats.get(locale) ?? {
    relative: new Intl.RelativeTimeFormat(locale, { numeric: "auto" }),
    exact: new Intl.DateTimeFormat(locale, { dateStyle: "medium", timeStyle: "short" }),
  };
  formats.set(locale, made);
  return made;
}

/** "3 minutes ago", in the member's language. */
export function relativeTime(unixSeconds: number, locale: string, now = Date.now()): string {
  const { relative } = formatsOf(locale);
  const distance = unixSeconds - now / 1000;
  const step = steps.find(([, length]) => Math.abs(distance) >= length);
  if (!step) return relative.format(0, "second");
  const [unit, seconds] = step;
  return relative.format(Math.trunc(distance / seconds), unit);
}

const started = "data-relative-time";

function show(element: Element): void {
  const time = Number(element.getAttribute("datetime"));
  if (!time) return;
  const locale = ZELTO.___.locale();
  element.textContent = relativeTime(time, locale);
  element.setAttribute("title", formatsOf(locale).exact.format(time * 1000));
}

/** Shows an element's `datetime`, Unix seconds, as the time since then, and keeps it up to date. */
export function startRelativeTime(element: Element): void {
  element.setAttribute(started, "");
  show(element);
}

// One clock for the whole page: it updates the elements that are still in the page.
setInterval(() => document.querySelectorAll(`[${started}]`).forEach(show), 60_000);
