import { Latest } from "app/_helpers/Latest";

export interface Page<Item> {
  items: Item[];
  /** Whether the service may have more. */
  hasMore: boolean;
  /** How many there are on all pages, where the service counts them. */
  total?: number;
}

interface Source<Item> {
  /** Asks for the items after the first `offset` ones. */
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
  /** The items before the page that was asked for last. */
  private before: Item[] = [];
  /** How many items came, also those that came twice: without them the same page would be asked for again and again. */
  private offset = 0;
  /** Keys of items that were changed here. They may have left the service's list, which then counts without them. */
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

  /** Loads the next page, unless one is loading or there is none. After a failure it asks for the same page again. */
  async next(): Promise<void> {
    const { isLoading, hasMore, failure, items } = this.state;
    if (isLoading) return;
    if (failure) await this.ask(this.before);
    else if (hasMore) await this.ask(items);
  }

  /** Loads the list anew. The former items are shown until the first page is there. */
  async reload(): Promise<void> {
    this.offset = 0;
    this.changed.clear();
    await this.ask([]);
  }

  /** Changes an item on this screen. From then on it stays as it is shown, also when it comes again. */
  update(key: string | number, change: (item: Item) => Item): void {
    const changed = (item: Item) => (this.source.keyOf(item) === key ? change(item) : item);
    this.changed.add(key);
    this.before = this.before.map(changed);
    this.change({ items: this.state.items.map(changed) });
  }

  /** Ends the request that is under way. Called when nobody looks at the list any more. */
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
