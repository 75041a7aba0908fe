/*
 * Tests the editor's decisions that need no page: what an update carries, whether two forms of a
 * post have the same words, how a name is split, and who is said to read a post. Apart from a
 * small `ZELTO` with one form, the functions get plain values.
 */
import { expect, it } from "vitest";
import { changesSince, type PostSaveBody } from "./PostSaveBody";
import { splitName } from "./splitName";
import { visibilityNote } from "./visibilityNote";
import { wordsOf, wordsOfRecord } from "./words";

const body = {
  loop_id: 1,
  form_id: 1,
  folder_id: 101,
  mentions: "",
  title: "New",
  made_on: false,
  sizes: ["S"],
} as unknown as PostSaveBody;

// Each row gives the saved state and the expected changes; the three values that go with every
// update are added in the assertion. In the last row `body` has no `users`, so nothing differs,
// and `changes &&` keeps the expectation undefined.
it.each<[string, object, object | undefined]>([
  ["one member", { ...body, title: "Old" }, { title: "New" }],
  ["a folder and a list", { ...body, folder_id: 102, sizes: ["M"] }, { folder_id: 101, sizes: ["S"] }],
  ["nothing but the recipients", { ...body, users: "5" }, undefined],
])("an update carries what has changed: %s", (_, saved, changes) =>
  expect(changesSince(body, saved)).toEqual(changes && { ...changes, loop_id: 1, form_id: 1, mentions: "" }),
);

it("knows a post again, whatever the service has filled in", () => {
  // Only `body` is editable. The stored post also has a value for `ticket_id`, which must not make
  // the words differ.
  const fields = [
    { name: "body", type: "textarea", editable: 1 },
    { name: "ticket_id", type: "input", editable: 0 },
  ];
  globalThis.ZELTO = { forms: new Map([[1, { attributes: { fields } }]]) } as unknown as Zelto;
  const form = { body: { value: "Text" }, ticket_id: { value: "123" } };
  const stored = { form_id: 1, title: "New", content: { form } };
  expect(wordsOf({ form_id: 1, title: "New", body: "Text" })).toBe(wordsOfRecord(stored));
});

// The last word becomes the last name, and a single word is a first name. Surplus spaces vanish.
it.each([
  ["", "", ""],
  ["Cher", "Cher", ""],
  ["Ann Lee", "Ann", "Lee"],
  ["  Ann Maria  van Lee ", "Ann Maria van", "Lee"],
])("%j is %j and %j", (name, first_name, last_name) => expect(splitName(name)).toEqual({ first_name, last_name }));

const room = { name: "R&D", total_members: 9, external_members: 2 };

// The fourth value is the expected count; rows without it expect none. For the private room seen
// from inside, 9 members less 2 external ones give 7.
it.each([
  [{ ...room, total_members: 1, visibility: "public" }, false, "visible_only_you"],
  [{ ...room, total_members: 1, request_loop: 1 }, false, "visible_request_loop"],
  [{ ...room, visibility: "public" }, false, "visible_public_loop_members", 2],
  [{ ...room, visibility: "public" }, true, "visible_public_loop"],
  [{ ...room, visibility: "private" }, false, "visible_members_with_external", 7],
  [{ ...room, visibility: "private" }, true, "visible_only_members", 9],
  [{ ...room, visibility: "private", external_members: 0 }, false, "visible_only_members", 9],
] as const)("who reads a post of %o (from outside: %s): %s", (of, isOutside, phrase, count?: number) => {
  const [key, values] = visibilityNote(of, isOutside);
  expect([key, values?.smart_count]).toEqual([phrase, count]);
});
