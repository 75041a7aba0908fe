import { Latest } from "app/_helpers/Latest";

/** The requests for a list that is filtered and comes page by page. A new load ends all those for the list before it. */
export class ListRequests {
  private readonly loads = new Latest();
  private load = this.loads.next();
  private loadWithPage?: AbortSignal;

  /** The list anew. */
  begin(): AbortSignal {
    this.load = this.loads.next();
    return this.load;
  }

  /** A further page. Scrolling tells of the end again and again: one page is asked for at a time. */
  async further(ask: (signal: AbortSignal) => Promise<void>): Promise<void> {
    const { load } = this;
    if (this.loadWithPage === load) return;
    this.loadWithPage = load;
    try {
      await ask(load);
    } finally {
      if (this.loadWithPage === load) this.loadWithPage = undefined;
    }
  }
}
