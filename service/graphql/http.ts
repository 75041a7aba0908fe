/*
 * Answers GraphQL requests over HTTP. The two session keys in the headers identify the member, who
 * reaches the resolvers as context together with the service and the request's origin.
 */
import { graphql } from "graphql";
import type { Service } from "../service.ts";
import { fields, schema } from "./schema.ts";

/** Headers for pages from another host name of this machine. */
const foreign = {
  "access-control-allow-origin": "*",
  "access-control-allow-headers":
    "yv, x-zelto-shared-key, x-zelto-session-key, x-brevanta-native, x-requested-with, content-type",
};

export async function answerGraphql(service: Service, request: Request): Promise<Response> {
  // Comes before the session check, because a browser's preflight request does not carry the keys.
  if (request.method === "OPTIONS") return new Response(null, { status: 204, headers: foreign });
  const keys = ["x-zelto-shared-key", "x-zelto-session-key"].map((name) => request.headers.get(name));
  const member = service.sessions.find(keys[0], keys[1])?.member;
  if (!member) return Response.json({ errors: [{ message: "Please sign in." }] }, { status: 401, headers: foreign });
  const { query = "", variables, operationName } = await request.json();
  // Errors in a query or resolver do not throw here; they are part of the result, sent with status
  // 200.
  const result = await graphql({
    schema,
    source: query,
    rootValue: fields,
    contextValue: { service, member, origin: new URL(request.url).origin },
    variableValues: variables,
    operationName,
  });
  return Response.json(result, { headers: { ...foreign, "cache-control": "no-store" } });
}
