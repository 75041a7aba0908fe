// @vitest-environment jsdom

import { ServiceError } from "app/_helpers/ServiceError";
import type { MenuLink, NavPluginEntry } from "app/types/menu";
import { afterEach, expect, it, vi } from "vitest";
import { extractRoomsLinks } from "./collectionItems";

/**
 * Vitest moves `vi.mock` above the imports, so the functions used in it must come from
 * `vi.hoisted`, which moves up with it.
 */
const { requestOrThrow, errorMsg } = vi.hoisted(() => ({ requestOrThrow: vi.fn(), errorMsg: vi.fn() }));
vi.mock("app/_helpers/request", () => ({ requestOrThrow }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg }));
// All tests share these two mocks. The reset drops answers and recorded calls, as the checks
// compare the complete list of calls.
afterEach(() => {
  requestOrThrow.mockReset();
  errorMsg.mockReset();
});

/**
 * The key is also the name, so the expected names below can be read as keys.
 */
const link = (key: string, rooms?: MenuLink["rooms"]): MenuLink => ({ key, id: key, type: "link", name: key, rooms });
const links = { l12: link("l12"), x1: link("x1"), pl7: { key: "pl7", name: "pl7" } as NavPluginEntry };
const rooms = [
  { loop_id: 12, name: "Sales" },
  { loop_id: 15, name: "Support" },
];

// In the first case 15 and "12" both count as rooms, whether number or text. The request names
// them as listed, "15,12", while the answer has 12 first, so the result shows that the list
// decides the order and not the answer.
it.each([
  [
    "rooms first, each kind in the order of the list",
    ["x1", 15, "pl7", "12"],
    "15,12",
    ["Support", "Sales", "x1", "pl7"],
  ],
  ["a room by the key of its link is a link", ["l12", 12], "12", ["Sales", "l12"]],
  ["what is gone is left out", [99, "gone", 12], "99,12", ["Sales"]],
  ["links alone ask for nothing", ["x1"], undefined, ["x1"]],
  ["nothing listed", undefined, undefined, []],
])("%s", async (_, listed, asked, shown) => {
  requestOrThrow.mockResolvedValue({ rooms });
  const { items } = await extractRoomsLinks(link("c1", listed), links, new AbortController().signal);
  expect(items.map(({ name }) => name)).toEqual(shown);
  expect(requestOrThrow.mock.calls.map(([address]) => address)).toEqual(
    asked ? [`/looplist/1/folders.json?loop_ids=${asked}`] : [],
  );
});

// A null in place of the answer, of its lists or of a single room may cost the rooms, but not the
// links.
it.each([null, {}, { rooms: null, folders: null }, { rooms: [null] }])(
  "shows its links when the service answers %j",
  async (answer) => {
    requestOrThrow.mockResolvedValue(answer);
    const content = await extractRoomsLinks(link("c1", [12, "x1"]), links, new AbortController().signal);
    expect(content).toMatchObject({ folders: {}, items: [{ name: "x1" }] });
  },
);

// The failures part ways in `getRoomsInfo`: the `ServiceError` with status 200 and a body stops
// there, the other two go on to `tellFailure`. That one is not mocked, so the last case also
// checks that it keeps quiet about an `AbortError`.
it.each([
  ["tells of a failure", new Error("No connection"), [["No connection"]]],
  ["is silent where there are only links", new ServiceError("", 200, { error: 1 }), []],
  ["is silent once the screen was left", new DOMException("", "AbortError"), []],
])("%s", async (_, failure, told) => {
  requestOrThrow.mockRejectedValue(failure);
  const { items } = await extractRoomsLinks(link("c1", [12]), links, new AbortController().signal);
  expect(items).toEqual([]);
  expect(errorMsg.mock.calls).toEqual(told);
});
