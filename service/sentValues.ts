import type { Field } from "../app/types/forms.ts";
import type { MemberOrGroup } from "./records.ts";

const listed = (sent: unknown): string[] =>
  String(sent)
    .split(",")
    .filter((entry) => entry !== "");

const record = (sent: unknown) => (typeof sent === "string" ? (sent ? JSON.parse(sent) : undefined) : sent);

/** The sent entries of a mention field: members, groups, e-mail addresses and other texts. */
const mentions = (sent: unknown): MemberOrGroup[] =>
  listed(sent).map((entry): MemberOrGroup => {
    const [, kind, id] = /^(users|groups)-(\d+)$/.exec(entry) ?? [];
    if (!kind) return { typed: entry };
    return kind === "users" ? { user_id: Number(id) } : { group_id: Number(id) };
  });

/**
 * The value of a field as it is stored. Forms send all values as texts. Undefined means that the field has no value.
 */
export function keptValue({ type }: Pick<Field, "type">, sent: unknown): unknown {
  switch (type) {
    case "checkbox":
      return Number(sent) ? 1 : 0;
    case "date":
      return Number(sent) || undefined;
    case "mention":
      return mentions(sent);
    case "dataset_select":
    case "prereq_ids":
      return listed(sent);
    case "contact":
    case "event_datetime":
    case "viewer_input":
      return record(sent);
    default:
      return sent;
  }
}
