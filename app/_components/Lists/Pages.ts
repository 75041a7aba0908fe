import { Latest } from "app/_helpers/visit";

export interface Page<Item> {
  items: Item[];
  /** Whether the service may have more. */
  hasMore: boolean;
  /** How many there are on all pages, where the service counts them. */
  total?: number;
}

interface Source<Item> {
  /** Asks for what follows the first `offset` items; `held` are those that are shown. */
  load(offset: number, signal: AbortSignal, held: Item[]): Promise<Page<Item>>;
  /** Items that move between two pages come twice: the later record counts, at the earlier place. */
  keyOf(item: Item): string | number;
}

export interface PagesState<Item> {
  items: Item[];
  isLoading: boolean;
  hasMore: boolean;
  total?: number;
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
  /** What the latest question goes on from. */
  private before: Item[] = [];
  /** Items that came twice count: without them the same page would be asked for again and again. */
  private offset = 0;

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

  /** The next page, unless one is on its way or there is none. After a failure it asks the same again. */
  async next(): Promise<void> {
    const { isLoading, hasMore, failure, items } = this.state;
    if (isLoading) return;
    if (failure) await this.ask(this.before);
    else if (hasMore) await this.ask(items);
  }

  /** All anew: what is shown stays until the first page is there. */
  async reload(): Promise<void> {
    this.offset = 0;
    await this.ask([]);
  }

  /** An item has changed on this screen. */
  update(key: string | number, changes: Partial<Item>): void {
    const change = (item: Item) => (this.source.keyOf(item) === key ? { ...item, ...changes } : item);
    this.before = this.before.map(change);
    this.change({ items: this.state.items.map(change) });
  }

  /** Nobody looks at the list any more. */
  end(): void {
    this.asking.end();
    if (this.state.isLoading) this.change({ isLoading: false });
  }

  private async ask(before: Item[]): Promise<void> {
    const signal = this.asking.next();
    this.before = before;
    this.change({ isLoading: true, failure: undefined });
    try {
      const { items, hasMore, total = this.state.total } = await this.source.load(this.offset, signal, before);
      if (signal.aborted) return;
      this.offset += items.length;
      const byKey = new Map([...this.before, ...items].map((item) => [this.source.keyOf(item), item]));
      this.change({ items: [...byKey.values()], hasMore: hasMore && items.length > 0, total, isLoading: false });
    } catch (failure) {
      if (!signal.aborted) this.change({ isLoading: false, failure: failure as Error });
    }
  }
}
