import type { Field, FieldDraft, FieldLabel, FormDraft, FormOptions, SentForm } from "app/types/forms";
import { generateName } from "./fieldNames";
import type { FieldTypeRow } from "./tables/FieldTypeTemplate";

export type FormStatus = "new" | "edit" | "clone";

/** The changes of a form that is not saved yet. */
export interface FormEdits {
  /** The form with which they began. */
  before: FormDraft;
  name: string;
  description: string;
  options: FormOptions;
  fields: FieldDraft[];
  /** Ids of the stored fields that are to be removed. */
  removedFields: number[];
  /** Whether there is something to save, and to lose. */
  isChanged: boolean;
}

export const startEdits = (form: FormDraft, status: FormStatus): FormEdits => ({
  before: form,
  name: form.name ?? "",
  description: form.description ?? "",
  options: form.options ?? {},
  fields: form.fields ?? [],
  removedFields: [],
  isChanged: status !== "edit",
});

const inOrder = (fields: FieldDraft[]) => fields.map((field, sort_index) => ({ ...field, sort_index }));

export function addField(edits: FormEdits, { label, ...row }: FieldTypeRow, formId: number): [FormEdits, FieldDraft] {
  const { fields } = edits;
  const name = generateName(
    row.name,
    fields.map((field) => field.name),
  );
  const field = { ...row, name, form_id: formId, sort_index: fields.length };
  return [{ ...edits, fields: [...fields, field], isChanged: true }, field];
}

export function moveField(edits: FormEdits, name: string, direction: "up" | "down"): FormEdits {
  const from = edits.fields.findIndex((field) => field.name === name);
  const [field] = edits.fields.slice(from, from + 1);
  if (!field) return edits;
  const fields = edits.fields.toSpliced(from, 1);
  const to = Math.max(0, from + (direction === "up" ? -1 : 1));
  return { ...edits, fields: inOrder(fields.toSpliced(to, 0, field)), isChanged: true };
}

export function removeField(edits: FormEdits, name: string): FormEdits {
  const removed = edits.fields.find((field) => field.name === name);
  if (!removed) return edits;
  return {
    ...edits,
    fields: inOrder(edits.fields.filter((field) => field !== removed)),
    removedFields: removed.field_id ? [...edits.removedFields, removed.field_id] : edits.removedFields,
    isChanged: true,
  };
}

export const updateField = (edits: FormEdits, name: string, changes: Partial<Field>): FormEdits => ({
  ...edits,
  fields: edits.fields.map((field) => (field.name === name ? { ...field, ...changes } : field)),
  isChanged: true,
});

/** The form as it is sent. The service keeps fields that are not sent, so a stored form also names those to remove. */
export function toSentForm(edits: FormEdits, status: FormStatus): SentForm {
  const { before: form, name, description, fields, removedFields } = edits;
  return {
    ...("hashtag_rules" in form && { hashtag_rules: form.hashtag_rules }),
    options: { ...form.options, ...edits.options },
    name,
    description,
    form_type_name: form.form_type_name ?? "",
    fields,
    loops: [],
    ...(status === "edit" && { loops: form.loops ?? [], form_id: form.form_id, remove_fields: removedFields }),
  };
}

/** A form like the given one, without the ids of what is stored. */
export const copyOf = (form: FormDraft): FormDraft => ({
  ...form,
  name: `${form.name ?? ""} (copy)`,
  fields: form.fields?.map(({ field_id, form_id, ...field }) => field),
});

/** The title is no field: the form's options hold its label. */
export const titleLabelOf = ({ label, title_label }: FormOptions = {}): string =>
  (label ? label.input : title_label) || "Title";

/** The texts of a label by place. Older fields have one text for all places, or none. */
export function labelTexts(label: FieldDraft["label"]): Partial<FieldLabel> {
  if (label && typeof label === "object") return label;
  const text = label ?? "";
  return { input: text, post: text, search: text };
}

/** Some answers list the rooms by id. */
export const roomsOf = ({ loops }: Pick<FormDraft, "loops">) => Object.values(loops ?? []);
