import { Latest } from "app/_helpers/Latest";

/**
 * The requests for a list that is filtered and comes page by page. Loading a new list ends all requests for the former
 * one.
 */
export class ListRequests {
  private readonly loads = new Latest();
  private load = this.loads.next();
  private loadWithPage?: AbortSignal;

  /** Call it before the list is loaded anew. */
  begin(): AbortSignal {
    this.load = this.loads.next();
    return this.load;
  }

  /** Loads a further page, one at a time: while a member scrolls, the end of the list is reported again and again. */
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
