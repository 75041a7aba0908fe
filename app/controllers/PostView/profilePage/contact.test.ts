/*
 * Checks which fields contactEntries lists and how it labels them, which kind of value each one
 * becomes, and what dialled leaves of a number. The helpers build the smallest form that
 * contactEntries accepts, so each case names only what matters to it.
 */
import { expect, it } from "vitest";
import { contactEntries, dialled } from "./contact";

const field = (name: string, type = "input", label: string | object = name) => ({ name, type, label }) as never;

/** What a form with this one field shows of this value. */
const shown = (name: string, value: unknown, type?: string) =>
  contactEntries([field(name, type)], { [name]: { name, value } }).map((entry) => entry.value)[0];

// Three names are filled in but have another place on the page, and "city" is dropped because it
// has no value. "email" has none either, yet keeps its line. Only the first underscore goes from
// an id, hence "costcenter_no".
it("the fields are in the order of the form, without those that are shown elsewhere or are empty", () => {
  const names = ["job_title", "cost_center_no", "email", "external_user", "city", "biography", "location"];
  const label = { input: "Where?", post: "Place" };
  const fields = [...names.map((name) => field(name)), field("site", "input", label)];
  const filled = ["job_title", "cost_center_no", "external_user", "biography", "location", "site"];
  const form = Object.fromEntries(filled.map((name) => [name, { name, value: "x" }]));
  expect(contactEntries(fields, form).map(({ id, label }) => [id, label])).toEqual([
    ["costcenter_noProfileField", "cost_center_no"],
    ["emailProfileField", "email"],
    ["locationProfileField", "location"],
    ["siteProfileField", "Place"],
  ]);
});

// A row without a type falls back to "input", the default in field. In "Ver\\.%202 at 100%" the
// last "%" starts no valid escape, so the text stays undecoded and loses only its backslash.
it.each<[string, unknown, string | undefined, object]>([
  ["email", "a@b.test, c@d.test,", undefined, { kind: "mail", addresses: ["a@b.test", "c@d.test"] }],
  ["email", undefined, undefined, { kind: "mail", addresses: [] }],
  ["mobile_number", "+47 (400) 12.345", undefined, { kind: "phone", number: "+47 (400) 12.345", isMobile: true }],
  ["company", [{ value: "Fjord%20Freight" }], undefined, { kind: "text", text: "Fjord Freight" }],
  ["company", "Acme", undefined, { kind: "text", text: "Acme" }],
  ["papers", [{ atom_id: 1 }], "atoms", { kind: "files", atoms: [{ atom_id: 1 }] }],
  ["buddies", [{ name: "R&D" }], "mention", { kind: "list", entries: [{ name: "R&D" }] }],
  // Midnight in UTC, which is to be shown as the same day in all time zones.
  ["joined", "1614902400", "date", { kind: "text", text: "March 05, 2021" }],
  ["shift", "Ver\\.%202 at 100%", "dropdown", { kind: "text", text: "Ver.%202 at 100%" }],
  ["shift", "In%20work\\!", "dropdown", { kind: "text", text: "In work!" }],
])("%s of %j", (name, value, type, expected) => {
  expect(shown(name, value, type)).toEqual(expected);
});

// The plus sign has to stay, because the country code depends on it.
it("a number is dialled without what only helps to read it", () => {
  expect(dialled("+47 (400) 12.345")).toBe("+4740012345");
});
