import type { PreviewField } from "app/types/forms";
import type { LabelInput } from "../Components/EditLabelsComponent";
import { FieldTypeTemplate } from "./tables/FieldTypeTemplate";
import type { FormTypeRow } from "./tables/FormTypeTemplate";

/**
 * What a field's row keeps from being changed. The form's type decides, by the field's name: stored forms don't say it
 * themselves.
 */
export const fieldLocks = (name: string, template?: FormTypeRow) => ({
  isRequired: template?.required.includes(name) ?? false,
  isImmutable: template?.immutableFields.includes(name) ?? false,
  choices: template?.fields.find((field) => field.name === name)?.disabledValues ?? [],
});

/** The inputs of the labels dialog that stay closed. */
export function labelLocks({ name, type }: PreviewField, template?: FormTypeRow): LabelInput[] {
  if (type === "title") return ["name", "post", "search"];
  const ofForm = template?.fields.find((field) => field.name === name)?.disabledLabels ?? [];
  const ofType = FieldTypeTemplate.find((row) => row.type === type)?.disabledLabels ?? [];
  return [...ofForm, ...ofType] as LabelInput[];
}
