// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";
import { HomeFeedHighlights } from "./HomeFeedHighlights";

beforeEach(() => {
  // The translator returns the key itself, so the expected lines hold phrase keys. Only "policy"
  // has form ids, which is why the tickets' address below has an empty form_id_i.
  vi.stubGlobal("ZELTO", {
    ___: { t: (key: string) => key },
    appSettings: { loop_form_id: 13 },
    forms: { formIdsOfType: (type: string) => (type === "policy" ? "8,9" : "") },
    store: { getState: () => ({ userSettings: { user_id: 5 } }) },
  });
});

/**
 * Gives a pair for each drawn card, its address and the texts of its lines, so the template is
 * tested too.
 */
function cardsFor(highlights: object) {
  const view = new HomeFeedHighlights();
  view.setHighlights(highlights);
  return [...view.generateHighlightsHtml().children].map((card) => [
    (card as HTMLElement).dataset.href,
    [...card.querySelectorAll(".itemTotals")].map(({ textContent }) => textContent),
  ]);
}

// A zero count drops its line, as with required, and a card without lines is dropped whole, as
// with tasks.
it("shows a card for each kind of waiting work, with a line for each count", () => {
  expect(cardsFor({})).toEqual([]);
  expect(cardsFor({ training: { recommended: 2, required: 0 }, tasks: 0, policies: 1 })).toEqual([
    ["/search?q=&adv_training=incomplete&form_id_i=13", ["2 highlights_recommended"]],
    [
      "/search?q=&form_id_i=8,9&adv_sort_relevance=1&adv_search_all_loops=1&adv_policy=incomplete",
      ["1 highlights_unaccepted"],
    ],
  ]);
});

// Without a list, the four default statuses are sought. In a given one, & and # are encoded, or
// they would cut the value short, while the || between statuses stays.
it.each([
  [undefined, "Open||Assigned||In Progress||Waiting for Response"],
  [["Open", "R&D #1 = 100%"], "Open||R%26D %231 %3D 100%25"],
])("the tickets' card looks for the statuses %j", (help_desk_statuses, sought) => {
  const [card] = cardsFor({ tickets: 3, help_desk_statuses });
  expect(card?.[0]).toBe(`/search?q=&urgency=&assigned_to=5&form_id_i=&adv_sort_relevance=1&ticket_status=${sought}`);
});
