// @vitest-environment jsdom
import { Loops } from "app/_collections/Loops";
import type { UserSettings } from "app/types/userSettings";
import Backbone from "backbone";
import { describe, expect, it, vi } from "vitest";
import { isOutsideMember, userSettingsUtils } from "./userSettingsUtils";

const as = (userSettings: Partial<UserSettings>) => {
  // Replaces the whole global with an empty `Loops`, so call it before a room is added: earlier
  // rooms are gone afterwards.
  window.ZELTO = { store: { getState: () => ({ userSettings }) }, loops: new Loops() } as unknown as Zelto;
};

describe("what a member may do", () => {
  it.each([
    ["super", [true, true, true]],
    ["app", [false, true, true]],
    ["team", [false, false, true]],
    ["none", [false, false, false]],
    [undefined, [false, false, false]],
  ] as const)("follows from the level %s", (admin_level, expected) => {
    as({ admin_level });
    const { isSuperAdmin, isAppAdmin, isTeamAdmin, isAdminOfRoom } = userSettingsUtils;
    expect([isSuperAdmin(), isAppAdmin(), isTeamAdmin()]).toEqual(expected);
    // No `loops_admin_of` is given, so the level alone decides: "app" is enough for any room,
    // "team" is not.
    expect(isAdminOfRoom(1)).toBe(expected[1]);
  });

  // Ids are compared as whole entries: 1 is not found in "3,12" although 12 begins with it.
  // Entries are not trimmed either: "3, 12" splits into "3" and " 12", which differs from "12".
  it.each([
    ["3,12", [false, true, true]],
    [
      [3, 12],
      [false, true, true],
    ],
    ["3, 12", [false, false, false]],
    [undefined, [false, false, false]],
  ])("follows from the rooms %j", (rooms, expected) => {
    as({ loops_admin_of: rooms as string });
    expect([1, 12, "12"].map(userSettingsUtils.isAdminOfRoom)).toEqual(expected);
    // The highest level is set to show that it has no say in membership: without rooms all three
    // answers stay false.
    as({ loops_allowed: rooms, admin_level: "super" });
    expect([1, 12, "12"].map(userSettingsUtils.isMemberOfRoom)).toEqual(expected);
  });

  it.each([
    [{ is_admin: 1, only_admin_can_create_posts: 1 }, 1],
    [{ is_member: 1 }, 1],
    [{ is_member: 1, only_admin_can_create_posts: 1 }, 0],
    [{}, 0],
  ] as const)("allows to post in %o: %i", (room, expected) => {
    as({});
    ZELTO.loops.add({ loop_id: 1, ...room });
    expect(userSettingsUtils.canPostInRoom("1")).toBe(expected);
  });

  it("asks for a room that is not known yet", () => {
    as({});
    const ask = vi.spyOn(Backbone, "ajax").mockReturnValue({} as JQuery.jqXHR);
    expect([userSettingsUtils.canPostInRoom(7), userSettingsUtils.canPostInRoom(7)]).toEqual([0, 0]);
    // The first call adds the room to `ZELTO.loops` before it fetches, so the second finds it
    // there and sends nothing.
    expect(ask).toHaveBeenCalledOnce();
    const answer = ask.mock.lastCall?.[0]?.success as (content: object) => void;
    answer({ t: 1, loops: [{ loop_id: 7, is_member: 1 }] });
    expect(userSettingsUtils.canPostInRoom(7)).toBe(1);
  });
});

it.each([
  [{ external_user: 1 }, true],
  [{ is_external: 1 }, true],
  [{ external_user: 0 }, false],
  [{}, false],
])("tells whether %o is from outside", (member, expected) => expect(isOutsideMember(member)).toBe(expected));
