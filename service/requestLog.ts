export interface LoggedRequest {
  number: number;
  time: number;
  member: string | null;
  method: string;
  /** As received: path, query and all its escapes. */
  address: string;
  headers: Record<string, string>;
  body: string;
  /** The names of a form's parts, in order. */
  parts: string[];
  status: number | null;
  aborted: boolean;
}

export class RequestLog {
  private entries: LoggedRequest[] = [];

  add(entry: Omit<LoggedRequest, "number" | "status" | "aborted">): LoggedRequest {
    const logged = { number: this.entries.length + 1, ...entry, status: null, aborted: false };
    this.entries.push(logged);
    return logged;
  }

  list(path?: string, since = 0): LoggedRequest[] {
    return this.entries.filter((entry) => entry.number > since && (!path || entry.address.startsWith(path)));
  }

  clear(): void {
    this.entries = [];
  }
}
