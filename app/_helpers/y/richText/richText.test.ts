// @vitest-environment jsdom
import { flags } from "app/_helpers/y/platform";
import { createElement } from "react";
import { renderToStaticMarkup } from "react-dom/server";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { stripTags } from "../format";
import { makeLink, richExternalUrlFix, richText, unescapePreCodeBlocks } from "./index";
import { linkParserElements } from "./linkParserElements";

/**
 * Shared by all the fake records, so its calls must be cleared before each test. The set `asked`
 * in `webAddresses` is not cleared: an id that one test has asked for is not fetched again in a
 * later one.
 */
const fetchRecord = vi.fn();

beforeEach(() => {
  fetchRecord.mockClear();
  // Offers what `nameOf` uses: `get`, which gives undefined for an unknown id, and `model`, which
  // is constructed and fetched.
  const collection = (idAttribute: string, records: Record<string, Record<string, string>>) => ({
    get: (id: string) => records[id] && { get: (field: string) => records[id]?.[field] },
    model: class {
      static override = idAttribute;
      attributes: object;
      constructor(attributes: object) {
        this.attributes = attributes;
      }
      /**
       * `nameOf` reads `idAttribute` from the prototype, before there is an instance. A class
       * field would exist on instances alone, so this has to be a getter.
       */
      get idAttribute() {
        return idAttribute;
      }
      /**
       * Passes on the attributes and not the options, so that a test sees which id was asked for.
       */
      fetch = () => fetchRecord(this.attributes);
    },
  });
  // Names are stored with entities. "Q&amp;A" is decoded to "Q&A" and escaped again for the page;
  // without the decoding it would end as "Q&amp;amp;A".
  window.ZELTO = {
    appSettings: { main_domain_name: "acme.test" },
    loops: collection("loop_id", { 12: { name: "Sales <b>team</b>" }, 27: { name: "Q&amp;A" } }),
    profiles: collection("user_id", { 16: { display_user_name: "<img src=x>" } }),
  } as unknown as Zelto;
});

/** The markup as a page writes it after reading it. */
function shown(markup: string): string {
  // Expected and actual markup may differ in spelling alone, such as "<br/>" and "<br>" or "&#39;"
  // and "'" in an attribute. Parsing and writing it once evens that out. The content of a template
  // is inert, so no image loads meanwhile.
  const template = document.createElement("template");
  template.innerHTML = markup;
  return template.innerHTML;
}

const link = (address: string, scheme = "http") =>
  `<a href="${scheme}://${address}" class="offsite">${address}<span class="offsiteLink"></span></a>`;
const at = (alias: string) => `<a href="/profiles?alias=${alias}" class="at appLink">@${alias}</a>`;
const pill = (path: string, label: string) => `<a href="${path}" class="richPostLink appLink">${label}</a>`;

describe("plain text", () => {
  it.each([
    ["Hello world", "<p>Hello world</p>"],
    ["a\nb", "<p>a<br>b</p>"],
    ["a\n\nb", "<p>a</p><p>b</p>"],
    ["1 < 2 & 3 > 2", "<p>1 < 2 & 3 > 2</p>"],
    ["* x\n* y", "<div><ul><li> x </li><li> y</li></ul></div>"],
    ["* x\n\n- y", "<div><ul><li> x<br/><br/> </li><li> y</li></ul></div>"],
    ["Hello\n\n* x\n* y", "<p>Hello</p><div><ul><li> x </li><li> y</li></ul></div>"],
    ["* x\nend", "<div><ul><li> x </li></ul></div><br><p>end</p>"],
    ["-1\n**bold**\n-", "<p>-1<br>**bold**<br>-</p>"],
    [
      "see www.example.com and a@example.com @ann.",
      `<p>see ${link("www.example.com")} and a@example.com ${at("ann")}.</p>`,
    ],
    ["https://Example.com/a?b=1&c=(2), Example.COM", `<p>${link("Example.com/a?b=1&c=(2)", "https")}, Example.COM</p>`],
    [
      "(http://ab.test/Mercury_(planet)) (http://ab.test/x) http://ab.test/a_(b)&nbsp;(c)",
      `<p>(${link("ab.test/Mercury_(planet)")}) (${link("ab.test/x")}) ${link("ab.test/a_(b)")}&nbsp;(c)</p>`,
    ],
    ["node.js or word .com", "<p>node.js or word .com</p>"],
    [
      "http://ab.test/x'",
      `<p><a href="http://ab.test/x&#39;" class="offsite">ab.test/x'<span class="offsiteLink"></span></a></p>`,
    ],
    [
      "https://münchen.de/wiki/Köln, müller.de",
      `<p>${link("münchen.de/wiki/Köln", "https")}, ${link("müller.de")}</p>`,
    ],
    [
      "https://пример.рф/путь, http://موقع.مصر and Привет.Мир",
      `<p>${link("пример.рф/путь", "https")}, ${link("موقع.مصر")} and Привет.Мир</p>`,
    ],
    ["ann@müller.de, @jörg.", `<p>ann@müller.de, ${at("jörg")}.</p>`],
    ["firms <ten people, ends <b Friday", "<p>firms &lt;ten people, ends &lt;b Friday</p>"],
    ["a <ten> b", "<p>a &lt;ten&gt; b</p>"],
    ["@ann (@b.c_) x@ann @d", `<p>${at("ann")} (${at("b.c_")}) x@ann @d</p>`],
  ])("%j", (text, markup) => expect(richText(text)).toBe(shown(markup)));

  it("needs no mentions where they are not wanted", () => expect(richText("@ann", true)).toBe("<p>@ann</p>"));

  // `toBe` compares identity, so the array must come back itself and not as a copy.
  it.each([undefined, null, "", 3, ["a"]])("%j comes back as it is", (value) => expect(richText(value)).toBe(value));
});

