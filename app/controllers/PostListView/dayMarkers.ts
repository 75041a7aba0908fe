const day = 86_400_000;

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** A number is the index of the marker's name: 0 for everything before this week's Monday, 1 for Monday. */
export type Marker = "today" | 0 | 1 | 2 | 3 | 4 | 5 | 6;

/**
 * Returns a function that takes the times of the rows in Unix seconds, the newest first, and gives the marker that
 * belongs above the row. Each day of this week has a marker; all earlier days share one.
 */
export function dayMarkers(now = Date.now()): (time: number) => Marker | undefined {
  const today = midnight(now);
  /** Monday 1 to Sunday 7. */
  const weekday = new Date(now).getDay() || 7;
  let reached = -1;
  return (time) => {
    // Rounded: the day of a clock change is longer or shorter.
    const daysAgo = Math.min(Math.round((today - midnight(time * 1000)) / day), weekday);
    // Rows without a time belong to no day.
    if (!(daysAgo >= 0 && daysAgo > reached)) return undefined;
    reached = daysAgo;
    return daysAgo === 0 ? "today" : ((weekday - daysAgo) as Marker);
  };
}
