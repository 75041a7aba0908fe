/*
 * Checks how search text and profile filters become one query string, and which form fields are
 * offered as filters. Only the second part reads the global `ZELTO`, so it is stubbed there and
 * restored after each test.
 */
import { afterEach, expect, it, vi } from "vitest";
import { combinedQuery, profileAttributes } from "./trainingQuery";

afterEach(() => vi.unstubAllGlobals());

it.each([
  ["", [], "&"],
  ["ann", [], "ann&"],
  ["", [["department", "Sales"]], "&department=Sales"],
  [
    "R&D #1",
    [
      ["department", " a=b "],
      ["city", "Oslo"],
    ],
    "R%26D%20%231&department=a%3Db&city=Oslo",
  ],
])("asks for %j with %j", (text, filters, query) => {
  const advFilterAttrs = filters.map(([name = "", value = ""]) => ({ name, value, label: name }));
  expect(combinedQuery({ q: text, advFilterAttrs })).toBe(query);
});

it("offers the fields of the profile form by the text that its page shows", () => {
  const fields = [
    { name: "department", label: "Department" },
    { name: "city", label: { post: "City", input: "Your city" } },
  ];
  // A `Map` compares keys without converting them, so 11 must be a number here and in
  // `profile_form_id` alike.
  const forms = new Map([[11, new Map([["fields", fields]])]]);
  vi.stubGlobal("ZELTO", { forms, appSettings: { profile_form_id: 11 } });
  expect(profileAttributes().map(({ label }) => label)).toEqual(["Department", "City"]);
  vi.stubGlobal("ZELTO", { forms, appSettings: {} });
  expect(profileAttributes()).toEqual([]);
});
