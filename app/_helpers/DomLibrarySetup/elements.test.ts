// @vitest-environment jsdom
import jQuery from "jquery";
import { beforeEach, describe, expect, it } from "vitest";
import "./elements";
import { relativeTime } from "./relativeTime";

/**
 * Checks the jQuery methods from `./elements`, and relativeTime(), on a simulated page. A test
 * puts markup into the body through `box`, calls a method and reads the markup or state back.
 * Emptying the body removes its content, but not data stored on the body itself; tempText() clears
 * its own when it restores.
 */
const box = jQuery(document.body);

beforeEach(() => {
  box.empty();
});

describe("highlight", () => {
  // Strips the class from the result to keep the expected markup short.
  const marked = (markup: string, words: string | string[], options = {}) =>
    box
      .html(markup)
      .highlight(words, { element: "b", className: "h", ...options })
      .html()
      .replaceAll(' class="h"', "");

  // By default a match starts at a word: "plan" is skipped in "explanation", "nen" in "Grünen". A
  // leading "#" stays outside the mark, "+" and "." count literally, and words without letters
  // mark nothing.
  it.each([
    ["Plan, plan and explanation", "plan", "<b>Plan</b>, <b>plan</b> and explanation"],
    ["a plan", "PLAN", "a <b>plan</b>"],
    ["over <i>the</i> top", ["the", "", "top"], "over <i><b>the</b></i> <b>top</b>"],
    ["the #budget", "#budget", "the #<b>budget</b>"],
    ["1+1 (a.b)", ["1+1", "a.b"], "<b>1+1</b> (<b>a.b</b>)"],
    ["Im Grünen üben", ["üben", "nen"], "Im Grünen <b>üben</b>"],
    ["# and @", ["#", "@"], "# and @"],
    ["# and @", [], "# and @"],
    ["#plan", ["#", "plan"], "#<b>plan</b>"],
    ["x <style>x {}</style>", "x", "<b>x</b> <style>x {}</style>"],
  ])("in %j of %j", (markup, words, expected) => expect(marked(markup, words)).toBe(expected));

  it("minds its options, and marks nothing twice", () => {
    expect(marked("Explain it", "lain", { wordsOnly: false })).toBe("Exp<b>lain</b> it");
    expect(marked("It is it", "it", { caseSensitive: true })).toBe("It is <b>it</b>");
    // The body still holds the marked "it" from the line before. This run adds only "It", which
    // makes two.
    box.highlight("it", { element: "b", className: "h" });
    expect(box.find("b")).toHaveLength(2);
  });
});

it("brings the label of a button back, after however many others", () => {
  // The second text must not replace the stored markup, or the button would return to "Saving".
  box.html("<i></i>Publish").tempText("Saving").tempText("Still saving");
  expect(box.html()).toBe("Still saving");
  expect(box.tempText().html()).toBe("<i></i>Publish");
});

it("sets the caret in text fields and leaves others alone", () => {
  // A checkbox has no text selection, and setting one would throw, so it has to be skipped.
  box.html('<input value="abcdef"><input type="checkbox">');
  const [text] = box.find("input").selectRange(2, 4).toArray() as HTMLInputElement[];
  expect([text?.selectionStart, text?.selectionEnd]).toEqual([2, 4]);
});

it("copies styles as text", () => {
  box.html('<p style="line-height: 20px; font-family: serif">x</p>');
  const text = box.find("p");
  expect(text.getStyleObject(["fontFamily", "lineHeight"])).toBe("font-family:serif;line-height:20px;");
  // The record holds the other computed properties as well, hence the partial match.
  expect(text.getStyleObject()).toMatchObject({ fontFamily: "serif", lineHeight: "20px" });
});

describe("the time since", () => {
  // Months count from 0, so this is 4 March, 15:00 UTC. From there, 160,000 seconds reach back to
  // 2 March, while 119 seconds are still 1 minute.
  const now = Date.UTC(2026, 2, 4, 15);
  it.each([
    [-20, "now"],
    [-119, "1 minute ago"],
    [-7200, "2 hours ago"],
    [-100_000, "yesterday"],
    [-160_000, "2 days ago"],
    [-70 * 86_400, "2 months ago"],
    [3600, "in 1 hour"],
  ])("%i seconds from now is %s", (seconds, text) => {
    // The time to show is in seconds, the present in milliseconds.
    expect(relativeTime(now / 1000 + seconds, "en", now)).toBe(text);
  });
});
