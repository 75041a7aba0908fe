const styles = {
  day: { dateStyle: "medium" },
  time: { timeStyle: "short" },
  both: { dateStyle: "medium", timeStyle: "short" },
} as const;

/** Formats take long to make, and a long list needs one for every row. */
const formats = new Map<string, Intl.DateTimeFormat>();

/** A moment in the member's language and time zone. */
export function writtenTime(unixSeconds: number, part: keyof typeof styles): string {
  const locale = ZELTO.___.locale();
  const key = `${locale} ${part}`;
  const format = formats.get(key) ?? new Intl.DateTimeFormat(locale, styles[part]);
  formats.set(key, format);
  return format.format(unixSeconds * 1000);
}
