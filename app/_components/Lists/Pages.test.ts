/*
 * Drives `Pages` with mocked answers and checks both the resulting items and the offsets that were
 * asked for. The first two tests share `load`, so each resets it before queuing its answers.
 */
import { expect, it, vi } from "vitest";
import { type Page, Pages } from "./Pages";

const load = vi.fn<(offset: number) => Promise<Page<number>>>();
const asked = () => load.mock.calls.map(([offset]) => offset);

it("asks again for what failed, also for the first page of a list that was complete", async () => {
  load.mockReset().mockResolvedValueOnce({ items: [1, 2], hasMore: false });
  const pages = new Pages({ load, keyOf: (item) => item });
  await pages.reload();
  // Asks for nothing, as the list is complete; a request here would add an offset to the three
  // expected below.
  await pages.next();
  load.mockRejectedValueOnce(new Error("offline"));
  await pages.reload();
  expect(pages.state).toMatchObject({ items: [1, 2], failure: new Error("offline") });
  load.mockResolvedValueOnce({ items: [3], hasMore: false });
  // `hasMore` is still false from the first load, so it is the failure alone that makes `next` ask
  // again, from offset 0.
  await pages.next();
  expect([asked(), pages.state.items]).toEqual([[0, 0, 0], [3]]);
});

it("gets past a page of items that it has already, and ends at an empty one", async () => {
  load.mockReset().mockResolvedValueOnce({ items: [1, 2], hasMore: true });
  load.mockResolvedValueOnce({ items: [1, 2], hasMore: true }).mockResolvedValue({ items: [], hasMore: true });
  const pages = new Pages({ load, keyOf: (item) => item });
  // The repeated page adds no items but still moves the offset from 2 to 4. The empty page then
  // ends the list although it claims more, so the last two turns ask for nothing.
  for (let turn = 0; turn < 5; turn++) await pages.next();
  expect([asked(), pages.state.items]).toEqual([
    [0, 2, 4],
    [1, 2],
  ]);
});

it("keeps what was changed in a row, and skips nothing where that took the row out of the list", async () => {
  const names = vi.fn<(offset: number) => Promise<Page<{ id: number; name: string }>>>();
  const pages = new Pages({ load: names, keyOf: ({ id }) => id });
  names.mockResolvedValueOnce({ items: [{ id: 1, name: "old" }], hasMore: true, total: 2 });
  await pages.next();
  names.mockResolvedValueOnce({ items: [{ id: 2, name: "other" }], hasMore: true });
  const nextPage = pages.next();
  // Changes the row while the second page is under way, so the answer must be joined to the
  // changed row and not to the one from before the request.
  pages.update(1, (item) => ({ ...item, name: "new" }));
  await nextPage;
  expect(pages.state).toMatchObject({ items: [{ name: "new" }, { name: "other" }], total: 2 });
  const again = { id: 1, name: "old" };
  names.mockResolvedValueOnce({ items: [again, { id: 3, name: "last" }], hasMore: false });
  await pages.next();
  // Two items have come, but the changed one may have left the service's list, so the offset is 2
  // - 1 = 1. The old record that comes again neither replaces the new name nor adds a row.
  expect(names.mock.lastCall?.[0]).toBe(1);
  expect(pages.state.items.map(({ name }) => name)).toEqual(["new", "other", "last"]);
});
