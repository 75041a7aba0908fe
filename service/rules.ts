import { setTimeout as wait } from "node:timers/promises";

/** A test's rule for the answers to matching requests. */
export interface Rule {
  method?: string;
  /** "*" matches anything. */
  path: string;
  query?: string;
  /** A text that the body has to contain. */
  contains?: string;
  /** The name of an uploaded file. */
  file?: string;
  /** The name of a GraphQL operation. */
  operation?: string;
  /** The number of requests for which the rule is valid; 0 for all until it is removed. */
  times?: number;
  delay?: number;
  hold?: string;
  status?: number;
  json?: unknown;
  text?: string;
  drop?: boolean;
  /** Carries out the request first, and only then replaces the answer. */
  stored?: boolean;
}

interface ActiveRule extends Rule {
  id: number;
  left: number;
}

interface SeenRequest {
  method: string;
  path: string;
  query: string;
  body: string;
}

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
const pattern = (path: string) => new RegExp(`^${path.split("*").map(escaped).join(".*")}$`);

export class Rules {
  private active: ActiveRule[] = [];
  private held: { name: string; letGo: () => void }[] = [];
  private lastId = 0;

  add(rule: Rule): number {
    const id = ++this.lastId;
    this.active.push({ ...rule, id, left: rule.times ?? 1 });
    return id;
  }

  /** The first matching rule. It is counted as used. */
  take(request: SeenRequest): Rule | undefined {
    const rule = this.active.find((each) => fits(each, request));
    if (rule && rule.times !== 0 && --rule.left === 0) this.active = this.active.filter((each) => each !== rule);
    return rule;
  }

  async hold(rule: Rule): Promise<void> {
    if (rule.delay) await wait(rule.delay);
    const name = rule.hold;
    if (name) await new Promise<void>((letGo) => this.held.push({ name, letGo }));
  }

  /**
   * Releases the answers that are held under a name. It waits until there is one, because a test can be quicker than
   * its page.
   */
  async release(name: string): Promise<number> {
    for (let turn = 0; turn < 500 && !this.held.some((each) => each.name === name); turn++) await wait(20);
    const released = this.held.filter((each) => each.name === name);
    this.held = this.held.filter((each) => each.name !== name);
    for (const { letGo } of released) letGo();
    return released.length;
  }

  clear(): void {
    this.active = [];
    for (const { letGo } of this.held) letGo();
    this.held = [];
  }
}

function fits(rule: Rule, { method, path, query, body }: SeenRequest): boolean {
  return (
    (!rule.method || rule.method === method) &&
    pattern(rule.path).test(path) &&
    (!rule.query || query.includes(rule.query)) &&
    (!rule.contains || body.includes(rule.contains)) &&
    (!rule.file || body.includes(`filename="${rule.file}"`)) &&
    (!rule.operation || body.includes(`"operationName":"${rule.operation}"`))
  );
}
