// @vitest-environment jsdom
import { afterEach, describe, expect, it, vi } from "vitest";
import * as format from "./format";

/**
 * A plain copy of the exports, so that the table can name a function by key and `getField` can
 * find a converter on it.
 */
const y = { ...format };
/**
 * The cast drops the parameter types, so a row may pass a value of the wrong type on purpose.
 */
const call = (name: keyof typeof y, ...values: unknown[]) => (y[name] as (...values: unknown[]) => unknown)(...values);

/** Function, its arguments, its result. */
const cases: [keyof typeof y, unknown[], unknown][] = [
  ["hexToRGB", ["268FCE"], { r: 38, g: 143, b: 206 }],
  ["hexToRGBA", ["#268fce", ".8"], "rgba(38,143,206,.8)"],
  ["rgbToHex", ["rgb(38, 143, 6)"], "#268f06"],
  ["getContrast", [{ r: "125", g: "125", b: "125" }], "#FFF"],
  ["getContrast", [{ r: 126, g: 126, b: 126 }], "#333"],
  ["getTextColorFromColor", ["#268fce"], "#FFF"],
  ["shadeColor", ["#268fce", -0.5], "#134867"],
  ["shadeColor", ["#268fce", 1], "#ffffff"],
  ["colorLuminance", ["#268fce", -0.2], "#1e72a5"],
  ["colorLuminance", ["#ffee00", 0.1], "#ffff00"],
  ["colorLuminance", ["abc"], "#aabbcc"],
  ["getColorAlpha", ["Ann"], 6],
  ["getColorAlpha", ["jane"], 11],
  ["getColorAlpha", [""], 1],
  ["getColorAlpha", [7], 1],

  ["tzAbbr", ["Fri Jul 04 2025 10:00:00 GMT+0200 (Central European Summer Time)"], "CEST"],
  ["tzAbbr", ["Fri Jul 4 10:00:00 UTC 2025"], "UTC"],
  ["tzAbbr", ["Fri Jul 04 2025 10:00:00 GMT+0200"], null],
  ["tzAbbr", ["Mon Jan 05 2026 10:00:00 GMT+0100 (Central European Standard Time)"], "CET"],
  ["unixDateToISODate", [1615075200], "2021-03-07"],
  ["unixDateToSlashDate", [1615075200], "3/7/2021"],
  ["unixDateToAbrDate", ["1630800000"], "Sept 5"],
  ["unixDateToAbrDate", [1630886399, true], "Sept 5, 2021"],
  ["unixDateToAbrDate", [0], ""],
  ["slashDateToUnixDate", ["3/7/2021"], new Date(2021, 2, 7).getTime() / 1000],
  ["slashDateToUnixDate", ["2021-03-07"], ""],
  ["niceDate", ["5/10/2021"], "2021-05-10"],
  ["niceDate", ["3/1/2021"], "2021-03-01"],
  ["niceDate", ["2021-3-1"], "2021-3-1"],
  ["niceDate", ["10 May"], false],
  ["niceDate", [""], false],

  ["commaNumber", [1234567], "1,234,567"],
  ["commaNumber", ["1234.5678"], "1,234.5,678"],
  ["commaNumberK", [999], "999"],
  ["commaNumberK", [1000], "1K"],
  ["commaNumberK", [999_999], "999.99K"],
  ["commaNumberK", ["1234567"], "1.23M"],
  ["fileSize", [500], "500b"],
  ["fileSize", [1536], "2KB"],
  ["fileSize", [1_073_741_824], "1GB"],
  ["isPositiveInteger", ["1.5"], false],

  ["stripTags", ["<p>a &amp; b</p><td>c</td>"], "a & bc"],
  ["stripTags", [" 1 > 0 "], " 1 > 0 "],
  ["stripTags", [undefined], ""],
  ["truncate", ["hello wonderful world", 8], "hello..."],
  ["truncate", ["hello wonderful world", 16], "hello wonderful..."],
  ["truncate", ["short", 5], "short"],
  ["truncate", ["x".repeat(100), 75], `${"x".repeat(100)}...`],
  ["toTitleCase", ["hello WORLD, 2ND école"], "Hello World, 2nd École"],
  ["toTitleCaseMultiple", ["in/progress NOT/started", "/"], "In/Progress Not/Started"],
  ["toTitleCaseMultiple", ["in-progress", "-"], "In/Progress"],

  ["isJsonString", ["null"], true],
  ["isJsonString", ["3"], false],
  ["jsParseToJson", ['{"a":[1]}'], { a: [1] }],
  ["jsParseToJson", ["{\n title: 'It\\'s',\t size: \"2\", n: 3, : 'x'}"], { title: "It\\'s", size: "2" }],
  ["checkNested", [{ a: { b: 0 } }, "a", "b"], true],
  ["checkNested", [{ a: { b: 0 } }, "a", "b", "c"], false],
  ["checkNested", [{}, "toString"], false],
  ["getLabel", ["post", { input: "A" }], ""],
  ["getLabel", ["post", { post: "B" }], "B"],
  ["getLabel", ["post", "C"], "C"],
  ["decodeURIComponentSafe", ["%d0%9f%d1%80 100% caf%C3%A9"], "Пр 100% caf%C3%A9"],
  ["decodeURIComponentSafe", ["100% of %20", 1], "100%25 of %20"],

  ["appendParamToUrl", ["/a?b=1", { c: "x&y" }], "/a?b=1&c=x%26y"],
  ["appendUrlParam", ["q", "a b", "/s?q=1&x=2&q=3"], "/s?q=1&x=2&q=a%20b"],
  ["appendUrlParam", ["q", "1", "/s"], "/s?q=1"],
  ["parseQueryString", ["a=1&b&c=1=2&a=x%26y%20z"], { a: "x%26y z", b: undefined, c: undefined }],
  ["parseQueryString", ["q=100%"], { q: "100%" }],
  ["parseQueryString", [""], {}],
];

