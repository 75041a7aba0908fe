import dayjs, { type Dayjs } from "dayjs";

function isDayFirst(locale?: string): boolean {
  const parts = new Intl.DateTimeFormat(locale).formatToParts().map(({ type }) => type);
  return parts.indexOf("day") < parts.indexOf("month");
}

/**
 * A day as members type it; undefined for a text that names none. With dots the day comes first everywhere, else where
 * the member's device writes it first.
 */
export function readDay(text: string, locale?: string): Dayjs | undefined {
  const [, one, sign, two, year] = /^\s*(\d{1,2})([./-])(\d{1,2})\2(\d{4}|\d\d)\s*$/.exec(text) ?? [];
  if (!year) {
    const day = dayjs(text);
    // Where a text names no year, browsers take 2001.
    return /\d{4}/.test(text) && day.isValid() ? day : undefined;
  }
  const [first, second] = [Number(one), Number(two)];
  const startsWithDay = second <= 12 && (first > 12 || sign === "." || isDayFirst(locale));
  const [date, month] = startsWithDay ? [first, second] : [second, first];
  const day = dayjs(new Date(year.length === 2 ? 2000 + Number(year) : Number(year), month - 1, date));
  // There is no 31 February.
  return day.month() === month - 1 && day.date() === date ? day : undefined;
}
