/*
 * Checks how a list, the newest page and what came meanwhile are merged, with messages written as
 * words.
 */
import type { ChatMessage } from "app/types/chat";
import { expect, test } from "vitest";
import { withMissed } from "./messages";

/**
 * `lastId` is the first letter of the page, so the result shows whose cursor was kept: `x` when
 * the pages do not meet, otherwise that of the present list.
 */
const page = (words: string) => ({
  messages: words.split(" ").map((word) => ({ id: word, uuid: word }) as ChatMessage),
  cursor: { page: 2, lastId: words.slice(0, 1), hasMore: true },
});

test.each([
  ["a question before the member's own answer", "a b own", "b question own", "a b own", "a b question own"],
  ["what is written while the page loads", "a b", "b c", "a b d", "a b c d"],
  ["more than a page", "a b own", "x y own", "a b own", "x y own"],
  ["nothing", "a b", "a b", "a b", "a b"],
])("after a lost connection the list takes up %s", (_, known, newest, now, expected) => {
  const list = withMissed({ known: page(known).messages, newest: page(newest), now: page(now) });
  expect(list).toEqual(page(expected));
});