// `toEqual` treats an undefined property like an absent one, which matters for `b` and `c` of
// `parseQueryString`. In `colorLuminance`, "#ffee00" with 0.1 gives 280.5 and 261.8, both capped
// at 255, and 0 stays 0. `truncate` at 8 first cuts at the space at index 15, then goes back to
// the one at 5.
it.each(cases)("%s(%j) gives %j", (name, values, expected) => {
  expect(call(name, ...values)).toEqual(expected);
});

// The call sits in an arrow function, so that `expect` runs it and can catch the error.
it.each([
  ["hexToRGB", "#fff"],
  ["rgbToHex", "rgba(1, 2, 3, 1)"],
] as const)("%s refuses %s", (name, text) => expect(() => call(name, text)).toThrow());

it("decodes entities and leaves tags as text", () => {
  const decode = format.decodeEntities();
  // Each reference is decoded once, so "&amp;lt;" ends as "&lt;" and not as "<". The parser knows
  // no "&nope;" and leaves it.
  expect(decode("<b>R&amp;D&#39;s &eacute; &amp;lt; & &nope;</b>")).toBe("<b>R&D's é &lt; & &nope;</b>");
  expect(decode(undefined)).toBe("");
});

describe("a day", () => {
  const { TZ } = process.env;
  afterEach(() => {
    process.env.TZ = TZ;
  });

  // The zones lie on both sides of Greenwich because a picked day is stored as local midnight: for
  // Berlin 3/15/2026 is 23:00 UTC on the 14th, for Los Angeles 07:00 UTC on the 15th.
  it.each(["UTC", "America/Los_Angeles", "Europe/Berlin", "Asia/Kolkata", "Pacific/Auckland"])(
    "is shown as it was picked in %s",
    (zone) => {
      // Node takes up a new `TZ` at once, so it has to be set before the day becomes seconds.
      process.env.TZ = zone;
      const picked = format.slashDateToUnixDate("3/15/2026");
      // `written` recognises local midnight and writes the local day. The 05:00 UTC further down
      // is midnight in none of these zones, so its UTC day is written, although in Los Angeles it
      // is still the 14th.
      expect(format.unixDateToSlashDate(picked)).toBe("3/15/2026");
      expect(format.unixDateToAbrDate(picked)).toBe("Mar 15");
      // The member who picked the day may be in another time zone.
      expect(format.unixDateToSlashDate(Date.UTC(2026, 2, 15, 5) / 1000)).toBe("3/15/2026");
    },
  );
});

