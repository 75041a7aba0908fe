// @vitest-environment jsdom
import { ApolloClient, ApolloLink, gql, InMemoryCache } from "@apollo/client";
import { ApolloProvider } from "@apollo/client/react";
import { act } from "react";
import { createRoot } from "react-dom/client";
import { Subject } from "rxjs";
import { expect, test } from "vitest";
import { useLazyQuery } from "./useLazyQuery";

const SEARCH = gql`
  query Search($text: String) {
    search(text: $text)
  }
`;

/**
 * Set whenever `Searcher` is drawn, so that the test can call the hook's function from outside the
 * component.
 */
let search: (options: { variables: { text: string } }) => Promise<unknown>;

function Searcher() {
  [search] = useLazyQuery<{ search: string }, { text: string }>(SEARCH, { fetchPolicy: "network-only" });
  return null;
}

test("only the latest call's promise settles", async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const answers: Record<string, Subject<ApolloLink.Result>> = {};
  // Each search gets a source of its own, kept by its text, so the test chooses the order of the
  // answers.
  const link = new ApolloLink(({ variables }) => {
    answers[variables.text] = new Subject();
    return answers[variables.text] as Subject<ApolloLink.Result>;
  });
  const client = new ApolloClient({ link, cache: new InMemoryCache() });
  const root = createRoot(document.createElement("div"));
  act(() =>
    root.render(
      <ApolloProvider client={client}>
        <Searcher />
      </ApolloProvider>,
    ),
  );

  const settled: string[] = [];
  const run = (text: string) =>
    search({ variables: { text } }).then(
      (data) => settled.push(`${text}: ${JSON.stringify(data)}`),
      (failure) => settled.push(`${text} failed: ${failure.message}`),
    );
  const answer = (text: string, result: ApolloLink.Result) =>
    act(async () => {
      answers[text]?.next(result);
      answers[text]?.complete();
    });

  // Both calls start before any answer. "an" is the later one, so the promise of "a" stays pending
  // whatever its answer brings.
  await act(async () => {
    run("a");
    run("an");
  });
  await answer("an", { data: { search: "Ann" } });
  await answer("a", { data: { search: "Alan" } });
  expect(settled).toEqual(['an: {"search":"Ann"}']);

  await act(async () => {
    run("b");
  });
  // An answer with errors brings no data here, so the promise is rejected with the error.
  await answer("b", { errors: [{ message: "Too short" }] });
  expect(settled.slice(1)).toEqual(["b failed: Too short"]);

  await act(async () => {
    run("c");
  });
  // Unmounting raises the hook's counter just as a later call does, so the promise of "c" neither
  // resolves nor rejects, and the two entries from before remain the only ones.
  act(() => root.unmount());
  await answer("c", { data: { search: "Cole" } });
  expect(settled).toHaveLength(2);
});
