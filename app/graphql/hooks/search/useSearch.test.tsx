// @vitest-environment jsdom
import { ApolloClient, ApolloLink, InMemoryCache } from "@apollo/client";
import { ApolloProvider } from "@apollo/client/react";
import { act } from "react";
import { createRoot } from "react-dom/client";
import { of } from "rxjs";
import { expect, test } from "vitest";
import { useSearch } from "./useSearch";

/**
 * Draws labels and failure in one string, so that a single comparison shows whether old results
 * stay beside an error.
 */
const Found = ({ text }: { text: string }) => {
  const { data, error } = useSearch({ type: "user", searchText: text });
  return `${data.map(({ label }) => label).join()} ${error ? "failed" : ""}`;
};

test("a failed search keeps what was found last", async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  // Takes the place of the service: "?" gets a GraphQL error, and another text gets one hit that
  // bears the text as its label.
  const link = new ApolloLink(({ variables: { input } }) => {
    const hit = {
      __typename: "Entity",
      id: input.searchText,
      type: "user",
      label: input.searchText,
      typeSpecificProps: {},
    };
    return of(input.searchText === "?" ? { errors: [{ message: "No" }] } : { data: { search: [hit] } });
  });
  const client = new ApolloClient({ link, cache: new InMemoryCache() });
  const box = document.createElement("div");
  const root = createRoot(box);
  const shown: string[] = [];
  // All texts go through the same root. A new one each time would mount the hook afresh, with no
  // earlier result to keep.
  for (const text of ["ann", "?", "kim"]) {
    await act(async () =>
      root.render(
        <ApolloProvider client={client}>
          <Found text={text} />
        </ApolloProvider>,
      ),
    );
    // Lets the query end and its result be drawn before the text is read.
    await act(async () => new Promise((resolve) => setTimeout(resolve, 20)));
    shown.push(box.textContent.trim());
  }
  expect(shown).toEqual(["ann", "ann failed", "kim"]);
});
