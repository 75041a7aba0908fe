/*
 * Plays the older chat requests against a new service for each test. The sockets are replaced by a
 * function that notes the receiver, the event and its content, so that the tests can see who was
 * told what.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;
let told: unknown[][];

beforeEach(() => {
  service = new Service();
  told = [];
  const send: Sockets["send"] = (to, event, payload) => told.push([to !== "all" && to.alias, event, payload]);
  service.sockets = { send } as Sockets;
});

it("a message reaches the others in its room, and is new to them", async () => {
  const { post_id } = await askAs(service, "ann", "POST", "/posts/7/chat.json?uuid=u1", { body: "<p>Ready?</p>" });
  const news = { action: "new-post", user_id_from: 12, loop_id: 7, post_id, uuid: "u1", body: "<p>Ready?</p>" };
  // The whole list is compared, which also proves that Ann, who wrote the message, is told
  // nothing. It is awaited because the events need not have been sent when the answer arrives.
  await vi.waitFor(() =>
    expect(told).toEqual([
      ["peter", "chat message", expect.objectContaining(news)],
      ["peter", "notificationUpdateCount", { notification_reason: "new_chat_message", room_id: 7 }],
    ]),
  );
  const { posts, total_posts } = await askAs(service, "peter", "GET", "/posts/7/chat.json?limit=100");
  expect(total_posts).toBe(4);
  expect(posts[0]).toMatchObject({ post_id, message_content: "<p>Ready?</p>", user_id: 12 });
  const { unread_counts } = await askAs(service, "peter", "GET", "/loops/7/tracking_read_posts/1.json");
  expect(unread_counts).toEqual({ 7: 1 });
});

it.each([
  ["jdoe", "GET", "/posts/7/chat"],
  ["jdoe", "POST", "/posts/7/chat"],
  ["jdoe", "GET", "/members/7/chat"],
  ["peter", "DELETE", "/members/12/chat/7"],
  ["alan", "PUT", "/members/7/chat"],
  ["jdoe", "GET", "/atoms/9001"],
  ["peter", "GET", "/posts/12/chat"],
])("%s may not %s %s", async (user, method, path) => {
  // The list of members has to be there: without it the route would answer 405 for that reason
  // too, and the case would prove nothing about Alan's rights.
  const fields = method === "PUT" ? { "members[]": "2" } : undefined;
  expect((await askAs(service, user, method, path, fields)).status).toBe(405);
});
