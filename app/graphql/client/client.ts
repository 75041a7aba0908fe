import { ApolloClient, ApolloLink, HttpLink, InMemoryCache } from "@apollo/client";
import { SetContextLink } from "@apollo/client/link/context";
import { getAuthHeaders } from "app/_helpers/auth";
import type { AppSettings } from "app/types/appSettings";
import { OperationTypeNode } from "graphql";
import { cacheRules } from "./cacheRules";
import { restLink } from "./restLink";
import { getWSLink } from "./wsLink";

declare module "@apollo/client" {
  interface DefaultContext {
    /** Sends a query or mutation over the socket, where subscriptions always go. */
    useWS?: boolean;
  }
}

const withSession = new SetContextLink(({ headers }) => ({ headers: { ...headers, ...getAuthHeaders() } }));

export function getClient(appSettings: AppSettings): ApolloClient {
  const { wsLink, uri } = getWSLink(appSettings);
  const byWay = ApolloLink.split(
    (operation) => operation.operationType === OperationTypeNode.SUBSCRIPTION || operation.getContext().useWS === true,
    wsLink,
    ApolloLink.from([withSession, new HttpLink({ uri })]),
  );
  return new ApolloClient({
    link: ApolloLink.from([restLink, byWay]),
    cache: new InMemoryCache({ typePolicies: cacheRules }),
    devtools: { enabled: location.hostname === "localhost" },
  });
}

let client: ApolloClient | undefined;

/** The page's one client, made with the settings of the first call and kept as long as the page is open. */
export function getCachedClient(appSettings: AppSettings): ApolloClient {
  client ??= getClient(appSettings);
  return client;
}
