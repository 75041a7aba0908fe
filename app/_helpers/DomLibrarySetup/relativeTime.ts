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

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** "3 minutes ago", in the member's language. "Yesterday" ends at midnight, like every day. */
export function relativeTime(unixSeconds: number, locale: string, now = Date.now()): string {
  const format = formatOf(locale);
  const distance = unixSeconds - now / 1000;
  const step = steps.find(([, length]) => Math.abs(distance) >= length);
  if (!step) return format.format(0, "second");
  const [unit, seconds] = step;
  const days = (midnight(unixSeconds * 1000) - midnight(now)) / 86_400_000;
  // Rounded: the day of a clock change is longer or shorter.
  return format.format(unit === "day" ? Math.round(days) : Math.trunc(distance / seconds), unit);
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
