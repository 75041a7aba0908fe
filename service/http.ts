import { type Context, Hono } from "hono";
import { HTTPException } from "hono/http-exception";
import type { SocketEvents } from "../app/types/socket.ts";
import type { MemberRecord } from "./records.ts";
import type { Service } from "./service.ts";
import type { Session } from "./sessions.ts";

export interface Env {
  Variables: {
    service: Service;
    /** The body, read by what it holds; see `readBody`. */
    body: Record<string, unknown>;
    session?: Session;
  };
}

export type Request = Context<Env>;

/** A subject's routes. Paths are written without ".json": it is optional everywhere. */
export const routes = (add: (app: Hono<Env>) => void): Hono<Env> => {
  const app = new Hono<Env>();
  add(app);
  return app;
};

/** The one shape of a refusal. */
export function refuse(status: 400 | 401 | 405 | 500 | 506, text: string): never {
  const body = { error: text, errors: [{ message: "Refused", zelto_message: text, zelto_code: status }] };
  throw new HTTPException(status, { res: Response.json(body, { status }) });
}

/** The member who asks; nobody without valid keys gets further. */
export function memberOf(c: Request): MemberRecord {
  return c.get("session")?.member ?? refuse(401, "Please sign in.");
}

/** For a right that the member lacks, and for records that are gone: the client cannot tell them apart. */
const deny = () => refuse(405, "Not available.");

export function allow(condition: unknown): asserts condition {
  if (!condition) deny();
}

/** What answers a request, wherever it came from. */
export type Answer = (request: globalThis.Request) => Promise<Response>;

/** Tells a member over the socket, once the answer is on its way. */
export function tell<Event extends keyof SocketEvents>(
  c: Request,
  member: MemberRecord,
  event: Event,
  payload?: SocketEvents[Event],
): void {
  const { sockets } = c.get("service");
  setTimeout(() => sockets.send(member, event, payload));
}

export const numberOf = (c: Request, name: string) => Number.parseInt(c.req.param(name) ?? "", 10);

/** The part of a list that is asked for. Behind its end pages are empty. */
export function pageOf<Item>(c: Request, items: Item[], limit = 30): Item[] {
  const offset = Number(c.req.query("offset") || 0);
  return items.slice(offset, offset + Number(c.req.query("limit") || limit));
}
