/*
 * Compares the exact markup that joinTags returns: line breaks between tags go, while single
 * blanks, breaks next to plain text and the inside of a pre block stay.
 */
import { expect, it } from "vitest";
import { joinTags } from "./joinTags";

it.each([
  ["<p>One</p>\n  <p>Two</p>", "<p>One</p><p>Two</p>"],
  ["<b>bold</b> <i>italic</i>", "<b>bold</b> <i>italic</i>"],
  ["<p>\r\n\n<b>One\ntwo</b></p>", "<p><b>One\ntwo</b></p>"],
  ["<ul>\n<li>x</li>\n</ul>\nText\n<p>y</p>", "<ul><li>x</li></ul>\nText\n<p>y</p>"],
  ["<p>x</p>\n<pre><b>a</b>\n<b>c</b></pre>\n<p>y</p>", "<p>x</p><pre><b>a</b>\n<b>c</b></pre><p>y</p>"],
])("%j becomes %j", (markup, joined) => expect(joinTags(markup)).toBe(joined));
