/*
 * Pins down which word `currentWord` finds at the caret and what `complete` writes in its place.
 * The tables cut their texts in two at the caret; the remaining cases pass both halves directly.
 */
import { describe, expect, it } from "vitest";
import { complete, currentWord } from "./currentWord";

/** "|" marks the caret. */
const split = (text: string) => text.split("|") as [string, string];

describe("the word at the caret", () => {
  // Two `undefined` mean that there is no word: the "@" in "x@an" follows a letter, and "said" has
  // no capital.
  it.each([
    ["Hello @an|", "@", "an"],
    ["@an|na, hello", "@", "anna"],
    ["x\n@an|", "@", "an"],
    ["mail me: x@an|", undefined, undefined],
    ["#bud|", "#", "bud"],
    ["about#bud|", "#", "bud"],
    ["see +Ann|", "+", "Ann"],
    ["Ann Le|", "A", "Ann Le"],
    ["Ann said|", undefined, undefined],
    ["hello|", undefined, undefined],
    ["@|", "@", ""],
    ["#budget |", undefined, undefined],
  ])("in %j begins with %j: %j", (text, symbol, word) => {
    const found = currentWord(...split(text));
    expect([found?.symbol, found?.word]).toEqual([symbol, word]);
  });

  it("is none after a finished mention", () => {
    // Without the third argument the word would be "ann " here, and "ann B" below.
    expect(currentWord("Hello @ann ", "", "ann")?.word).toBe("");
    expect(currentWord("Hello @ann B", "", "ann")?.word).toBe("B");
  });

  it("is found at once in an endless word", () => {
    // Only the last 200 characters are searched, so 20,002 take no longer.
    const start = performance.now();
    currentWord(`${"A".repeat(20_000)} b`, "");
    expect(performance.now() - start).toBeLessThan(500);
  });
});

// The choice brings its own symbol, so the typed "#" of "#BUD" goes too.
it.each([
  ["Hello @an|", "@anna", "Hello @anna |"],
  ["Hello @an|na, hello", "@anna", "Hello @anna |, hello"],
  ["Hello @an| and you", "@anna", "Hello @anna | and you"],
  ["Ann Le| knows", "@ann", "@ann | knows"],
  ["in #BUD|", "#budget", "in #budget |"],
])("%j with %j becomes %j", (text, choice, expected) => {
  const [before, after] = split(text);
  const word = currentWord(before, after);
  const result = word && complete(before, after, word, choice);
  expect(result && `${result.text.slice(0, result.caret)}|${result.text.slice(result.caret)}`).toBe(expected);
});
