import type { PreviewField } from "app/types/forms";
import type { LabelInput } from "../Components/EditLabelsComponent";
import { FieldTypeTemplate } from "./tables/FieldTypeTemplate";
import type { FormTypeRow } from "./tables/FormTypeTemplate";

/**
 * The parts of a field's row that cannot be changed. They depend on the form's type and the field's name, because
 * stored forms do not name them.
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
