import type { DocumentNode, OperationVariables, TypedDocumentNode } from "@apollo/client";
import { useLazyQuery as useKitLazyQuery } from "@apollo/client/react";
import { useCallback, useEffect, useRef } from "react";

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
    (...executeOptions: Parameters<typeof execute>) =>
      new Promise<Data>((resolve, reject) => {
        latest.current++;
        const call = latest.current;
        const settle = ({ data, error }: { data?: unknown; error?: unknown }) => {
          if (call !== latest.current) return;
          if (data) resolve(data as Data);
          else reject(error);
        };
        execute(...executeOptions).then(settle, (error) => settle({ error }));
      }),
    [execute],
  );
  return [queryLazily, result] as const;
}
