/*
 * Runs GraphQL requests through the real HTTP handler against a new Service for each test, with
 * only the sockets replaced. The helper ask() signs a member in, sends one field and returns its
 * value or the error message, so that refusals and results are compared in the same way. Notices
 * to members land in "told", which the test of the chat's life compares as a whole.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Sockets } from "../service.ts";
import { Service } from "../service.ts";
import { answerGraphql } from "./http.ts";

let service: Service;
let told: unknown[][];

// Tests rename and delete rooms, so each starts from untouched data.
beforeEach(() => {
  service = new Service();
  told = [];
  // Records the alias of the receiver, or false for a notice to all.
  const send: Sockets["send"] = (to, event, payload) => told.push([to !== "all" && to.alias, event, payload]);
  service.sockets = { send } as Sockets;
});

/** Sends a query for one field as a member. Resolves with its value, or with the refusal. */
async function ask(user: string, field: string) {
  const member = [...service.organisation.members.values()].find(({ alias }) => alias === user);
  // Fails at once on a mistyped alias, which could otherwise look like a refusal.
  if (!member) return expect.fail(`Nobody is called ${user}`);
  const { shared_key, session_key } = service.sessions.start(member);
  const headers = { "x-zelto-shared-key": shared_key, "x-zelto-session-key": session_key };
  // The operation is guessed from the start of the field name: "getRoom" is sent as a query,
  // "editRoomName" as a mutation. A new query with another prefix has to be added to the pattern.
  const query = /^(get|search)/.test(field) ? `{ ${field} }` : `mutation { ${field} }`;
  const body = JSON.stringify({ query });
  const answer = await answerGraphql(service, new Request("http://local/graphql", { method: "POST", headers, body }));
  const { data, errors } = await answer.json();
  // Only the first value is read, so a call can ask for one top-level field.
  return errors?.[0].message ?? Object.values(data)[0];
}

test.each([
  ["eve", "getRoom(roomId: 12) { name }"],
  ["peter", "getRoom(roomId: 99) { name }"],
  ["nina", "subscribeToRoom(roomId: 21) { id }"],
  ["peter", 'editRoomName(input: { roomId: 21, name: "Mine" }) { id }'],
  ["alan", "deleteRoom(roomId: 21) { id }"],
  ["sue", "deleteRoom(roomId: 12) { id }"],
])("%s may not %s", async (user, field) => {
  expect(await ask(user, field)).toBe("Not available.");
});

// The steps build on each other and cannot be reordered: the rename reaches the two members of
// that moment, the deletion only the last one left.
test("a chat is renamed, joined, left and deleted, and those concerned hear of it", async () => {
  const members = async (field: string) => {
    const room = await ask("ann", `${field} { members { id } }`);
    return room.members.map(({ id }: { id: number }) => id);
  };
  await ask("ann", 'editRoomName(input: { roomId: 7, name: "Lift-off" }) { id }');
  // User 5 is in the room already: the list does not gain a second 5, and only user 7 is told of
  // joining.
  expect(await members("addMembersToRoom(input: { roomId: 7, userIds: [5, 7] })")).toEqual([5, 12, 7]);
  expect(await members("removeMemberFromRoom(input: { roomId: 7, userId: 5 })")).toEqual([12, 7]);
  expect(await ask("jdoe", "getRoom(roomId: 7) { name totalMembers }")).toEqual({ name: "Lift-off", totalMembers: 2 });
  expect(await ask("jdoe", "leaveRoom(roomId: 7) { deleted }")).toEqual({ deleted: true });
  expect(await ask("ann", "deleteRoom(roomId: 7) { deleted }")).toEqual({ deleted: true });
  expect(await ask("sue", "getRoom(roomId: 7) { name }")).toBe("Not available.");
  const change = (room_change_action: string, user_id: number) => ({ room_change_action, room_id: 7, user_id });
  // Notices may go out after the answer, so the comparison is repeated until it holds or time runs
  // out. It covers their order as well.
  await vi.waitFor(() =>
    expect(told).toEqual([
      ["peter", "menuInfoUpdated", undefined],
      ["ann", "menuInfoUpdated", undefined],
      ["jdoe", "roomMemberChange", change("joined_room", 7)],
      ["jdoe", "userSettingsUpdated", undefined],
      ["peter", "roomMemberChange", change("left_room", 5)],
      ["peter", "userSettingsUpdated", undefined],
      ["jdoe", "roomMemberChange", change("left_room", 7)],
      ["ann", "roomMemberChange", change("deleted_room", 12)],
    ]),
  );
});

// The upper-case search text shows that case does not matter, and the roomId narrows the result to
// one member.
test.each([
  ["members", '{ searchText: "ANN", type: user }', ["user-12", "user-14", "user-22"]],
  ["members of a room", '{ searchText: "ann", type: user, roomId: 21 }', ["user-12"]],
  ["nobody in a room that one may not see", '{ searchText: "", type: user, roomId: 24 }', []],
  ["members and groups", '{ searchText: "night", type: userAndGroup }', ["group-4"]],
])("finds %s", async (_, input, ids) => {
  const found = await ask("ann", `search(input: ${input}) { id }`);
  expect(found.map(({ id }: { id: string }) => id)).toEqual(ids);
});
