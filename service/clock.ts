/**
 * The service's time, in Unix seconds. Tests stop it or move it, and everything that takes time (a video, a deployment)
 * follows.
 */
export class Clock {
  private fixed: number | null = null;
  private advanced = 0;

  now(): number {
    return this.fixed ?? Math.floor(Date.now() / 1000) + this.advanced;
  }

  set(change: { now?: number | null; advance?: number }): void {
    if (change.now !== undefined) {
      this.fixed = change.now;
      this.advanced = 0;
    }
    if (change.advance === undefined) return;
    if (this.fixed === null) this.advanced += change.advance;
    else this.fixed += change.advance;
  }
}
