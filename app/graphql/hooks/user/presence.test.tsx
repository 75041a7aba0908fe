// @vitest-environment jsdom
import { ApolloClient, ApolloLink, InMemoryCache } from "@apollo/client";
import { ApolloProvider } from "@apollo/client/react";
import { connections } from "app/graphql/client/wsLink";
import { act, useEffect } from "react";
import { createRoot } from "react-dom/client";
import { NEVER, Subject } from "rxjs";
import { afterEach, expect, test, vi } from "vitest";
import { useOnlinePresence } from "./OnlinePresenceContext";
import { OnlinePresenceContextProvider } from "./OnlinePresenceContextProvider";

/**
 * Draws the id and a space while the user counts as online, so the box's text reads "5 12 " when
 * both do.
 */
function Dot({ id }: { id: number }) {
  const { register, isOnline } = useOnlinePresence(id);
  // Without a dependency list this runs after each render. That is harmless, because the provider
  // ignores an id that it already follows.
  useEffect(register);
  return isOnline ? `${id} ` : "";
}

afterEach(() => vi.useRealTimers());

async function drawDots(options: { removeIdle?: boolean }) {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  // Both dots' subscriptions share this source, so a notice reaches the provider twice; the second
  // time only sets the same state again.
  const notices = new Subject<ApolloLink.Result>();
  /** The lists that were asked for and are not answered yet. */
  const lists: Subject<ApolloLink.Result>[] = [];
  const link = new ApolloLink(({ operationName }) => {
    if (operationName === "UserOnlineNotification") return notices;
    // The question for the signed-in member stays open, so no dot is drawn merely for being the
    // member's own.
    if (operationName !== "getOnlineUsers") return NEVER;
    const list = new Subject<ApolloLink.Result>();
    lists.push(list);
    return list;
  });
  const client = new ApolloClient({ link, cache: new InMemoryCache() });
  const box = document.createElement("div");
  const root = createRoot(box);
  await act(async () =>
    root.render(
      <ApolloProvider client={client}>
        <OnlinePresenceContextProvider options={options}>
          <Dot id={5} />
          <Dot id={12} />
        </OnlinePresenceContextProvider>
      </ApolloProvider>,
    ),
  );
  const tell = (type: string, id: number, timestamp: number) =>
    act(async () => notices.next({ data: { userOnlineNotification: { type, id, timestamp } } }));
  const checkIn = (id: number, timestamp: number) => tell("checkIn", id, timestamp);
  const answer = (list: Subject<ApolloLink.Result> | undefined, ...ids: number[]) =>
    act(async () => {
      list?.next({ data: { getOnlineUsers: ids.map((id) => ({ __typename: "OnlineUser", id })) } });
      list?.complete();
      await new Promise((resolve) => setTimeout(resolve, 10));
    });
  return { box, root, lists, tell, checkIn, answer };
}

test.each([
  [true, ["5 12", "12", ""]],
  [false, ["5 12", "5 12", "5 12"]],
])("users who do not check in again are gone after a while (%s)", async (removeIdle, expected) => {
  // The clock starts at 1000 seconds. The check at 1060 removes whoever was last heard before 995,
  // so 5 (994) goes and 12 (996) stays until the check at 1120, whose limit is 1055. Without
  // `removeIdle` no check runs.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"], now: 1_000_000 });
  const { box, root, checkIn } = await drawDots({ removeIdle });
  await checkIn(5, 994);
  await checkIn(12, 996);
  const shown = [box.textContent.trim()];
  for (let minute = 0; minute < 2; minute++) {
    await act(async () => vi.advanceTimersByTime(60_000));
    shown.push(box.textContent.trim());
  }
  expect(shown).toEqual(expected);
  act(() => root.unmount());
});

test("a list that was overtaken, by notices or by a later list, brings no old dots back", async () => {
  const { box, root, lists, tell, answer } = await drawDots({});
  // This notice comes while the first list is still awaited, so the 12 in that list is dropped
  // when it arrives.
  await tell("checkOut", 12, 990);
  await answer(lists[0], 5, 12);
  expect(box.textContent).toBe("5 ");
  const connect = () => act(async () => connections.dispatchEvent(new Event("connected")));
  await connect();
  await connect();
  expect(lists).toHaveLength(3);
  // The later question is answered first. After that the earlier one's answer must be ignored, or
  // 5 would replace 12.
  await answer(lists[2], 12);
  await answer(lists[1], 5);
  expect(box.textContent).toBe("12 ");
  act(() => root.unmount());
});
