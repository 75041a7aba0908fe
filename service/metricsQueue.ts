/** How often the service says "not yet" before it gives the figures of a time frame. */
export class MetricsQueue {
  private readonly asked = new Map<string, number>();
  private readonly pendingAnswers: number;

  constructor(pendingAnswers = 1) {
    this.pendingAnswers = pendingAnswers;
  }

  isPending(timeFrame: string): boolean {
    const asked = this.asked.get(timeFrame) ?? 0;
    this.asked.set(timeFrame, asked + 1);
    return asked < this.pendingAnswers;
  }
}
