import dayjs, { type Dayjs } from "dayjs";

function isDayFirst(locale?: string): boolean {
  const parts = new Intl.DateTimeFormat(locale).formatToParts().map(({ type }) => type);
  return parts.indexOf("day") < parts.indexOf("month");
}

/**
 * Reads a day as members type it, and gives its midnight; undefined for a text that names none. In a date with dots the
 * day comes first. In others it comes first if the member's device writes dates that way.
 */
export function readDay(text: string, locale?: string): Dayjs | undefined {
  const [, one, sign, two, year] = /^\s*(\d{1,2})([./-])(\d{1,2})\2(\d{4}|\d\d)\s*$/.exec(text) ?? [];
  if (!year) {
    const day = dayjs(text).startOf("day");
    // Browsers assume the year 2001 for a text without a year.
    return /\d{4}/.test(text) && day.isValid() ? day : undefined;
  }
  const [first, second] = [Number(one), Number(two)];
  const startsWithDay = second <= 12 && (first > 12 || sign === "." || isDayFirst(locale));
  const [date, month] = startsWithDay ? [first, second] : [second, first];
  const day = dayjs(new Date(year.length === 2 ? 2000 + Number(year) : Number(year), month - 1, date));
  // A date such as 31 February would become a day in March.
  return day.month() === month - 1 && day.date() === date ? day : undefined;
}
