/*
 * Checks how an address is cut down to its endpoint, how an app becomes a table row, and how
 * presses on the heads order those rows.
 */
import type { MiniApp } from "app/types/platform";
import { expect, test } from "vitest";
import { endpointOf } from "./miniAppDetails";
import { type MiniAppRow, rowOf, type Sorting, sortingAfter, sortRows } from "./miniAppRow";

test.each([
  [undefined, ""],
  ["https://apps.acme.test/shop", ""],
  ["https://acme.com/", ""],
  ["https://acme.com/shop", "/shop"],
  ["https://acme.com//shop", "/shop"],
  ["https://acme.com/go/other.com/shop", "/go/other."],
])("the endpoint of %s", (address, endpoint) => {
  expect(endpointOf(address)).toBe(endpoint);
});

const app = (platform_app_id: number, metadata = {}): MiniApp => ({
  platform_app_id,
  app_name: `App ${platform_app_id}`,
  type: "php",
  status: "ready",
  metadata,
});

test("a row counts rooms and groups, and an image that is still to come is none", () => {
  const groups = { a: { group_id: 1 }, b: { group_id: 2 } };
  expect(rowOf(app(1, { ecr_image_url: "", rooms: { chat: null }, groups }))).toMatchObject({
    ecr_url: undefined,
    room_count: 1,
    group_count: 2,
  });
  expect(rowOf(app(1))).toMatchObject({ room_count: 0, group_count: 0 });
});

test("a first press sorts downwards, a second one upwards, and what is equal keeps its place", () => {
  // The ids arrive as 2, 10, 9, which is neither order, so a sort that does nothing would fail
  // below.
  const rows = [app(2), app(10, { mysql_database_info: { username: "u" } }), app(9)].map(rowOf);
  let sorting: Sorting | undefined;
  const idsAfter = (by: keyof MiniAppRow) => {
    sorting = sortingAfter(sorting, by);
    return sortRows(rows, sorting).map(({ id }) => id);
  };
  expect(sortRows(rows, undefined)).toEqual(rows);
  expect(idsAfter("id")).toEqual([10, 9, 2]);
  expect(idsAfter("id")).toEqual([2, 9, 10]);
  // Only app 10 has a record and so comes first. Apps 2 and 9 both compare as empty text and stay
  // as they arrived.
  expect(idsAfter("mysql_database_info")).toEqual([10, 2, 9]);
  // Another head starts downwards again, and digits compare as numbers: App 10 stands above App 9.
  expect(idsAfter("name")).toEqual([10, 9, 2]);
});
