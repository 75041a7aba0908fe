import { GraphQLWsLink } from "@apollo/client/link/subscriptions";
import { getAuthHeaders } from "app/_helpers/auth";
import type { AppSettings } from "app/types/appSettings";
import { createClient } from "graphql-ws";

const pingEvery = 20_000;
const pongWithin = 5000;
const longestWait = 10_000;

const wait = (time: number) => new Promise<void>((resolve) => setTimeout(resolve, time));

/** Says "connected" whenever the socket is open, for those who missed something while it was not. */
export const connections = new EventTarget();

function connect(url: string) {
  let missed: number;
  const client = createClient({
    url,
    // Read anew for each connection: the keys may have changed since the last one.
    connectionParams: getAuthHeaders,
    retryAttempts: Number.POSITIVE_INFINITY,
    shouldRetry: () => true,
    // The waits are spread, so that not all members connect again in the same second.
    retryWait: (retries) => wait(Math.min(500 * 2 ** retries, longestWait) * (0.5 + Math.random() / 2)),
    // A device that slept or changed its network holds a socket that looks open and is dead.
    keepAlive: pingEvery,
    on: {
      connected: () => connections.dispatchEvent(new Event("connected")),
      ping: (received) => {
        if (!received) missed = window.setTimeout(() => client.terminate(), pongWithin);
      },
      pong: () => clearTimeout(missed),
      closed: () => clearTimeout(missed),
    },
  });
  return client;
}

/** The socket and the HTTP address of the GraphQL server. Only the host of `graphql_server` counts, not its path. */
export function getWSLink({ graphql_server = "" }: AppSettings): { wsLink: GraphQLWsLink; uri: string } {
  const { protocol, host } = new URL(graphql_server);
  const socketProtocol = protocol === "http:" ? "ws:" : "wss:";
  return {
    wsLink: new GraphQLWsLink(connect(`${socketProtocol}//${host}/graphql`)),
    uri: `${protocol}//${host}/graphql`,
  };
}
