// @vitest-environment jsdom
import { describe, expect, it, vi } from "vitest";
import { appAddress, openAddress, safeAddress } from "./addresses";
import { html } from "./html";
import { sanitize } from "./sanitize";

describe("html", () => {
  it("escapes every value but markup", () => {
    const name = `<img src=x onerror="alert('1')">`;
    const item = html`<li title="${name}">${name}</li>`;
    const escaped = "&lt;img src=x onerror=&quot;alert(&#39;1&#39;)&quot;&gt;";
    expect(String(item)).toBe(`<li title="${escaped}">${escaped}</li>`);
    // An item is markup already and goes in unescaped, also from within a list; 0 is printed,
    // while null and false leave nothing.
    expect(String(html`<ul>${[item, html`<li>${0}${null}${false}</li>`]}</ul>`)).toBe(`<ul>${item}<li>0</li></ul>`);
  });
});

describe("sanitize", () => {
  // These come back character for character. Writing them out from a parsed tree would turn a bare
  // "&" into "&amp;".
  it.each(["a < b & c > d", "1 <2", "x&nbsp;y"])("leaves %s untouched", (text) => {
    expect(String(sanitize(text))).toBe(text);
  });

  // What may stay depends on the element and the name: "appLink" and "data-id" go from the
  // paragraph but stay on the link, and the id "app" goes while "previewPresentation" stays. A
  // script goes with its content, a label and a dialog leave their text. A style that loses a part
  // is written anew, hence the added semicolon.
  it.each([
    ["<b>x</b><script>alert(1)</script>", "<b>x</b>"],
    ['<img src="x" onerror="alert(1)">', '<img src="x">'],
    ['<a href="javascript:alert(1)">x</a>', "<a>x</a>"],
    ['<p class="k hljs-tag appLink" data-id="1" id="app">x</p>', '<p class="hljs-tag">x</p>'],
    ['<a class="appLink openModal" data-id="1">x</a>', '<a class="appLink openModal" data-id="1">x</a>'],
    ['<i id="previewPresentation" data-action="a">x</i>', '<i id="previewPresentation" data-action="a">x</i>'],
    ['<p style="color:red">x</p>', '<p style="color:red">x</p>'],
    ['<p style="color: red; position: fixed; z-index: 3">x</p>', '<p style="color: red;">x</p>'],
    ['<iframe src="https://evil.test"></iframe>x', "x"],
    ['<img name="phoneShellRuntime" src="x"><map name="m"></map>', '<img src="x"><map name="m"></map>'],
    ['<label for="posts345like">x</label><dialog open="">y</dialog>', "xy"],
  ])("takes what runs out of %s", (markup, expected) => {
    expect(String(sanitize(markup))).toBe(expected);
  });

  it("leaves classes and data to an editor, and to nobody after it", () => {
    const text = '<p class="k" data-id="1">x</p>';
    expect(String(sanitize(text, { keepsClasses: true }))).toBe(text);
    // The second call has no option: what the first one allowed must not carry over to later
    // calls.
    expect(String(sanitize(text))).toBe("<p>x</p>");
  });
});

describe("addresses from outside", () => {
  // URL parsing ignores the case of a scheme, drops spaces and control characters before it and
  // line breaks inside it, so the second to fourth address still mean "javascript:".
  it.each([
    "javascript:alert(1)",
    " JavaScript:x",
    "java\nscript:x",
    "\u0001javascript:x",
    "data:text/html,x",
    "vbscript:x",
  ])("refuses %j", (address) => {
    const open = vi.spyOn(window, "open").mockReturnValue(null);
    expect(safeAddress(address)).toBeUndefined();
    openAddress(address);
    expect(open).not.toHaveBeenCalled();
  });

  // A colon further on does not make a scheme: the second and the last address contain one and
  // still come back unchanged.
  it.each([
    "/posts/1",
    "https://a.test/javascript:x",
    "mailto:a@b.c",
    "tel:1",
    "blob:x",
    "combrevanta:/x",
    "posts?q=data:1",
  ])("follows %s", (address) => expect(safeAddress(address)).toBe(address));

  it("keeps the scheme and port of the app's own host", () => {
    // The host includes the port. While the domain name equals it, the address takes the page's
    // own origin; the other name below gets https.
    window.ZELTO = { appSettings: { domain_name: location.host } } as Zelto;
    expect(appAddress("/x")).toBe(`${location.origin}/x`);
    ZELTO.appSettings = { domain_name: "acme.test" };
    expect(appAddress("/x")).toBe("https://acme.test/x");
  });
});
