import { type ApolloClient, gql, type TypedDocumentNode } from "@apollo/client";
import { useQuery } from "@apollo/client/react";
import type { Me } from "app/types/chat";

const GET_USER: TypedDocumentNode<{ getMySettings: Me }> = gql`
  query GetMySettings {
    getMySettings {
      id
      displayName
      avatarSrc
      roomsIdsAdminOf
      adminLevel
    }
  }
`;

/** The signed-in member, loaded once for the page. */
export function useUser() {
  const { loading, error, data } = useQuery(GET_USER);
  return { loading, error, data: data?.getMySettings };
}

/** Loads the member again after a change of rights. Until an answer comes, the former record counts. */
export function refreshUser(client: ApolloClient): void {
  client.query({ query: GET_USER, fetchPolicy: "network-only" }).catch(() => {});
}
