/*
 * Checks the phrases that rulesOf and welcomeRulesOf choose for a room. Mostly only the keys are
 * compared, in order, so moving a line in either list breaks a test, while a changed icon does
 * not. The first table covers who may post and comment, the second test the remaining rules, and
 * the last table the order of posts.
 */
import type { Loop } from "app/types/rooms";
import { expect, test } from "vitest";
import { rulesOf, welcomeRulesOf } from "./roomRules";

/**
 * Leaving is allowed and the order is by time, so no other rule mixes with the phrases about
 * writing.
 */
const open: Partial<Loop> = { visibility: "public", users_can_leave_voluntarily: 1, loop_post_sort: "default" };
const onlyOwners = { only_admin_can_create_posts: 1 } as const;
const silent = { prohibit_comments: 1 } as const;
const keys = (rules: { key: string }[]) => rules.map(({ key }) => key);

/**
 * The phrases after "public_loop": for a member and for an administrator on the room's page, and then for both in the
 * greeting.
 */
test.each<[Partial<Loop>, string[], string[], string[], string[]]>([
  [
    {},
    ["room_settings_post_and_comment"],
    ["members_can_post"],
    ["room_settings_post_and_comment"],
    ["room_settings_post_and_comment"],
  ],
  [
    silent,
    ["room_settings_post"],
    ["all_members_post", "prohibit_comments"],
    ["room_settings_post"],
    ["room_settings_post"],
  ],
  [
    onlyOwners,
    ["room_settings_comment"],
    ["all_members_comment", "only_owners_can_post"],
    ["room_settings_comment"],
    ["room_settings_post_and_comment"],
  ],
  [
    { ...onlyOwners, ...silent },
    ["room_settings_only_view"],
    ["prohibit_comments", "only_owners_can_post"],
    ["room_settings_only_view"],
    ["room_settings_post"],
  ],
])("who writes: %j", (options, member, administrator, guest, newAdministrator) => {
  const room = { ...open, ...options };
  expect(keys(rulesOf(room, false))).toEqual(["public_loop", ...member]);
  expect(keys(rulesOf(room, true))).toEqual(["public_loop", ...administrator]);
  expect(keys(welcomeRulesOf(room, false))).toEqual(["public_loop", ...guest]);
  // A limit to owners does not bind an administrator, so the greeting still names posting where
  // the member's names only comments.
  expect(keys(welcomeRulesOf(room, true))).toEqual(["public_loop", ...newAdministrator]);
});

test("all other rules of a room", () => {
  // users_can_leave_voluntarily is absent here, and a missing value counts as a ban on leaving.
  const room: Partial<Loop> = {
    visibility: "private",
    dont_allow_home_feed_removal: 1,
    auto_subscribe: 1,
    loop_post_sort: "title_alpha_asc",
    meta: { auto_archive: { status: "active", days: 60, folders: [] } },
    wiki_room: 1,
    request_loop: 1,
  };
  const said = [
    "private_loop",
    "members_cannot_leave",
    "members_cannot_hide",
    "room_settings_autosub",
    "posts_sorted",
    "loop_setting_auto_archive_smart_count",
    "members_can_post",
    "loop_option_wiki_room",
    "request_loop",
  ];
  // Administrators of the app who do not own the room are subscribed like all other members.
  expect(keys(rulesOf(room, true))).toEqual(said);
  expect(keys(rulesOf({ ...room, is_admin: 1 }, true))).toContain("members_are_autosubscribed");
  // Index 5 is the archive phrase in the list above; a rule put in before it moves the index.
  expect(rulesOf(room, true)[5]?.values).toEqual({ smart_count: 60 });
  expect(keys(welcomeRulesOf(room, true)).slice(1)).toEqual([
    "room_settings_subscribe",
    "room_settings_post_and_comment",
    "posts_sorted",
    "members_cannot_leave",
    "room_settings_all_view",
  ]);
});

// rulesOf looks for orders by time and welcomeRulesOf for orders by title, so both are asked. The
// number 1 becomes "1", which is missing from the first list and present in the second.
test.each([
  ["default", false],
  [0, false],
  [1, true],
  ["title_alpha_asc", true],
])("an order of %j is said: %s", (loop_post_sort, isSaid) => {
  const room = { ...open, loop_post_sort } as Partial<Loop>;
  expect(keys(rulesOf(room, false)).includes("posts_sorted")).toBe(isSaid);
  expect(keys(welcomeRulesOf(room, false)).includes("posts_sorted")).toBe(isSaid);
});
