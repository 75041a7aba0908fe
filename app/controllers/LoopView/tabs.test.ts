/*
 * Checks which tabs a room shows for given rights, in their order, and whether the menu for
 * further tabs exists.
 */
import { expect, test } from "vitest";
import { hasMoreTab, type TabRights, tabsOf } from "./tabs";

/**
 * "event_vo" shows that the events tab goes by prefix, while tasks need exactly "task".
 */
const everything = ["discussion", "task", "training", "help_desk", "event_vo", "policy"];
/**
 * The least rights; each row overrides just the fields it is about.
 */
const member: TabRights = { types: [], containsTraining: false, isAdministrator: false, seesAnalytics: false };

test.each<[string, Partial<TabRights>, string[], boolean]>([
  ["a member beside events", { types: ["event"] }, ["details", "events"], false],
  ["a member beside everything", { types: everything, containsTraining: true }, ["details", "tasks", "events"], true],
  ["who looks after all members", { types: ["event"], seesAnalytics: true }, ["details", "events", "analytics"], false],
  [
    "an administrator",
    { types: everything, containsTraining: true, isAdministrator: true, seesAnalytics: true },
    ["details", "tasks", "training", "helpDesk", "events", "policy", "analytics"],
    true,
  ],
])("the tabs of %s", (_who, rights, tabs, hasMore) => {
  expect(tabsOf({ ...member, ...rights }).map(({ name }) => name)).toEqual(tabs);
  expect(hasMoreTab({ ...member, ...rights })).toBe(hasMore);
});
