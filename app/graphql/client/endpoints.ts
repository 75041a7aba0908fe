interface RestEndpoint {
  /** The part between the main domain and the path that a query names. */
  basePath: string;
  /** Where the result is in the answer, such as "search.hits". Empty: the whole answer is the result. */
  responseDataPath: string;
  responseTransformer?: (answer: unknown) => unknown;
}

export const restEndpoints: Record<string, RestEndpoint> = {
  base: { basePath: "", responseDataPath: "" },
};
