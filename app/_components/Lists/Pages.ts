import { Latest } from "app/_helpers/Latest";

export interface Page<Item> {
  items: Item[];
  /** Whether the service may have more. */
  hasMore: boolean;
  /** How many there are on all pages, where the service counts them. */
  total?: number;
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
  /** Items that were changed here may have moved or left: the service may count on without them. */
  private readonly changed = new Set<string | number>();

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
    this.changed.clear();
    await this.ask([]);
  }

  /** An item is changed on this screen. From then on it stays as it is shown, also when it comes again. */
  update(key: string | number, change: (item: Item) => Item): void {
    const changed = (item: Item) => (this.source.keyOf(item) === key ? change(item) : item);
    this.changed.add(key);
    this.before = this.before.map(changed);
    this.change({ items: this.state.items.map(changed) });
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
    const isChanged = (item: Item) => this.changed.has(this.source.keyOf(item));
    const offset = this.offset - before.filter(isChanged).length;
    try {
      const { items, hasMore, total = this.state.total } = await this.source.load(offset, signal);
      if (signal.aborted) return;
      this.offset += items.length;
      const all = [...this.before, ...items, ...this.before.filter(isChanged)];
      const byKey = new Map(all.map((item) => [this.source.keyOf(item), item]));
      this.change({ items: [...byKey.values()], hasMore: hasMore && items.length > 0, total, isLoading: false });
    } catch (failure) {
      if (!signal.aborted) this.change({ isLoading: false, failure: failure as Error });
    }
  }
}
