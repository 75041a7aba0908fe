import { onlineMembersReducer } from "app/_reducers/onlineMembersReducer";
import type { RootState, Thunk } from "app/_reducers/store";
import { expect, it } from "vitest";
import { memberDisconnected, updateOnlineMembers, usersConnectedAllRooms } from "./onlineMemberActions";

const ann = { user_id: 12, current_socket_id: "a" };

it.each<[string, Thunk[], number[]]>([
  [
    "rooms come as text or as a list",
    [
      usersConnectedAllRooms({
        users: [
          { user_id: 7, realtime_loops: "3,5" },
          { user_id: 8, realtime_loops: [5, 9] },
        ],
      }),
    ],
    [3, 5, 9],
  ],
  ["somebody comes", [updateOnlineMembers({ ...ann, room_ids: [4, 9] })], [4, 9]],
  ["one room, as text", [updateOnlineMembers({ ...ann, loop_id: "7" })], [7]],
  ["the member himself does not count", [updateOnlineMembers({ user_id: 5, room_ids: [4] })], []],
  [
    "who comes again changes nothing",
    [updateOnlineMembers({ ...ann, room_ids: [4] }), updateOnlineMembers({ ...ann, room_ids: [9] })],
    [4],
  ],
  ["who leaves takes his rooms along", [updateOnlineMembers({ ...ann, room_ids: [4] }), memberDisconnected(ann)], []],
  [
    "but not while he is there elsewhere",
    [
      updateOnlineMembers({ ...ann, room_ids: [4] }),
      updateOnlineMembers({ ...ann, current_socket_id: "b", room_ids: [4] }),
      memberDisconnected(ann),
    ],
    [4],
  ],
  [
    "who has left while the connection was lost is gone",
    [updateOnlineMembers({ ...ann, room_ids: [4] }), usersConnectedAllRooms({ users: [] })],
    [],
  ],
  [
    "who was there before leaves as well",
    [
      usersConnectedAllRooms({ users: [{ ...ann, realtime_loops: [4] }], current_socket_id: "own" }),
      memberDisconnected(ann),
    ],
    [],
  ],
])("%s", (_, events, rooms) => {
  let state = onlineMembersReducer(undefined, { type: "@@init" } as never);
  const dispatch = (action: never) => {
    state = onlineMembersReducer(state, action);
  };
  const getState = () => ({ userSettings: { user_id: 5 }, onlineMembersReducer: state }) as unknown as RootState;
  for (const event of events) event(dispatch as never, getState, undefined);
  expect(state.onlineRooms).toEqual(rooms);
});
