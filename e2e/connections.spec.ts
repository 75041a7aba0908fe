/*
 * Speaks to the service directly, without a page, to show that its GraphQL and real-time
 * connections work with real client libraries. Each way is tried without valid keys first, and
 * then with those of a member's session.
 */
import { createClient } from "graphql-ws";
import io from "socket.io-client";
import WebSocket from "ws";
import { expect, test } from "./harness.ts";

const headersOf = ({ shared_key, session_key }: { shared_key: string; session_key: string }) => ({
  "x-zelto-shared-key": shared_key,
  "x-zelto-session-key": session_key,
});

test("the service answers GraphQL over both ways, to members only", async ({ address, service }) => {
  // Called without an argument it sends no keys, which has to end in 401.
  const ask = (headers = {}) =>
    fetch(`${address}/graphql`, {
      method: "POST",
      headers,
      body: JSON.stringify({ query: "{ getMySettings { id adminLevel } }" }),
    });
  expect((await ask()).status).toBe(401);
  const keys = headersOf(await service.session("alan"));
  expect(await (await ask(keys)).json()).toEqual({ data: { getMySettings: { id: 2, adminLevel: "app" } } });

  const client = createClient({
    url: `${address.replace("http", "ws")}/graphql`,
    webSocketImpl: WebSocket,
    connectionParams: keys,
  });
  const notices = client.iterate({ query: "subscription { userOnlineNotification(userId: 5) { type id } }" });
  const first = notices.next();
  // A notice published before the subscription has reached the service is lost, so publishing is
  // repeated until one arrives.
  await expect(async () => {
    await service.publish("userOnlineNotification", { userId: 5 }, { type: "checkIn", id: 5 });
    // The race yields undefined while no notice has come, and the notice once it has, because it
    // stands first. So each try ends without waiting.
    expect(await Promise.race([first, undefined])).toBeTruthy();
  }).toPass();
  expect((await first).value).toEqual({ data: { userOnlineNotification: { type: "checkIn", id: 5 } } });
  await client.dispose();
});

test("the real-time socket speaks the client's protocol, to members only", async ({ address, service }) => {
  // A new connection each time keeps the member from sharing the stranger's, and without
  // reconnection a refusal is final.
  const connect = (query: object) =>
    io(address, { query, transports: ["websocket"], forceNew: true, reconnection: false });
  const stranger = connect({ shared_key: "x", session_key: "y" });
  await new Promise((resolve) => stranger.on("error", resolve));
  stranger.close();

  // The client sends its keys unescaped: a "+" arrives as a blank.
  const { shared_key, session_key } = await service.session("peter");
  const socket = connect({ shared_key: shared_key.replace("+", " "), session_key });
  await new Promise((resolve) => socket.on("connect", resolve));
  // Listening starts before the event is sent, or it could pass unheard.
  const heard = new Promise((resolve) => socket.on("menuInfoUpdated", resolve));
  await service.socket({ to: 5, event: "menuInfoUpdated", payload: { a: 1 } });
  expect(await heard).toEqual({ a: 1 });
  socket.close();
});
