/*
 * Checks which list a folder choice, a typed text and a room lead to, as the kind, folder and
 * query that getNewListParams returns.
 */
import { expect, test } from "vitest";
import { getNewListParams } from "./filteredList";

/**
 * The value is a name, so Number() gives NaN and, with a formType, the branch for special lists is
 * taken. The id 12 in the result comes from optionId.
 */
const events = { optionValue: "upcomingEvents", optionId: "12", optionType: "loops", formType: "events" };

test.each([
  ["all folders", { optionValue: "0" }, "", 12, [12, false, "q="]],
  ["words in a room", { optionValue: "0" }, "a&b", 12, ["searchResults", false, "q=a%26b&loop_id=12"]],
  ["a folder", { optionValue: "1201" }, "", 12, [false, "1201", "q="]],
  ["words in a folder", { optionValue: "1201" }, "a", 12, ["searchResults", false, "q=a&folder_id_i=1201"]],
  ["events", { ...events, filterValue: "upcoming" }, "a", 12, ["events", "12", "q=a&type=loops&filter=upcoming"]],
  ["home, also without words", { optionValue: "0" }, "", 0, ["searchResults", false, "q=&adv_list_filter=home"]],
  ["private posts", { optionValue: "0" }, "a", "privatePosts", ["searchResults", false, "q=a&adv_list_filter=pp"]],
])("%s", (_, option, quickSearchInputValue, room, expected) => {
  expect(getNewListParams({ ...option, quickSearchInputValue }, room, room)).toEqual(expected);
});

test("archived posts stay archived", () => {
  // Room and shown kind differ here. With 12 as the shown kind, the same words would give
  // searchResults and loop_id=12.
  expect(getNewListParams({ optionValue: "0", quickSearchInputValue: "a" }, 12, "archived")).toEqual([
    "archived",
    12,
    "q=a",
  ]);
});