describe("links into the app", () => {
  // Without a scheme "acme.test" is no address, because "test" is not among `topLevelParts`; "//"
  // counts as a scheme. The label is the slug of a post, else the name of the room or member, else
  // the address, as for "/forms".
  it.each([
    ["http://acme.test/loops/12/posts/123-my-first-post", pill("/loops/12/posts/123-my-first-post", "my first post")],
    ["https://acme.test/loops/12/posts", pill("/loops/12/posts", "Sales &lt;b&gt;team&lt;/b&gt;")],
    ["acme.test/loops/27/posts", "acme.test/loops/27/posts"],
    ["//acme.test/loops/27/posts", pill("/loops/27/posts", "Q&amp;A")],
    ["https://acme.test/members/16/profiles", pill("/members/16/profiles", "&lt;img src=x&gt;")],
    ["https://acme.test/forms", pill("/forms", "acme.test/forms")],
  ])("%s", (address, markup) => expect(richText(address)).toBe(`<p>${markup}</p>`));

  it("are found on a host without a dot", () => {
    // No dot means that `host` cannot match, so the alternative made from the domain has to find
    // it. That one yields no top-level part, which is why the address without a scheme stays text.
    // The next `beforeEach` restores the settings.
    ZELTO.appSettings = { main_domain_name: "localhost:4000" };
    expect(richText("http://localhost:4000/posts/5-a-b")).toBe(`<p>${pill("/posts/5-a-b", "a b")}</p>`);
    expect(richText("localhost:4000/posts/5-a-b")).toBe("<p>localhost:4000/posts/5-a-b</p>");
  });

  it("asks once for a room that it cannot name yet", () => {
    // The name is unknown in both rounds, so the address serves as label.
    const expected = `<p>${pill("/loops/99/posts", "acme.test/loops/99/posts")}</p>`;
    for (let i = 0; i < 2; i++) expect(richText("https://acme.test/loops/99/posts")).toBe(expected);
    // The second round finds "name 99" in `asked` and sends nothing.
    expect(fetchRecord.mock.calls).toEqual([[{ loop_id: "99" }]]);
  });
});

describe("films", () => {
  // A playlist has no single video and so no player. The id of "videos/1234" gets a "v" in front,
  // and `parent` is the host of the test page.
  it.each([
    [
      "https://www.youtube.com/watch?v=aqz-KE-bpKQ&t=5",
      "https://www.youtube.com/embed/aqz-KE-bpKQ?rel=0&showinfo=0&ecver=1",
    ],
    ["youtu.be/aqz-KE-bpKQ", "https://www.youtube.com/embed/aqz-KE-bpKQ?rel=0&showinfo=0&ecver=1"],
    ["https://vimeo.com/1084537", "https://player.vimeo.com/video/1084537"],
    ["https://www.dailymotion.com/video/x7u5n6e", "https://www.dailymotion.com/embed/video/x7u5n6e"],
    ["https://www.twitch.tv/videos/1234", "https://player.twitch.tv/?video=v1234&autoplay=false&parent=localhost"],
    [
      "https://www.youtube.com/watch?v=aqz-KE-bpKQ&t=%",
      "https://www.youtube.com/embed/aqz-KE-bpKQ?rel=0&showinfo=0&ecver=1",
    ],
    ["https://www.youtube.com/playlist?list=PL1", undefined],
    ["https://vimeo.com/channels/staff/1084537", "https://player.vimeo.com/video/1084537"],
  ])("%s", (address, src) => {
    const box = document.createElement("div");
    box.innerHTML = richText(address);
    // Reading the property and not the markup gives the address with its "&amp;" already decoded.
    expect(box.querySelector("iframe")?.src).toBe(src);
    // Without an expected player both sides are undefined.
    expect(box.querySelector("iframe")?.height).toBe(src && "325");
  });
});

