/*
 * Checks the merge made when a form is saved after others have saved it too. `merged` opens the
 * stored form, applies the edit, builds what would be sent, and merges that with the latest stored
 * form; `shown` then shortens the resulting fields to strings. Stored fields are matched by
 * `field_id` and new ones by name, so the ids in the fixtures decide which fields count as the
 * same.
 */
import type { Field, FieldDraft, Form, SentForm } from "app/types/forms";
import { expect, it } from "vitest";
import { type FormEdits, moveField, removeField, startEdits, toSentForm, updateField } from "./formEdits";
import { mergeForm } from "./mergeForm";

/**
 * The label repeats the name, so `shown` can leave it out unless a test changes it.
 */
const field = (field_id: number, name: string, more: Partial<Field> = {}) =>
  ({ field_id, name, type: "input", label: name, required: 0, ...more }) as Field;
const [a, b, c] = [field(1, "a"), field(2, "b"), field(3, "c")];
const choice = (values: string) => field(4, "d", { type: "dropdown", values });
const formOf = (fields: Field[], more: Partial<Form> = {}) =>
  ({ form_id: 9, name: "Trip", description: "", options: {}, loops: [], fields, ...more }) as unknown as Form;
/**
 * Appends without `generateName`, so a new field may bear a name that others have used meanwhile.
 */
const add = (edits: FormEdits, ...fields: FieldDraft[]) => ({ ...edits, fields: [...edits.fields, ...fields] });
const draft = (name: string, label = name): FieldDraft => ({ name, type: "input", label });

function merged(before: Form, edit: (edits: FormEdits) => FormEdits, latest: Form): SentForm {
  return mergeForm(toSentForm(edit(startEdits(before, "edit")), "edit"), before, latest);
}
/**
 * A field without an id reads "new", and the label appears only where it differs from the name, as
 * in "new x_2 Mine".
 */
const shown = ({ fields }: SentForm) =>
  fields.map(({ field_id = "new", name, label, required, values }) =>
    [field_id, name, ...(label === name ? [] : [label]), ...(required ? ["required"] : []), values ?? []]
      .flat()
      .join(" "),
  );

// A row holds the stored fields, the edit made here, the fields as others left them, and the
// expected result. For the choices, "2" was replaced here and "4" added by others: the others'
// list shrinks to 1,3,4, then "two" goes in behind its neighbour "1", giving 1,two,3,4.
it.each<[string, Field[], (edits: FormEdits) => FormEdits, Field[], string[]]>([
  ["no change here", [a, b], (edits) => edits, [b, field(1, "a", { required: 1 }), c], ["2 b", "1 a required", "3 c"]],
  [
    "two changes of one field",
    [a],
    (edits) => updateField(edits, "a", { label: "Mine" }),
    [field(1, "a", { required: 1 })],
    ["1 a Mine required"],
  ],
  [
    "the same value changed twice",
    [a],
    (edits) => updateField(edits, "a", { label: "Mine" }),
    [field(1, "a", { label: "Theirs" })],
    ["1 a Mine"],
  ],
  ["fields added by both", [a, b], (edits) => add(edits, draft("m")), [a, c, b], ["1 a", "3 c", "2 b", "new m"]],
  ["a field moved here", [a, b], (edits) => moveField(edits, "a", "down"), [a, c, b], ["2 b", "1 a", "3 c"]],
  ["a field deleted by others", [a, b, c], (edits) => moveField(edits, "a", "down"), [a, c], ["1 a", "3 c"]],
  [
    "a field deleted by others and changed here",
    [a, b, c],
    (edits) => updateField(edits, "b", { required: 1 }),
    [a, c],
    ["1 a", "new b required", "3 c"],
  ],
  [
    "a field deleted here and changed by others",
    [a, b],
    (edits) => removeField(edits, "b"),
    [a, field(2, "b", { required: 1 })],
    ["1 a"],
  ],
  [
    "new fields of one name",
    [a],
    (edits) => add(edits, draft("x", "Mine"), draft("x_1")),
    [a, field(5, "x", { label: "Theirs" })],
    ["1 a", "new x_2 Mine", "new x_1", "5 x Theirs"],
  ],
  ["the same field added by both", [a], (edits) => add(edits, draft("x")), [a, field(5, "x")], ["1 a", "5 x"]],
  [
    "choices changed by both",
    [choice("1,2,3")],
    (edits) => updateField(edits, "d", { values: "1,two,3" }),
    [choice("1,2,3,4")],
    ["4 d 1,two,3,4"],
  ],
])("a save after %s", (_, before, edit, latest, fields) => {
  const saved = merged(formOf(before), edit, formOf(latest));
  expect(shown(saved)).toEqual(fields);
  // Places run from 0 without gaps, whatever the fields carried before.
  expect(saved.fields.map(({ sort_index }) => sort_index)).toEqual(fields.map((_each, index) => index));
});

it("name, description and each option stay as others have made them, unless they were changed here", () => {
  const before = formOf([a, b], { options: { title_label: "Title", mentions: "" } });
  const latest = formOf([a], { name: "Journey", options: { title_label: "Topic", mentions: "" } });
  // Removing "b" here still leaves `remove_fields` empty, because others have already deleted it
  // and its id 2 is not in the latest form.
  const edit = (edits: FormEdits) =>
    removeField({ ...edits, description: "Mine", options: { ...edits.options, mentions: "disable" } }, "b");
  expect(merged(before, edit, latest)).toMatchObject({
    name: "Journey",
    description: "Mine",
    options: { title_label: "Topic", mentions: "disable" },
    remove_fields: [],
  });
});
