// @vitest-environment jsdom
import { ApolloClient, ApolloLink, gql, InMemoryCache } from "@apollo/client";
import { afterEach, expect, test, vi } from "vitest";
import { getCachedClient } from "./client";
import { restLink } from "./restLink";
import { getWSLink } from "./wsLink";

/**
 * `vi.mock` is moved above the imports, so the function it uses has to be made in `vi.hoisted` to
 * exist by then. It opens no socket and records the options it is given.
 */
const sockets = vi.hoisted(() => vi.fn());
vi.mock("graphql-ws", () => ({ createClient: sockets }));

afterEach(() => vi.unstubAllGlobals());

// The port is kept, path and query are dropped, and the socket's protocol follows that of the page
// address: `http` gives `ws`, `https` gives `wss`.
test.each([
  ["http://localhost:4000/some/path", "http://localhost:4000/graphql", "ws://localhost:4000/graphql"],
  ["https://chat.acme.test:8443/x?y=1", "https://chat.acme.test:8443/graphql", "wss://chat.acme.test:8443/graphql"],
  ["https://chat.acme.test", "https://chat.acme.test/graphql", "wss://chat.acme.test/graphql"],
])("the server %s is asked at %s", (graphql_server, uri, url) => {
  expect(getWSLink({ graphql_server }).uri).toBe(uri);
  expect(sockets).toHaveBeenLastCalledWith(expect.objectContaining({ url }));
});

test("the page keeps its first client", () => {
  // The client lives in its module, so it outlasts this test: the next one gets the same client
  // and cache.
  const client = getCachedClient({ graphql_server: "https://a.test" });
  expect(getCachedClient({ graphql_server: "https://b.test" })).toBe(client);
});

test("members who administer one room need not administer the next", () => {
  const { cache } = getCachedClient({ graphql_server: "https://a.test" });
  const query = gql`
    query ($roomId: Int!) {
      getRoom(roomId: $roomId) {
        id
        members {
          id
          isAdmin
        }
      }
    }
  `;
  // Member 12 is in both rooms. Kept by id, the second write would turn `isAdmin` to false for
  // room 4 as well.
  for (const [roomId, isAdmin] of [
    [4, true],
    [7, false],
  ]) {
    const getRoom = { __typename: "Room", id: roomId, members: [{ __typename: "RoomMember", id: 12, isAdmin }] };
    cache.writeQuery({ query, variables: { roomId }, data: { getRoom } });
  }
  expect(cache.readQuery({ query, variables: { roomId: 4 } })).toMatchObject({
    getRoom: { members: [{ isAdmin: true }] },
  });
});

test("a marked query is answered by the JSON service, whose failures may carry status 200", async () => {
  const fetched = vi.fn();
  vi.stubGlobal("fetch", fetched);
  // `restLink` stands alone here, with no GraphQL server behind it, so the answers can come only
  // from the stubbed `fetch`.
  const client = new ApolloClient({ link: ApolloLink.from([restLink]), cache: new InMemoryCache() });
  const ask = (body: object) => {
    fetched.mockResolvedValueOnce(Response.json(body));
    const query = gql`
      query ($path: String!) {
        room @rest(path: $path) {
          name
        }
      }
    `;
    // Both calls ask the same question. With a cache the second would be answered with "Sales",
    // and the failure would never be seen.
    return client.query({ query, variables: { path: "/loops/12.json" }, fetchPolicy: "no-cache" });
  };
  expect((await ask({ name: "Sales" })).data).toEqual({ room: { name: "Sales" } });
  expect(fetched.mock.calls[0]?.[0]).toBe(`${location.origin}/loops/12.json`);
  // The service's own text is not among the predefined errors, so the general sentence takes its
  // place.
  await expect(ask({ error: "SQL syntax near …" })).rejects.toThrow("An error occurred while making this request");
});
