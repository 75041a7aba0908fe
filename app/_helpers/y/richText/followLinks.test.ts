// @vitest-environment jsdom
import { beforeAll, beforeEach, expect, it, vi } from "vitest";
import { followLinks } from "./followLinks";

/**
 * Both ways a click can end, `window.open` and the router, write into this one list, so an entry
 * shows which way was taken and a second entry would show that both were.
 */
const opened: string[] = [];

// The listener sits on `document`, so one call lasts for all cases, although each replaces the
// body.
beforeAll(followLinks);
beforeEach(() => {
  opened.length = 0;
  vi.spyOn(window, "open").mockImplementation((address, target) => {
    opened.push(`${address} in ${target}`);
    return null;
  });
  const appRouter = { navigate: (path: string) => opened.push(path) };
  // The port belongs to the domain: `followInlineLink` compares it with `url.host`, which keeps a
  // port that is not the scheme's default.
  window.ZELTO = { appSettings: { main_domain_name: "acme.test:8080" }, appRouter } as unknown as Zelto;
});

it.each([
  ['<a class="offsite" href="http://ab.test">x</a>', "http://ab.test in _blank"],
  ['<a class="offsite" href="javascript:alert(1)">x</a>', undefined],
  ['<a class="inlineLink" href="http://acme.test:8080/posts/5?a=1#b">x</a>', "/posts/5?a=1#b"],
  ['<a class="inlineLink" href="https://beta-acme.test:8080/posts/5">x</a>', "/posts/5"],
  ['<a class="inlineLink" href="posts/5">x</a>', "/posts/5"],
  ['<a class="inlineLink" href="//ab.test/x">x</a>', "https://ab.test/x in _blank"],
  [
    '<a class="inlineLink" href="https://ab.test/?to=acme.test:8080/x">x</a>',
    "https://ab.test/?to=acme.test:8080/x in _blank",
  ],
  ['<a class="inlineLink" href="mailto:a@ab.test"><b>x</b></a>', "mailto:a@ab.test in _blank"],
  ['<a class="inlineLink" href="javascript:alert(\'http\')">x</a>', undefined],
  ['<a class="inlineLink" href="http://">x</a>', undefined],
  ['<a class="inlineLink" href="#top">x</a>', undefined],
  ['<a class="inlineLink appLink" href="/posts/5">x</a>', undefined],
  ['<span class="inlinePhoneNumber">555-123-4567</span>', "tel:555-123-4567 in _system"],
])("a click on %s opens %s", (markup, expected) => {
  document.body.innerHTML = markup;
  // A click on the inner "b" makes `closest` climb from the target to the link.
  const link = document.body.querySelector("b") ?? document.body.firstElementChild;
  // Without `bubbles` the event would not reach the listener on `document`.
  link?.dispatchEvent(new MouseEvent("click", { bubbles: true, cancelable: true }));
  expect(opened).toEqual(expected ? [expected] : []);
});
