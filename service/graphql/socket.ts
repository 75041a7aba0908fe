import type { Server } from "node:http";
import { execute, parse, subscribe, validate } from "graphql";
import { useServer as serve } from "graphql-ws/use/ws";
import { WebSocketServer } from "ws";
import type { Service } from "../service.ts";
import { fields, schema } from "./schema.ts";

/** Handles subscriptions, and the mutations that a client sends over its open socket. */
export function attachGraphql(service: Service, server: Server): void {
  const sockets = new WebSocketServer({ noServer: true });
  const memberOf = (params: Record<string, unknown> = {}) =>
    service.sessions.find(String(params["x-zelto-shared-key"]), String(params["x-zelto-session-key"]))?.member;

  serve(
    {
      schema,
      // Passed on from here, so that the schema is used with the same copy of the library that built it.
      execute,
      subscribe,
      parse,
      validate,
      roots: { query: fields, mutation: fields, subscription: fields },
      // The keys are sent once, with the connection, under the names of the headers.
      onConnect: ({ connectionParams }) => memberOf(connectionParams) !== undefined,
      context: ({ connectionParams, extra }) => ({
        service,
        member: memberOf(connectionParams),
        origin: `http://${extra.request.headers.host}`,
      }),
    },
    sockets,
  );
  server.on("upgrade", (request, socket, head) => {
    if (!/^\/graphql(\?|$)/.test(request.url ?? "")) return;
    sockets.handleUpgrade(request, socket, head, (opened) => sockets.emit("connection", opened, request));
  });
}
