import { gql, type TypedDocumentNode } from "@apollo/client";
import { useQuery } from "@apollo/client/react";

const GET_ONLINE_USERS: TypedDocumentNode<{ getOnlineUsers: { id: number }[] | null }> = gql`
  query getOnlineUsers {
    getOnlineUsers {
      id
    }
  }
`;

const nobody: { id: number }[] = [];

/** The users who were online when the page asked last. */
export function useOnlineUsers() {
  const { loading, error, data, refetch } = useQuery(GET_ONLINE_USERS, {
    // A question after a lost connection must not share the answer to one from before it.
    context: { queryDeduplication: false },
  });
  return { loading, error, data: data?.getOnlineUsers ?? nobody, refetch };
}
