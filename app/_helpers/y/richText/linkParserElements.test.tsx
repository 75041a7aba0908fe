// @vitest-environment jsdom
import { renderToStaticMarkup } from "react-dom/server";
import { beforeEach, expect, it } from "vitest";
import { linkParserElements } from "./linkParserElements";

beforeEach(() => {
  // The domain is enough here: for "/posts/5-a-b" `appPage` takes the label from the address and
  // returns before it looks at `loops` or `profiles`.
  window.ZELTO = { appSettings: { main_domain_name: "acme.test" } } as Zelto;
});

/**
 * "%23" is an escaped "#". A bare one would begin the fragment and leave `q` empty.
 */
const hash = (tag: string) => `<a href="/search?q=%23${tag}" class="hash appLink">#${tag}</a>`;
const at = (alias: string) => `<a href="/profiles?alias=${alias}" class="at appLink">@${alias}</a>`;
const offsite = '<a href="http://www.ab.com" class="offsite">www.ab.com<span class="offsiteLink"></span></a>';

it.each([
  ["hello. world! ok", "hello. World! Ok"],
  ["wait... what", "wait... what"],
  ["a\n* one\n- two", "a\n<li>one</li>\n<li>two</li>"],
  ["a\n> one\n| two", "a\n<blockquote>one</blockquote>\n<blockquote>Two</blockquote>"],
  ["*bold* a*b*", "<strong>bold</strong> a*b*"],
  ["a _b_ %c% _", "a <u>b</u> <em>c</em> _"],
  ["#ff0000 #FF0000 #ab #a1 #1a", `#ff0000 ${hash("FF0000")} ${hash("ab")} #a1 ${hash("1a")}`],
  ["--a\n--note\nb", '--a<div class="sigToggle">...</div><div class="sigHide">note</div>\nb'],
  ["@ann, x@ann .@bob (@c.d.)", `${at("ann")}, x@ann ${at("bob")} (${at("c.d")}.)`],
  ["*a* www.ab.com *b*", `*a* ${offsite} <strong>b</strong>`],
  ['"www.ab.com" a@ab.com', "&quot;www.ab.com&quot; a@ab.com"],
  ["https://acme.test/posts/5-a-b", '<a href="/posts/5-a-b" class="richPostLink appLink">a b</a>'],
  ["<b title='#ab' onclick=alert(1)>c</b>", '<b title="#ab">c</b>'],
])("%j", (text, markup) => expect(renderToStaticMarkup(linkParserElements(text))).toBe(`<div>${markup}</div>`));

// The id "abc" is enough for `playerIn`, whereas `videoAt` wants eleven characters. The "&amp;"
// comes from React, which escapes attributes.
it.each([
  ["https://www.youtube.com/watch?v=abc&t=5", "https://www.youtube.com/embed/abc?rel=0&amp;showinfo=0&amp;ecver=1"],
  ["https://vimeo.com/12/x", "https://player.vimeo.com/video/12"],
])("plays %s", (text, src) => expect(renderToStaticMarkup(linkParserElements(text))).toContain(`<iframe src="${src}"`));

it("replaces the texts of a list", () => {
  // The element needs its own key, because it comes back inside an array; the texts around it get
  // their index as key.
  const element = <hr key="line" />;
  expect(renderToStaticMarkup(linkParserElements(["a", element, "b"]))).toBe("<div>a</div><hr/><div>b</div>");
});
