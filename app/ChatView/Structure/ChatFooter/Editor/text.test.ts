// @vitest-environment jsdom
import { expect, test } from "vitest";
import { emojiOfEmoticon, searchEmoji } from "./emoji";
import { highlightedCode } from "./highlighting";
import { getEmojiLastWord, getLastWord, lengthOfLast, replaceLastOccurrenceOfPattern } from "./text";

test.each([
  ["<p>one</p><p>two @an\uFEFF</p>", "@an"],
  ["<p>one</p><p>two&nbsp;</p>", ""],
  ["<ul><li>a</li><li>b</li></ul>", "b"],
  ["", ""],
])("the last word of %s is %s", (markup, word) => {
  const editor = document.createElement("div");
  editor.innerHTML = markup;
  expect(getLastWord({ editor })).toBe(word);
});

test.each([
  ["<p>&lt;3 and &lt;3</p>", "<3", "❤️", "<p>&lt;3 and ❤️</p>"],
  ["<p>abc:smi</p>", getEmojiLastWord("abc:smi"), "😀", "<p>abc😀</p>"],
  ["<p><b>:s</b>mi</p>", ":smi", "😀", "<p><b>:s</b>mi</p>"],
])("in %s the last %s becomes %s", (markup, word, replacement, changed) => {
  expect(replaceLastOccurrenceOfPattern(markup, word, replacement)).toBe(changed);
});

test("a family is one character", () => {
  expect([lengthOfLast("We 👨‍👩‍👧‍👦"), lengthOfLast("We"), lengthOfLast("")]).toEqual([11, 1, 0]);
});

test("emoji are found by name and by emoticon", () => {
  expect(searchEmoji("smi")[0]?.colons).toMatch(/^:smi/);
  expect([":)", "<3", "word"].map(emojiOfEmoticon)).toEqual(["🙂", "❤️", undefined]);
});

test("code is told from prose", () => {
  expect(highlightedCode('{ "a": 1, "b": [true] }')).toContain("hljs-attr");
  expect(highlightedCode("Shall we meet at the canteen at twelve?")).toBeUndefined();
});
