/*
 * Turns short drafts of fields into complete form records. A draft names just what differs from
 * the usual; form() then gives it an id, a place and the defaults.
 */
import type { Field, FieldDraft, FieldLabel, FieldType } from "../../app/types/forms.ts";
import type { FormRecord } from "../records.ts";

export const field = (name: string, type: FieldType, more: Partial<Field> = {}): FieldDraft => ({
  name,
  type,
  ...more,
});

/** A label with the same text in every place. */
export const everywhere = (text: string): FieldLabel => ({ input: text, post: text, search: text });

export const body = (label = "Description") =>
  field("body", "textarea", { label: { input: label, post: "", search: "" }, search_rules: "none" });

export function form(
  form_id: number,
  name: string,
  form_type_name: FormRecord["form_type_name"],
  fields: FieldDraft[],
  more: Partial<FormRecord> = {},
): FormRecord {
  // Ids follow from the position: the third field of form 7 gets 7 * 100 + 2 + 1 = 703, so moving
  // a field changes its id. The draft is spread last and wins over the defaults.
  return {
    form_id,
    name,
    description: "",
    form_type_name,
    status: "valid",
    fields: fields.map((draft, index) => ({
      field_id: form_id * 100 + index + 1,
      form_id,
      label: draft.name,
      required: 0,
      sort_index: index,
      search_rules: "none",
      editable: 1,
      ...draft,
    })),
    options: { mentions: "", hashtags: "" },
    hashtag_rules: "",
    folder_creation_permissions: "internal",
    postable: 1,
    ...more,
  };
}
