interface Subscriber {
  field: string;
  args: Record<string, unknown>;
  isWanted(value: unknown): boolean;
  receive(value: unknown): void;
}

/** Passes events on to the GraphQL subscriptions that wait for them. */
export class PubSub {
  private readonly subscribers = new Set<Subscriber>();

  /**
   * Reaches every subscriber of the field whose arguments agree; an argument that the subscriber left out agrees with
   * all values.
   */
  publish(field: string, args: Record<string, unknown>, value: unknown): void {
    for (const subscriber of this.subscribers) {
      const agrees = Object.entries(subscriber.args).every(
        ([name, wanted]) => !(name in args) || args[name] === wanted,
      );
      if (subscriber.field === field && agrees && subscriber.isWanted(value)) subscriber.receive({ [field]: value });
    }
  }

  /** The values of a field as they are published, until the subscriber ends the iteration. */
  subscribe(
    field: string,
    args: Record<string, unknown>,
    isWanted: Subscriber["isWanted"] = () => true,
  ): AsyncIterableIterator<unknown> {
    const waiting: unknown[] = [];
    let wake = () => {};
    let ended = false;
    const subscriber: Subscriber = {
      field,
      args,
      isWanted,
      receive(value) {
        waiting.push(value);
        wake();
      },
    };
    this.subscribers.add(subscriber);
    const end = async () => {
      ended = true;
      this.subscribers.delete(subscriber);
      wake();
      return { done: true as const, value: undefined };
    };
    return {
      async next() {
        while (waiting.length === 0 && !ended) {
          await new Promise<void>((resolve) => {
            wake = resolve;
          });
        }
        return ended ? { done: true, value: undefined } : { done: false, value: waiting.shift() };
      },
      return: end,
      throw: end,
      [Symbol.asyncIterator]() {
        return this;
      },
    };
  }
}
