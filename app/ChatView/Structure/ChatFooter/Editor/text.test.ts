// @vitest-environment jsdom
import { expect, test } from "vitest";
import { emojiOfEmoticon, searchEmoji } from "./emoji";
import { highlightedCode } from "./highlighting";
import { getEmojiLastWord, getLastWord, lengthOfLast, replaceLastOccurrenceOfPattern } from "./text";

// The caret mark FEFF is dropped before the split, and a no-break space counts as a blank:
// "two&nbsp;" splits into "two" and "", so the word is empty. Without any block the editor's own
// text is read.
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

// The search runs over the markup as text, so "<3" has to be looked up as "&lt;3", and a word that
// a tag cuts in two is not found and leaves the markup as it was.
test.each([
  ["<p>&lt;3 and &lt;3</p>", "<3", "❤️", "<p>&lt;3 and ❤️</p>"],
  ["<p>abc:smi</p>", getEmojiLastWord("abc:smi"), "😀", "<p>abc😀</p>"],
  ["<p><b>:s</b>mi</p>", ":smi", "😀", "<p><b>:s</b>mi</p>"],
])("in %s the last %s becomes %s", (markup, word, replacement, changed) => {
  expect(replaceLastOccurrenceOfPattern(markup, word, replacement)).toBe(changed);
});

test("times, ratios, ports and drives are no emoji", () => {
  const twoDigits = (count: number) => Array.from({ length: count }, (_, number) => String(number).padStart(2, "0"));
  const minutes = twoDigits(24).flatMap((hour) => twoDigits(60).map((minute) => `${hour}:${minute}`));
  const others = [
    "7:00-9:00",
    "12:30h",
    "1:1",
    "10:",
    "http://intranet:80",
    "http:/",
    "C:\\",
    "room:7",
    "https://example.com/File:Map",
  ];
  // The minutes run from 00:00 to 23:59, 1440 in all. Results of one character pass, since a bare
  // colon looks for nothing.
  expect([...minutes, ...others].filter((word) => getEmojiLastWord(word).length > 1)).toEqual([]);
  // In "12:30:)" both colons follow a digit, so nothing is left; ":/" stays because no letter
  // stands before its colon.
  expect(["abc:smi", "12:30:)", ":/"].map(getEmojiLastWord)).toEqual([":smi", "", ":/"]);
  expect(["C:", "D:", "c:", "8)"].map(emojiOfEmoticon)).toEqual([undefined, undefined, undefined, undefined]);
});

test("a family is one character", () => {
  // Four people of two units each and three joiners make 11.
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
