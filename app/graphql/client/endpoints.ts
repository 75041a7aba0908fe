interface RestEndpoint {
  /** Stands between the main domain and the path that a query names. */
  basePath: string;
  /** Where in the answer the result lies: "search.hits". Empty: all of it. */
  responseDataPath: string;
  responseTransformer?: (answer: unknown) => unknown;
}

export const restEndpoints: Record<string, RestEndpoint> = {
  base: { basePath: "", responseDataPath: "" },
};
