/*
 * Runs the local service inside Vite's server, for development and preview alike. A request passes
 * the optional delay, is matched to an answer, logged, and perhaps changed by a rule that a test
 * has set; what has no answer goes on to Vite. The sockets for events and for GraphQL share the
 * same HTTP server and the same `Service`, so all of them see the same records.
 */
import type { IncomingMessage, Server } from "node:http";
import { getRequestListener } from "@hono/node-server";
import { RESPONSE_ALREADY_SENT } from "@hono/node-server/utils/response";
import type { Connect, Plugin, PreviewServer, ViteDevServer } from "vite";
import { createAnswers } from "./app.ts";
import { attachGraphql } from "./graphql/socket.ts";
import type { Answer } from "./http.ts";
import { lateness } from "./lateness.ts";
import { Service } from "./service.ts";
import { attachSockets } from "./socket.ts";

/** The names of a form's parts, in the order of the body. */
const partNames = (body: string) =>
  [...body.matchAll(/^content-disposition:[^\r\n]*?\bname="([^"]*)"/gim)].map(([, name = ""]) => name);

/** Answers one request and logs it. Tests can replace or change the answer. */
async function perform(
  service: Service,
  answer: Answer,
  request: Request,
  aborted: Promise<boolean>,
): Promise<Response | "drop"> {
  // A body can be read only once, so its bytes are kept and `again` builds a fresh request from
  // them. An empty body is left out, because a GET request must not have one.
  const bytes = await request.arrayBuffer();
  const { method, headers, url } = request;
  const again = () => new Request(url, { method, headers, body: bytes.byteLength > 0 ? bytes : undefined });
  const { pathname, search } = new URL(url);
  // Requests that control the tests are not logged and do not take a rule.
  if (pathname.startsWith("/__test/")) return answer(again());

  // In latin1 each byte becomes one character, so files in a form do not upset the search for its
  // parts.
  const body = Buffer.from(bytes).toString("latin1");
  const member = service.sessions.find(headers.get("x-zelto-shared-key"), headers.get("x-zelto-session-key"))?.member;
  const entry = service.log.add({
    time: Date.now(),
    member: member?.alias ?? null,
    method,
    address: pathname + search,
    headers: Object.fromEntries(headers),
    body: Buffer.from(bytes).toString(),
    parts: partNames(body),
  });
  aborted.then((early) => {
    entry.aborted = early;
  });

  const rule = service.rules.take({ method, path: pathname, query: search, body });
  // With `stored`, the service does its work before the rule takes effect. Together with `drop`,
  // the change is saved although the client sees a lost connection.
  const done = rule?.stored ? await answer(again()) : undefined;
  if (rule) await service.rules.hold(rule);
  if (rule?.drop) return "drop";
  // A rule that only holds the request leaves the true answer as it is. One with just a status of
  // 500 gives that status and the body {}.
  const spoiled = rule && (rule.status !== undefined || rule.json !== undefined || rule.text !== undefined);
  const response = spoiled
    ? new Response(rule.text ?? JSON.stringify(rule.json ?? {}), {
        status: rule.status ?? 200,
        headers: { "content-type": rule.text === undefined ? "application/json" : "text/html", vary: "yv" },
      })
    : (done ?? (await answer(again())));
  entry.status = response.status;
  return response;
}

function answering(service: Service): Connect.NextHandleFunction {
  const answerTo = createAnswers(service);
  return (incoming, outgoing, next) => {
    const answer = answerTo(incoming.url ?? "/", "yv" in incoming.headers);
    if (!answer) return next();
    const aborted = new Promise<boolean>((resolve) => {
      // The event also comes after a complete answer; only an unfinished one counts as aborted.
      outgoing.on("close", () => resolve(!outgoing.writableFinished));
    });
    const listener = getRequestListener(async (request) => {
      const response = await perform(service, answer, request, aborted);
      if (response !== "drop") return response;
      // The client gets a network error instead of a status, and the returned constant keeps the
      // adapter from writing to the closed connection.
      incoming.socket.destroy();
      return RESPONSE_ALREADY_SENT;
    });
    listener(incoming as IncomingMessage, outgoing);
  };
}

type Host = ViteDevServer | PreviewServer;

function attach({ httpServer, middlewares, config }: Host): void {
  const service = new Service();
  const { LATENESS } = process.env;
  // The delay has to be added before the answers, since middlewares run in order. Even a seed of
  // "0" switches it on, as the string is not empty.
  if (LATENESS) middlewares.use(lateness(Number(LATENESS)));
  middlewares.use(answering(service));
  service.sockets = attachSockets(service, httpServer as Server);
  attachGraphql(service, httpServer as Server);
  httpServer?.once("listening", () => {
    config.logger.info("\n  Sign in as peter (a member) or alan (an administrator); the password is test.\n");
  });
}

/**
 * The local service, on the same port as the page: it replaces the real one while the client is developed, tested and
 * tried out.
 */
export const localService = (): Plugin => ({
  name: "local-service",
  configureServer: attach,
  configurePreviewServer: attach,
});
