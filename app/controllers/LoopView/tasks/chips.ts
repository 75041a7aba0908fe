import type { Choice } from "app/adapters/selectBox";
import type { MentionEntry } from "app/types/posts";

type Id = number | string;

/** The reference to an assignee in requests: "users-5" or "groups-2". */
export const fixAssignedIds = (id: Id, kind: "users" | "groups"): string =>
  String(id).includes("-") ? String(id) : `${kind}-${id}`;

export const cleanAssignedId = (reference: string): string => reference.slice(reference.indexOf("-") + 1);

const longest = 13;

const shortened = (name: string): string => {
  const characters = [...name];
  return characters.length > longest ? `${characters.slice(0, longest).join("")}...` : name;
};

/** The entry of an assignee in the select box. */
export function chipOf(entry: MentionEntry, names: Record<string, string>): Choice {
  const [id, label] =
    "user_id" in entry
      ? [fixAssignedIds(entry.user_id, "users"), entry.alias]
      : [fixAssignedIds(entry.group_id, "groups"), entry.group_name];
  const name = names[id] || label || id;
  return { id, text: shortened(name), name };
}

/** The record of a chosen assignee in the task. */
export function entryOf({ id, text, name = text }: Choice): MentionEntry {
  const number = Number(cleanAssignedId(id));
  return id.startsWith("groups-")
    ? { group_id: number, group_name: String(name) }
    : { user_id: number, alias: String(name) };
}
