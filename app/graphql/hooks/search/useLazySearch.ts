import { gql, type TypedDocumentNode } from "@apollo/client";
import type { SearchEntityType } from "app/__generated__/globalTypes";
import { useLazyQuery } from "app/graphql/polyfill";
import type { SearchEntity } from "app/types/lookup";
import { useCallback, useState } from "react";

export interface Question {
  type: SearchEntityType;
  /** Members are looked for in this room alone. */
  roomId?: number;
}

interface Found {
  search: SearchEntity[];
}

export const SEARCH: TypedDocumentNode<Found, { input: Question & { searchText: string } }> = gql`
  query Search($input: SearchByTypeInput!) {
    search(input: $input) {
      id
      type
      label
      typeSpecificProps
    }
  }
`;

/** Looks up members and other things by `search`. `data` is the latest result, and `foundFor` the text it is for. */
export function useLazySearch({ type, roomId }: Question) {
  const [ask, { loading, error }] = useLazyQuery(SEARCH, { fetchPolicy: "network-only" });
  const [found, setFound] = useState<{ data: SearchEntity[]; foundFor: string | null }>({ data: [], foundFor: null });
  const search = useCallback(
    (searchText: string) => {
      const answer = ask({ variables: { input: { searchText, type, ...(roomId && { roomId }) } } });
      // After a failure there is nothing to show: the results for an earlier text do not answer this one.
      answer.then(
        ({ search: data }) => setFound({ data, foundFor: searchText }),
        () => setFound({ data: [], foundFor: null }),
      );
      return answer;
    },
    [ask, type, roomId],
  );
  return { search, loading, error, ...found };
}
