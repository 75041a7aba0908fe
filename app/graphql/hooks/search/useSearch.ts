import { useQuery } from "@apollo/client/react";
import type { SearchEntity } from "app/types/lookup";
import { type Question, SEARCH } from "./useLazySearch";

const nothing: SearchEntity[] = [];

/** Looks up each new `searchText`. The last result stays until another search ends well. No screen uses this yet. */
export function useSearch({ type, roomId, searchText }: Question & { searchText: string }) {
  const input = { searchText, type, ...(roomId && { roomId }) };
  const { loading, error, data, previousData } = useQuery(SEARCH, {
    variables: { input },
    fetchPolicy: "network-only",
  });
  return { loading, error, data: (data ?? previousData)?.search ?? nothing };
}
