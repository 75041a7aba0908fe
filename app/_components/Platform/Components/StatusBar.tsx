/**
 * Turns a build status into a bar whose width and colour both follow from one percentage. A status
 * outside the table counts as 0.
 */
const percentOf: Record<string, number> = { creating: 35, processing: 50, error: 5, ready: 100, deleted: 5 };

export const green = "#27c527";
export const red = "#d92b27";

/**
 * Both bounds are exclusive: 100 is green, 50 and 35 are orange, 5 is red.
 */
function colourOf(percent: number): string {
  if (percent > 66) return green;
  return percent > 33 ? "#f26f3a" : red;
}

/** How far the service is with building an app. */
export default function StatusBar({ status }: { status: string }) {
  const percent = percentOf[status] ?? 0;
  return (
    <div className="platform-status" role="img" aria-label={status} title={status}>
      <div style={{ width: `${percent}%`, background: colourOf(percent) }} />
    </div>
  );
}
