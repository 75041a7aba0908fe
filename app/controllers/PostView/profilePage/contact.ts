import { dayHere } from "app/_helpers/storedDay";
import { decodeURIComponentSafe, getLabel } from "app/_helpers/y/format";
import type { Field } from "app/types/forms";
import type { Atom, PostForm } from "app/types/posts";

/** The value beside a label, by how it is shown. */
export type ContactValue =
  | { kind: "mail"; addresses: string[] }
  | { kind: "phone"; number: string; isMobile: boolean }
  | { kind: "files"; atoms: Atom[] }
  | { kind: "list"; entries: unknown[] }
  | { kind: "text"; text: string };

export interface ContactEntry {
  id: string;
  label: string;
  value: ContactValue;
}

/** Fields that have another place on the page. */
const shownElsewhere = ["external_user", "job_title", "biography"];

const dayText = (stored: unknown) =>
  new Date(dayHere(stored) * 1000).toLocaleDateString("en-US", {
    month: "long",
    day: "2-digit",
    year: "numeric",
  });

const plainText = (value: unknown) => decodeURIComponentSafe(value).replaceAll("\\", "");

const addressesIn = (value: unknown) =>
  String(value ?? "")
    .split(",")
    .map((address) => address.trim())
    .filter(Boolean);

function shownValue({ name, type }: Pick<Field, "name" | "type">, value: unknown): ContactValue {
  if (name === "email") return { kind: "mail", addresses: addressesIn(value) };
  if (name === "mobile_number" || name === "office_number") {
    return { kind: "phone", number: plainText(value), isMobile: name === "mobile_number" };
  }
  // The company is a record of a data set.
  if (name === "company" && Array.isArray(value)) return { kind: "text", text: plainText(value[0]?.value) };
  if (Array.isArray(value)) {
    return type === "atoms" ? { kind: "files", atoms: value } : { kind: "list", entries: value };
  }
  if (type === "date" && Number(value)) return { kind: "text", text: dayText(value) };
  return { kind: "text", text: plainText(value) };
}

/** The details below a member's name, in the order of the form. The e-mail has a line even if there is none. */
export const contactEntries = (fields: Pick<Field, "name" | "type" | "label">[], form: PostForm): ContactEntry[] =>
  fields
    .filter(({ name }) => !shownElsewhere.includes(name) && (name === "email" || form[name]?.value))
    .map((field) => ({
      id: `${field.name.replace("_", "")}ProfileField`,
      label: field.type === "atoms" ? "Attachments" : String(getLabel("post", field.label) ?? ""),
      value: shownValue(field, form[field.name]?.value),
    }));

/** The number without the signs that only make it easier to read. */
export const dialled = (number: string) => number.replace(/[\s.()]/g, "");
