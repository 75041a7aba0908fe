/*
 * Checks joinPages with messages of one letter each, so that pages and the joined list can be
 * written and compared as short strings.
 */
import type { ChatMessage } from "app/types/chat";
import { expect, test } from "vitest";
import { joinPages } from "./olderPages";

const pageOf = (said: string) => ({
  messages: [...said].map((id) => ({ id }) as unknown as ChatMessage),
  cursor: { page: 2, lastId: said[0] ?? "", hasMore: true },
});

test.each([
  ["nothing older", "56", [], "56"],
  ["page after page", "56", ["34<5", "12<3"], "123456"],
  ["a page that came twice", "56", ["34<5", "34<5", "12<3"], "123456"],
  ["a newest page that was loaded anew", "78", ["34<5", "12<3"], "78"],
])("%s", (_, newest, older, shown) => {
  const pages = older.map((text) => {
    // "34<5" is a page with messages 3 and 4 that was asked for when 5 was the oldest.
    const [said = "", before = ""] = text.split("<");
    return { ...pageOf(said), before };
  });
  const list = joinPages(pageOf(newest), pages);
  expect(list.messages.map(({ id }) => id).join("")).toBe(shown);
  expect(list.cursor.lastId).toBe(shown[0]);
});
