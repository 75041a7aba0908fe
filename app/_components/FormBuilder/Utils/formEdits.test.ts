/*
 * Runs the edit functions on one stored task form and compares the results. Edits leave their
 * input as it was, so several cases can branch from the same `added` state, and `toSentForm` turns
 * the edits into what is sent. The two stored fields carry ids, which decides what a removal
 * records and what a copy drops.
 */
import type { FieldDraft, Form, FormDraft } from "app/types/forms";
import { expect, it } from "vitest";
import {
  addField,
  copyOf,
  moveField,
  removeField,
  startEdits,
  titleLabelOf,
  toSentForm,
  updateField,
} from "./formEdits";

const field = (name: string, more: Partial<FieldDraft> = {}): FieldDraft => ({ name, type: "input", ...more });
const stored = {
  form_id: 4,
  name: "Task",
  form_type_name: "task",
  hashtag_rules: "#work",
  options: { atoms: "disable", mentions: "" },
  // Some answers list the rooms by id.
  loops: { 12: { loop_id: 12, name: "Sales", icon: "" } } as unknown as Form["loops"],
  fields: [field("a", { field_id: 1, form_id: 4 }), field("b", { field_id: 2, form_id: 4, es_type: "none" })],
} satisfies FormDraft;
const places = (fields: FieldDraft[]) => fields.map(({ name, sort_index }) => [name, sort_index]);

it("fields get their places when one is added, moved or removed", () => {
  // The name "a" is taken, so the new field becomes "a_1", and the row's label is left out of it.
  // Its place is the old field count, 2; the stored fields get places at the next move or removal.
  const [added, last] = addField(startEdits(stored, "edit"), { ...field("a"), label: "Text Input" }, 4);
  expect(last).toEqual({ name: "a_1", type: "input", form_id: 4, sort_index: 2 });
  expect(places(added.fields)).toEqual([
    ["a", undefined],
    ["b", undefined],
    ["a_1", 2],
  ]);
  // Joins name and place, so "a_11" is the field "a_1" at place 1.
  const order = (edits: typeof added) => places(edits.fields).map(([name, index]) => `${name}${index}`);
  expect(order(moveField(added, "a_1", "up"))).toEqual(["a0", "a_11", "b2"]);
  // A move past either end keeps the order, yet still numbers the fields.
  expect(order(moveField(added, "a", "up"))).toEqual(["a0", "b1", "a_12"]);
  expect(order(moveField(added, "a_1", "down"))).toEqual(["a0", "b1", "a_12"]);
  // "a" has a stored id and is noted for removal; "a_1" has none, so it just goes.
  const removed = removeField(removeField(added, "a"), "a_1");
  expect(order(removed)).toEqual(["b0"]);
  expect(removed.removedFields).toEqual([1]);
  expect(removeField(removed, "title")).toBe(removed);
});

it("values that the builder does not know are sent back", () => {
  const edits = updateField(startEdits(stored, "edit"), "b", { required: 1 });
  expect(toSentForm(edits, "edit")).toEqual({
    form_id: 4,
    name: "Task",
    description: "",
    form_type_name: "task",
    hashtag_rules: "#work",
    options: { atoms: "disable", mentions: "" },
    loops: stored.loops,
    remove_fields: [],
    fields: [stored.fields[0], { ...stored.fields[1], required: 1 }],
  });
});

it("a copy has neither the id of its model nor the rooms that use it", () => {
  const copy = copyOf(stored);
  const sent = toSentForm(startEdits(copy, "clone"), "clone");
  expect(sent).toMatchObject({ name: "Task (copy)", loops: [], fields: [field("a"), field("b", { es_type: "none" })] });
  expect(sent).not.toHaveProperty("form_id");
  expect(sent.fields[0]).toEqual(field("a"));
});

// A label object wins over `title_label`, even when its input is blank, which gives "Title".
it.each([
  [undefined, "Title"],
  [{ title_label: "Topic" }, "Topic"],
  [{ title_label: "" }, "Title"],
  [{ title_label: "Topic", label: { input: "" } }, "Title"],
])("the title of %j is called %s", (options, label) => {
  expect(titleLabelOf(options)).toBe(label);
});
