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

/** Looks members and other things up whenever it is asked to. `data` is what the latest answer found, for the text `foundFor`. */
export function useLazySearch({ type, roomId }: Question) {
  const [ask, { loading, error }] = useLazyQuery(SEARCH, { fetchPolicy: "network-only" });
  const [found, setFound] = useState<{ data: SearchEntity[]; foundFor: string | null }>({ data: [], foundFor: null });
  const search = useCallback(
    (searchText: string) => {
      const answer = ask({ variables: { input: { searchText, type, ...(roomId && { roomId }) } } });
      // Nothing, after a failure: what an earlier text found does not answer this one.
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
