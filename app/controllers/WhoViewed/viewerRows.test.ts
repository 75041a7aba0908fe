// @vitest-environment jsdom
import { beforeEach, expect, it } from "vitest";
import { viewerRows, type WhoViewedReply } from "./viewerRows";

/**
 * The member's id is a number here but reaches `viewerRows` as a string, so the tests also need
 * ids to match across types.
 */
const own = 5;
const people = (ids: number[]) => ids.map((u) => ({ u, n: `<b>M${u}</b>` }));
const rows = (reply: Partial<WhoViewedReply>) =>
  viewerRows({ views: [], total: 0, ...reply }, String(own), "toMail").map(({ markup }) => String(markup));

beforeEach(() => {
  globalThis.ZELTO = { ___: { t: (key: string) => key } } as unknown as Zelto;
});

it("lists all readers but the member, with their names as text", () => {
  const [first, second] = rows({ views: people([7, own]), total: 2 });
  expect(first).toContain('href="/members/7/profiles"><span>&lt;b&gt;M7');
  // Next to other readers the member keeps a row with empty markup; the list is empty only if
  // nobody else has read the text.
  expect(second).toBe("");
  expect(rows({ views: people([own]), total: 1 })).toEqual([]);
});

it("marks the readers from before the last edit, even if the member was the first of them", () => {
  // The mark belongs to the row of `after_user`, so it must appear even where the name is left
  // out.
  const [, second, third] = rows({ views: people([7, own, 8]), after_user: String(own), total: 3 });
  expect([second?.includes("who_views_before_edit"), third?.includes("who_views_before_edit")]).toEqual([true, false]);
  expect(second).not.toContain("M5");
});

it.each([
  [150, 98],
  [99, -1],
])("of %i readers the rest can be mailed after the last name", (total, place) => {
  const all = rows({ views: people(Array.from({ length: 99 }, (_, index) => 100 + index)), total });
  expect(all.findIndex((row) => row.includes("toMail"))).toBe(place);
});
