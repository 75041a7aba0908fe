import { DropdownValues } from "app/_helpers/DropdownValues";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { t } from "app/_helpers/translator";
import type { Field, Form } from "app/types/forms";
import { startCase, uniqBy } from "es-toolkit/compat";

/** A choice of the dashboard's selects. */
export interface TaskOption {
  label: string;
  /** The choice as it is written in the form. */
  key: string;
  value: string;
}

export interface TaskFilterOptions {
  status: TaskOption[];
  priority: TaskOption[];
  sort: TaskOption[];
}

/** The choices of a task's own selects, by its form. */
export interface TaskListItemOptions {
  priorityOptions: Partial<Record<number, TaskOption[]>>;
  statusOptions: Partial<Record<number, TaskOption[]>>;
}

/** Forms write their choices in many ways; the dashboard shows them alike. */
export const capitalizeOption = (text: string): string => startCase(text);

const optionOf = (choice: string): TaskOption => {
  const shown = capitalizeOption(choice);
  return { label: shown, key: choice, value: shown };
};

const choicesOf = (field: Field): string[] =>
  field.type === "viewer_input" ? (fieldOptions(field).values ?? []) : DropdownValues.read(field.values);

const taskFieldsOf = (forms: Form[], ...names: string[]): Field[] =>
  forms
    .filter((form) => form.form_type_name === "task")
    .flatMap(({ form_id, fields = [] }) =>
      fields.filter(({ name }) => names.includes(name)).map((field) => ({ ...field, form_id })),
    );

export function getFilterSortOptions(forms: Form[]): TaskFilterOptions {
  const named = (key: string, label = t(key)): TaskOption => ({ label, key, value: key });
  const priorities = taskFieldsOf(forms, "priority").flatMap(choicesOf).filter(Boolean).map(optionOf);
  return {
    status: ["all", "incomplete", "completed"].map((key) => named(key)),
    priority: [named("all"), ...uniqBy(priorities, "value")],
    sort: [
      named("due_date_asc", `${t("task_due_date")} ${t("sort_ascending")}`),
      named("due_date_desc", `${t("task_due_date")} ${t("sort_descending")}`),
      named("creation_date_asc", `Recent Activity ${t("sort_ascending")}`),
      named("creation_date_desc", `Recent Activity ${t("sort_descending")}`),
    ],
  };
}

export function getListItemOptions(forms: Form[]): TaskListItemOptions {
  const byForm = (...names: string[]) =>
    Object.fromEntries(
      taskFieldsOf(forms, ...names).map((field) => [field.form_id, choicesOf(field).filter(Boolean).map(optionOf)]),
    );
  return {
    priorityOptions: byForm("priority"),
    // Forms that ask each member for an answer have no common status.
    statusOptions: { ...byForm("done"), ...byForm("viewer_input") },
  };
}

/** The profile fields by which members can be filtered. */
export function getProfileAttributes(forms: Form[]): TaskOption[] {
  const fields = forms.find((form) => form.form_type_name === "profile")?.fields ?? [];
  return fields
    .filter(({ type, es_type }) => type === "input" && es_type !== "none")
    .map(({ name, label = name }) => ({
      label: typeof label === "string" ? label : label.input,
      key: name,
      value: name,
    }));
}
