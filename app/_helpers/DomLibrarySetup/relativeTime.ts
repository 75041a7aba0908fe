import { writtenTime } from "../writtenTime";

const steps: [unit: Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ["year", 31_536_000],
  ["month", 2_592_000],
  ["day", 86_400],
  ["hour", 3600],
  ["minute", 60],
];

/** Formats take long to make, and a long list needs one for every row. */
const formats = new Map<string, Intl.RelativeTimeFormat>();

function formatOf(locale: string): Intl.RelativeTimeFormat {
  const format = formats.get(locale) ?? new Intl.RelativeTimeFormat(locale, { numeric: "auto" });
  formats.set(locale, format);
  return format;
}

/** "3 minutes ago", in the member's language. */
export function relativeTime(unixSeconds: number, locale: string, now = Date.now()): string {
  const format = formatOf(locale);
  const distance = unixSeconds - now / 1000;
  const step = steps.find(([, length]) => Math.abs(distance) >= length);
  if (!step) return format.format(0, "second");
  const [unit, seconds] = step;
  return format.format(Math.trunc(distance / seconds), unit);
}

const started = "data-relative-time";

function show(element: Element): void {
  const time = Number(element.getAttribute("datetime"));
  if (!time) return;
  element.textContent = relativeTime(time, ZELTO.___.locale());
  element.setAttribute("title", writtenTime(time, "both"));
}

/** Shows an element's `datetime`, Unix seconds, as the time since then, and keeps it up to date. */
export function startRelativeTime(element: Element): void {
  element.setAttribute(started, "");
  show(element);
}

// One clock for the whole page: it updates the elements that are still in the page.
setInterval(() => document.querySelectorAll(`[${started}]`).forEach(show), 60_000);
