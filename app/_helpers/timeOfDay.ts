/** Minutes since midnight as "6:30 PM". */
export function writeTime(minutes: number): string {
  const hour = Math.floor(minutes / 60);
  return `${hour % 12 || 12}:${String(minutes % 60).padStart(2, "0")} ${hour < 12 ? "AM" : "PM"}`;
}

/** Reads such a time as minutes since midnight, also when it is written "6:30pm", "6 pm" or "18:30". */
export function readTime(text: string): number | undefined {
  const [, hours, minutes = "0", half] = /^\s*(\d{1,2})(?:[:.](\d{2}))?\s*(?:([ap])\.?m\.?)?\s*$/i.exec(text) ?? [];
  if (hours === undefined || Number(minutes) > 59) return undefined;
  const hour = Number(hours);
  if (!half) return hour < 24 ? hour * 60 + Number(minutes) : undefined;
  if (hour < 1 || hour > 12) return undefined;
  return ((hour % 12) + (half.toLowerCase() === "p" ? 12 : 0)) * 60 + Number(minutes);
}
