import type { DocumentNode, OperationVariables, TypedDocumentNode } from "@apollo/client";
import { useLazyQuery as useKitLazyQuery } from "@apollo/client/react";
import { useCallback, useEffect, useRef } from "react";

interface ExecuteOptions<Variables> {
  variables?: Variables;
  context?: Record<string, unknown>;
}

/**
 * A query that runs when it is asked to, and promises its data. Only the latest call's promise settles: an earlier one
 * is left alone for ever, also when the component goes away, so that no late answer draws.
 */
export function useLazyQuery<Data, Variables extends OperationVariables>(
  query: DocumentNode | TypedDocumentNode<Data, Variables>,
  options?: useKitLazyQuery.Options<Data, Variables>,
) {
  const [execute, result] = useKitLazyQuery<Data, Variables>(query, options);
  const latest = useRef(0);
  useEffect(
    () => () => {
      latest.current++;
    },
    [],
  );
  const queryLazily = useCallback(
    (executeOptions: ExecuteOptions<Variables> = {}) =>
      new Promise<Data>((resolve, reject) => {
        latest.current++;
        const call = latest.current;
        const isLatest = () => call === latest.current;
        (execute as (given: ExecuteOptions<Variables>) => Promise<{ data?: unknown; error?: unknown }>)(
          executeOptions,
        ).then(
          ({ data, error }) => {
            if (isLatest()) data ? resolve(data as Data) : reject(error);
          },
          (failure) => {
            if (isLatest()) reject(failure);
          },
        );
      }),
    [execute],
  );
  return [queryLazily, result] as const;
}
