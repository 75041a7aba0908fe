// @vitest-environment jsdom
import { ApolloClient, ApolloLink, InMemoryCache } from "@apollo/client";
import { ApolloProvider } from "@apollo/client/react";
import { act, useEffect } from "react";
import { createRoot } from "react-dom/client";
import { NEVER, Subject } from "rxjs";
import { afterEach, expect, test, vi } from "vitest";
import { useOnlinePresence } from "./OnlinePresenceContext";
import { OnlinePresenceContextProvider } from "./OnlinePresenceContextProvider";

function Dot({ id }: { id: number }) {
  const { register, isOnline } = useOnlinePresence(id);
  useEffect(register);
  return isOnline ? `${id} ` : "";
}

afterEach(() => vi.useRealTimers());

test.each([
  [true, ["5 12", "12", ""]],
  [false, ["5 12", "5 12", "5 12"]],
])("users who do not check in again are gone after a while (%s)", async (removeIdle, expected) => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"], now: 1_000_000 });
  const notices = new Subject<ApolloLink.Result>();
  const link = new ApolloLink(({ operationName }) => (operationName === "UserOnlineNotification" ? notices : NEVER));
  const client = new ApolloClient({ link, cache: new InMemoryCache() });
  const box = document.createElement("div");
  const root = createRoot(box);
  await act(async () =>
    root.render(
      <ApolloProvider client={client}>
        <OnlinePresenceContextProvider options={{ removeIdle }}>
          <Dot id={5} />
          <Dot id={12} />
        </OnlinePresenceContextProvider>
      </ApolloProvider>,
    ),
  );
  const checkIn = (id: number, timestamp: number) =>
    act(async () => notices.next({ data: { userOnlineNotification: { type: "checkIn", id, timestamp } } }));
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
