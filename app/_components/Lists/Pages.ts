import { Latest } from "app/_helpers/visit";

export interface Page<Item> {
  items: Item[];
  /** Whether the service may have more. */
  hasMore: boolean;
}

interface Source<Item> {
  /** Asks for what follows the first `offset` items. */
  load(offset: number, signal: AbortSignal): Promise<Page<Item>>;
  /** Items that move between two pages come twice: the later record counts, at the earlier place. */
  keyOf(item: Item): string | number;
}

export interface PagesState<Item> {
  items: Item[];
  isLoading: boolean;
  hasMore: boolean;
  /** A failed page is no end: `next` asks for it again. */
  failure?: Error;
}

/**
 * A list that comes page by page, one request at a time. Screens read it through `usePages`; actions can hold one and
 * write its state into their slice.
 */
export class Pages<Item> {
  state: PagesState<Item> = { items: [], isLoading: false, hasMore: true };
  private readonly source: Source<Item>;
  private readonly listeners = new Set<() => void>();
  private readonly asking = new Latest();

  constructor(source: Source<Item>) {
    this.source = source;
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  private change(changes: Partial<PagesState<Item>>): void {
    this.state = { ...this.state, ...changes };
    for (const listener of this.listeners) listener();
  }

  /** The next page, unless one is on its way or there is none. */
  async next(): Promise<void> {
    if (!this.state.isLoading && this.state.hasMore) await this.ask(this.state.items);
  }

  /** All anew: what is shown stays until the first page is there. */
  async reload(): Promise<void> {
    await this.ask([]);
  }

  /** Nobody looks at the list any more. */
  end(): void {
    this.asking.end();
  }

  private async ask(before: Item[]): Promise<void> {
    const signal = this.asking.next();
    this.change({ isLoading: true, failure: undefined });
    try {
      const { items, hasMore } = await this.source.load(before.length, signal);
      if (signal.aborted) return;
      const byKey = new Map([...before, ...items].map((item) => [this.source.keyOf(item), item]));
      this.change({ items: [...byKey.values()], hasMore, isLoading: false });
    } catch (failure) {
      if (!signal.aborted) this.change({ isLoading: false, failure: failure as Error });
    }
  }
}