describe("markup", () => {
  const inline = (href: string, text: string) => `<a class="inlineLink" href="${href}">${text}</a>`;

  it.each([
    ["<code><b>$& x</b>\n\n$1</code> @ann", `<p><code>&lt;b&gt;$&amp; x&lt;/b&gt;\n\n$1</code> ${at("ann")}</p>`],
    ["\ue0c0<code>a</code>", "<p><code>a</code></p>"],
    ["<p>a</p>\n\n<p>b</p>", "<p>a</p><p>b</p>"],
    ['<a href="http://ab.test/@ann">x</a>', `<p>${inline("http://ab.test/@ann", "x")}</p>`],
    ['<p>x <a href="../ab/posts/5">y</a></p>', `<p>x ${inline("posts/5", "y")}</p>`],
    ['<a class="k" href="/x">y</a>', '<p><a class="inlineLink" href="/x">y</a></p>'],
    ['<p><a href="http://ab.test">http://ab.test</a></p>', `<p>${link("ab.test")}</p>`],
    ["<p>https://ab.test/x&nbsp;and&nbsp;@ann</p>", `<p>${link("ab.test/x", "https")}&nbsp;and&nbsp;${at("ann")}</p>`],
    ['<img title="see https://vimeo.com/5 or @ann">', '<p><img title="see https://vimeo.com/5 or @ann"></p>'],
    ["<htmlcode>@x @ann\n\nb", `@x ${at("ann")}\n\nb`],
  ])("%j", (text, markup) => expect(richText(text)).toBe(shown(markup)));

  /**
   * Texts by which a member could try to run, load or press something. Some are split by parts that our own steps take
   * out.
   */
  const attacks = [
    "<img src=x onerror=alert(1)>",
    "<svg/onload=alert(1)>",
    "<svg><style><img src=x onerror=alert(1)></style></svg>",
    "<math><mtext><table><mglyph><style><!--</style><img title='--><img src=x onerror=alert(1)>'>",
    "<script>alert(1)</script>",
    "<scr<script>ipt>alert(1)</script>",
    "<iframe src=javascript:alert(1)></iframe>",
    "<iframe src=https://evil.test></iframe>",
    "<iframe srcdoc='<script>alert(1)</script>'></iframe>",
    "<object data=x></object><embed src=x>",
    "<a href=javascript:alert(1)>x</a>",
    "<a href='java&#10;script:alert(1)'>x</a>",
    '<a href="javascript:alert(\'http\')" onclick="alert(1)">x</a>',
    "<form action=javascript:alert(1)><button>x</button></form>",
    "<b class='appLink postActionDelete' data-view=posts data-func=remove href=/logout id=app>x</b>",
    "<p style='POSITION:fixed;inset:0;z-index:9'>x</p>",
    "<p style='p\\6fsition:absolute'>x</p>",
    "<style>*{display:none}</style><base href=//evil.test>",
    '"><img src=x onerror=alert(1)>http://ab.test/"onmouseover="alert(1)',
    "<code></code><code><img src=x onerror=alert(1)></code>",
    "<htmlcode><img src=x onerror=alert(1)>",
    "&lt;img src=x onerror=alert(1)&gt;",
    "&amp;lt;img src=x onerror=alert(1)&amp;gt;",
    "* <img src=x onerror=alert(1)>\n\n* x",
    "@ann<img/src=x/onerror=alert(1)>",
  ];
  // If one of these were removed after `sanitize`, the "<" before it and the name behind it would
  // join to a tag that was not there when the markup was checked.
  const takenOut = [
    "\ue0c0",
    "&feature=youtu.be",
    "&amp;feature=youtu.be",
    "../ab/posts/",
    "\n",
    "\n\n",
    "\0",
    "\ufeff",
    "<code></code>",
  ];
  // Nine parts in two places make nineteen texts of each: the part goes behind every "<", or
  // between a tag's name and the blank or slash after it, which "$&" writes back.
  const variants = (text: string) => [
    text,
    ...takenOut.flatMap((part) => [text.replaceAll("<", `<${part}`), text.replace(/(?<=<\w+)[\s/]/g, `${part}$&`)]),
  ];

  // Frames of the YouTube player are allowed, because a variant can contain an address of one:
  // "<svg/onload" split by "&feature=youtu.be" holds "youtu.be/onload", which `linkParserElements`
  // plays as a video.
  const forbidden =
    "script, iframe:not([src^='https://www.youtube.com/embed/']), svg, style, object, embed, form, base, #app";

  it.each(attacks)("runs, covers and presses nothing: %s", (attack) => {
    for (const text of variants(attack)) {
      const forComponents = renderToStaticMarkup(createElement("div", null, linkParserElements(text)));
      // The third text goes round twice: it is enriched, made plain by `stripTags` and enriched
      // again, as if somebody had copied it into a new message.
      const texts = [richText(text), richExternalUrlFix(text), richText(stripTags(richText(text))), forComponents];
      for (const markup of texts) {
        const box = document.createElement("div");
        // `unescapePreCodeBlocks` works on markup that is already sanitized, so the checks look at
        // its result.
        box.innerHTML = unescapePreCodeBlocks(markup);
        expect(box.querySelector(forbidden)).toBeNull();
        for (const element of box.querySelectorAll<HTMLElement>("*")) {
          for (const { name, value } of element.attributes)
            expect(`${name}=${value}`).not.toMatch(/^on|^data-|javascript:/i);
          // Both are empty strings when unset. A text that could set them might lie over other
          // parts of the page.
          expect(element.style.position + element.style.zIndex).toBe("");
          // Links are exempt, since mentions and links to pages carry `appLink` themselves.
          if (element.tagName !== "A") expect(element.className).not.toMatch(/appLink|post/);
        }
      }
    }
  });

  it("takes one layer of escaping off code, never two", () => {
    // Gives the text that a reader sees, unlike the outer `shown`, which gives markup.
    const shown = (markup: string) => {
      const box = document.createElement("div");
      box.innerHTML = unescapePreCodeBlocks(markup);
      return box.textContent;
    };
    const code = "<pre><code>if (a &lt; b &amp;&amp; c) return &quot;<br>&quot;</code></pre>".replace(
      "<br>",
      "&lt;br&gt;",
    );
    expect(shown(richText(code))).toBe('if (a < b && c) return "<br>"');
    expect(shown(code)).toBe('if (a < b && c) return "<br>"');
    // Just "<pre><code>" blocks lose a layer; a "<code>" on its own keeps "&amp;lt;".
    expect(unescapePreCodeBlocks("<b>&amp;lt;</b><code>&amp;lt;</code>")).toBe("<b>&amp;lt;</b><code>&amp;lt;</code>");
  });
});

