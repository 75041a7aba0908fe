import { type Context, Hono } from "hono";
import { HTTPException } from "hono/http-exception";
import type { SocketEvents } from "../app/types/socket.ts";
import type { MemberRecord } from "./records.ts";
import type { Service } from "./service.ts";
import type { Session } from "./sessions.ts";

export interface Env {
  Variables: {
    service: Service;
    /** The parsed body; see `readBody`. */
    body: Record<string, unknown>;
    session?: Session;
  };
}

export type Request = Context<Env>;

/** Makes the routes of a subject. Paths are written without ".json": it is optional everywhere. */
export const routes = (add: (app: Hono<Env>) => void): Hono<Env> => {
  const app = new Hono<Env>();
  add(app);
  return app;
};

/** Refuses a request. All refusals have this form. */
export function refuse(status: 400 | 401 | 405 | 500 | 506, text: string): never {
  // Clients have their own words for what is missing or not allowed.
  const words = status === 405 ? {} : { message: "Refused", zelto_message: text };
  const body = { error: text, errors: [{ ...words, zelto_code: status }] };
  throw new HTTPException(status, { res: Response.json(body, { status }) });
}

/** The member who sent the request. Without valid keys the request is refused. */
export function memberOf(c: Request): MemberRecord {
  return c.get("session")?.member ?? refuse(401, "Please sign in.");
}

/**
 * Refuses a request because the member lacks a right or the record does not exist: the client cannot tell them apart.
 */
const deny = () => refuse(405, "Not available.");

export function allow(condition: unknown): asserts condition {
  if (!condition) deny();
}

/** A function that answers a request. */
export type Answer = (request: globalThis.Request) => Promise<Response>;

/** Sends an event to a member over the socket, once the answer has been sent. */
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

/** The page of a list that the request asks for. After the end of the list pages are empty. */
export function pageOf<Item>(c: Request, items: Item[], limit = 30): Item[] {
  const offset = Number(c.req.query("offset") || 0);
  return items.slice(offset, offset + Number(c.req.query("limit") || limit));
}
