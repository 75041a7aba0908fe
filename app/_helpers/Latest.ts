/** Gives each question a signal that ends with the next one: only the latest answer counts. */
export class Latest {
  private asking = new AbortController();

  next(): AbortSignal {
    this.end();
    this.asking = new AbortController();
    return this.asking.signal;
  }

  end(): void {
    this.asking.abort();
  }
}
