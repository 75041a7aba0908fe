const day = 86_400_000;

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** Index in the marker names: 0 stands for everything before this week's Monday. */
export type Marker = "today" | 0 | 1 | 2 | 3 | 4 | 5 | 6;

/**
 * Says before which rows a marker stands: rows come newest first, each day of this week has its marker, and so has all
 * before it together. Times are Unix seconds.
 */
export function dayMarkers(now = Date.now()): (time: number) => Marker | undefined {
  const today = midnight(now);
  /** Monday 1 to Sunday 7. */
  const weekday = new Date(now).getDay() || 7;
  let reached = -1;
  return (time) => {
    // Rounded: the day of a clock change is longer or shorter.
    const daysAgo = Math.min(Math.round((today - midnight(time * 1000)) / day), weekday);
    if (daysAgo < 0 || daysAgo <= reached) return undefined;
    reached = daysAgo;
    return daysAgo === 0 ? "today" : ((weekday - daysAgo) as Marker);
  };
}