it.each([
  ["ab.test", '<a href="http://ab.test" class="offsite" target="_blank">ab.test</a>'],
  ["https://x?a=1&b=2", '<a href="https://x?a=1&b=2" class="offsite" target="_blank">https://x?a=1&b=2</a>'],
  ['"><img>', '<a href="http://&quot;&gt;&lt;img&gt;" class="offsite" target="_blank">&quot;&gt;&lt;img&gt;</a>'],
  ["", ""],
  [undefined, undefined],
])("makes a link of %j", (text, markup) => expect(makeLink(text)).toBe(markup));

describe("in the phone app", () => {
  beforeEach(() => {
    // `flags` is one object for all modules that import it, so it must be set back, or the tests
    // below would get phone links too.
    flags.isNative = true;
  });
  afterEach(() => {
    flags.isNative = false;
  });

  // A number begins at a word boundary, and there is none between a blank and "(" or "+"; so the
  // match starts at the first "555". The last two groups need a separator, which "5551234567"
  // lacks. In the address the number is part of a link, which the pattern matches as a whole and
  // `replaceInText` leaves unchanged.
  it.each([
    ["555.123.4567", "555.123.4567"],
    ["at (555) 123-4567", "555) 123-4567"],
    ["at +1 555 123 4567", "555 123 4567"],
    ["5551234567", undefined],
    ["https://ab.test/?q=555-123-4567", undefined],
  ])("%s can be dialled", (text, number) => {
    const box = document.createElement("div");
    box.innerHTML = richText(text);
    expect(box.querySelector(".inlinePhoneNumber")?.textContent).toBe(number);
  });
});

// Even an eighth of the addresses, 625, is more than the 499 that `webAddresses` examines.
it.each([
  ["dots", ".".repeat(50_000)],
  ["quotes", "'".repeat(50_000)],
  ["tags that never end", "<a ".repeat(20_000)],
  ["addresses", "http://ab.test/ ".repeat(5_000)],
  ["mentions", "@a.".repeat(20_000)],
])("does not take long for many %s", (_, text) => {
  const timeOf = (part: string) => {
    // Measures the processor's time. On a busy machine the clock runs on while the test waits.
    const start = process.cpuUsage();
    richText(part);
    // `cpuUsage` counts microseconds, so this gives milliseconds.
    return process.cpuUsage(start).user / 1000;
  };
  // Eight times the text may take some eight times as long, on a busy machine a few times more; never 64 times.
  const short = Math.min(...[1, 2, 3].map(() => timeOf(text.slice(0, text.length / 8))));
  // Linear work takes 8 times as long, quadratic work 8 × 8 = 64 times; 40 lies between them.
  // Counting the short run as at least 5 ms allows 200 ms in any case, so that tiny measurements
  // do not decide.
  expect(timeOf(text)).toBeLessThan(40 * Math.max(short, 5));
});
