/*
 * Checks the grouping with messages written as words: the letter is the writer, the number the
 * seconds after `t`. `A299` still joins `A0`, while `A300` begins a group.
 */
import type { ChatMessage } from "app/types/chat";
import { expect, test } from "vitest";
import { groupMessages } from "./groupMessages";

const t = 1_700_000_000;

test.each([
  ["", ""],
  ["A0 A299 A300", "A0 A299 | A300"],
  ["A0 A200 A400", "A0 A200 | A400"],
  ["A0 B1 A2", "A0 | B1 | A2"],
])("%s is shown as %s", (said, shown) => {
  const messages = said.split(" ").flatMap((word) => {
    const user = { id: word.charCodeAt(0), displayName: word[0] };
    // Splitting an empty text gives one empty word, which must not become a message.
    return word ? [{ uuid: word, timestamp: t + Number(word.slice(1)), user } as ChatMessage] : [];
  });
  const groups = groupMessages(messages).map((group) => group.messages.map(({ uuid }) => uuid).join(" "));
  expect(groups.join(" | ")).toBe(shown);
});
