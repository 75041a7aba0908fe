import type { LoggedRequest } from "../service/requestLog.ts";
import type { Rule } from "../service/rules.ts";

/** What a test can do to the local service behind the client's back. */
export class TestService {
  readonly address: string;

  constructor(address: string) {
    this.address = address;
  }

  private async ask<Answer>(method: string, path: string, body?: unknown): Promise<Answer> {
    const response = await fetch(`${this.address}/__test/${path}`, { method, body: JSON.stringify(body) });
    if (!response.ok) throw new Error(await response.text());
    return response.json();
  }

  reset = (start: { now?: number; settings?: string | object } = {}) => this.ask("POST", "reset", start);
  /** The keys of a new session of a member. */
  session = (user: string) => this.ask<{ shared_key: string; session_key: string }>("POST", "session", { user });
  endSessions = (user: string) => this.ask("POST", "end-sessions", { user });
  clock = (change: { now?: number | null; advance?: number }) => this.ask("POST", "clock", change);
  settings = (patch: string | object) => this.ask("POST", "settings", patch);
  /** Spoils, slows or holds the next request that fits. */
  rule = (rule: Rule) => this.ask<{ id: number }>("POST", "rules", rule);
  release = (hold: string) => this.ask("POST", "release", { hold });
  log = (path = "") => this.ask<LoggedRequest[]>("GET", `log?path=${encodeURIComponent(path)}`);
  /** The addresses of a path that were asked for, in order. */
  asked = async (path: string) => (await this.log(path)).map(({ address }) => address);
  /** The requests of the log that asked for data, not for a picture or a page. */
  questions = async () => (await this.log()).filter(({ headers }) => "yv" in headers);
  outbox = () => this.ask<Record<string, unknown>[]>("GET", "outbox");
  socket = (change: object) => this.ask("POST", "socket", change);
  publish = (field: string, args: object, value: unknown) => this.ask("POST", "publish", { field, args, value });
  /** Another member does something, with all that follows from it. */
  as = (user: string, method: string, path: string, body?: unknown) =>
    this.ask("POST", "as", { user, method, path, body });
  /** Whether a chat message's sender hears it before or after the answer. */
  echo = (order: "before" | "after") => this.ask("POST", "echo", { order });
  /** From now on records come with values missing; 0 ends it. */
  holes = (seed: number) => this.ask("POST", "holes", { seed });
  /** How many times the engagement figures are still being compiled. */
  pending = (answers: number) => this.ask("POST", "pending", { answers });
  data = (kind: string, id: number, patch: object) => this.ask("POST", "data", { kind, id, patch });
}