// The result is made of the capitals in the zone's long English name. "Coordinated Universal Time"
// would give "CUT" and is turned into "UTC". Auckland has its summer in January, and `Etc/GMT+5`
// lies five hours behind Greenwich despite its plus sign.
it.each([
  ["Europe/Berlin", "CET", "CEST"],
  ["Europe/London", "GMT", "BST"],
  ["America/New_York", "EST", "EDT"],
  ["Pacific/Auckland", "NZDT", "NZST"],
  ["UTC", "UTC", "UTC"],
  ["Etc/GMT+5", "GMT-05:00", "GMT-05:00"],
])("in %s the time is called %s in January and %s in July", (zone, january, july) => {
  const { TZ } = process.env;
  process.env.TZ = zone;
  expect([0, 6].map((month) => format.tzAbbr(new Date(2026, month, 5)))).toEqual([january, july]);
  process.env.TZ = TZ;
});

describe("getField", () => {
  it("marks a field that has a value as used, and passes the value through another member", () => {
    // `getField` looks up its converter on the global object when it is called, so this must be
    // set first.
    window.ZELTO = { y } as unknown as Zelto;
    const form = { price: { value: 1500, used: undefined }, amount: { value: 0 }, note: { value: "" } };
    const post = { content: { form } };
    expect(format.getField("price", post, "commaNumberK")).toBe("1.5K");
    // Zero and an empty text count as no value, just like a field that does not exist.
    for (const name of ["amount", "note", "other"]) expect(format.getField(name, post)).toBeUndefined();
    // The mark is written into the very post that was passed in.
    expect(form).toEqual({ price: { value: 1500, used: true }, amount: { value: 0 }, note: { value: "" } });
  });
});

describe("the choices of a field", () => {
  // The list is split at its commas before decoding, so "%2C" stays inside its choice. An empty
  // text is one empty choice; undefined has none.
  it.each([
    ["Open,In Progress", ["Open", "In Progress"]],
    [",Yes%2C%20please,Ver\\.%202\\.0%20\\(beta\\)\\!", ["", "Yes, please", "Ver. 2.0 (beta)!"]],
    ["50% off", ["50% off"]],
    ["", [""]],
    [1, ["1"]],
    [undefined, []],
  ])("of %j are %j", (values, keys) => {
    const choices = format.keyValue(values);
    expect(choices.map(({ key }) => key)).toEqual(keys);
    // `value` stays encoded, so joining the values gives back the input.
    expect(choices.map(({ value }) => value).join()).toBe(String(values ?? ""));
  });
});

describe("in the page", () => {
  afterEach(() => vi.useRealTimers());

  it("finds the last parameter of a name", () => {
    // A value is everything after the first "=". A name without one gives an empty text, and only
    // a missing name gives null.
    history.replaceState(null, "", "/?a=1&b=100%&a=x%20y=z&c");
    expect(["a", "b", "c", "d"].map(format.findGetParameter)).toEqual(["x y=z", "100%", "", null]);
  });

  it("begins a new day at each midnight", () => {
    // The clock passes midnight between the two calls, so a start of day remembered from the first
    // would fail.
    vi.useFakeTimers({ now: new Date(2026, 2, 4, 23, 59) });
    const midnight = new Date(2026, 2, 4).getTime() / 1000;
    expect(format.unixStartOfDayTimestamp()).toBe(midnight);
    vi.setSystemTime(new Date(2026, 2, 5, 0, 1));
    expect(format.unixStartOfDayTimestamp()).toBe(new Date(2026, 2, 5).getTime() / 1000);
  });
});
