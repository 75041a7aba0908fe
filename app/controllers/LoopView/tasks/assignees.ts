/*
 * Builds the field for choosing a task's assignees and finds the full names behind their
 * references. Both the choices and the name look-ups rely on the id helpers from chips: one adds
 * the kind to an id, the other prepares a reference for the request path.
 */
import { html } from "app/_helpers/html";
import { lookUpNames, namesQuery, pageSize } from "app/_helpers/lookUp";
import { phrase } from "app/_helpers/phrase";
import { requestOrThrow } from "app/_helpers/request";
import { type Choice, type SelectBox, selectBox } from "app/adapters/selectBox";
import type { GroupHit, MemberHit } from "app/types/lookup";
import type { Person } from "app/types/people";
import { cleanAssignedId, fixAssignedIds } from "./chips";

/**
 * Look-ups under way, by reference. A reference that is already here starts no second request.
 */
const lookUps = new Map<string, Promise<void>>();

async function lookUpName(reference: string, names: Record<string, string>): Promise<void> {
  const path = `/members/${cleanAssignedId(reference)}.json`;
  // If the look-up fails, the alias is shown, and the next list tries again.
  const answer = await requestOrThrow<{ members?: Person[] }>(path).catch(() => undefined);
  const { first_name = "", last_name = "" } = answer?.members?.[0] ?? {};
  const name = [first_name, last_name].map((part) => part.trim()).filter(Boolean);
  // Blank parts are dropped, so "Ann" and " " give "Ann". If both are blank nothing is stored, and
  // the reference still counts as unknown next time.
  if (name.length > 0) names[reference] = name.join(" ");
  lookUps.delete(reference);
}

/** Adds the full names of those members to `names` who are missing there. */
export async function learnNames(references: string[], names: Record<string, string>): Promise<void> {
  const unknown = references.filter((reference) => !names[reference]);
  // The entry is set before lookUpName can delete it, since the deletion comes after an await.
  for (const each of unknown) if (!lookUps.has(each)) lookUps.set(each, lookUpName(each, names));
  await Promise.all(unknown.map((each) => lookUps.get(each)));
}

const memberChoice = ({ user_id, display_user_name, user_alias }: Person): Choice => ({
  id: fixAssignedIds(user_id, "users"),
  text: display_user_name.trim() || user_alias,
});

/**
 * Falls back to id when group_id is missing or 0.
 */
const groupChoice = ({ group_id, id, name }: GroupHit): Choice => ({
  id: fixAssignedIds(group_id || id, "groups"),
  text: name,
});

interface AssigneesOptions {
  chosen: Choice[];
  /** Group tasks can also be assigned to whole groups. */
  isGroupTask: boolean;
  isReadOnly: boolean;
  onChange: (chosen: Choice[]) => void;
}

export function assigneeBox(field: HTMLInputElement, { isGroupTask, ...options }: AssigneesOptions): SelectBox {
  return selectBox(field, {
    ...options,
    placeholder: field.placeholder,
    drawChosen: ({ text, name }) => html`<span title="${name ?? text}">${text}</span>`,
    noResults: (name) => phrase("not_in_loop", { name }),
    lookUp: async (text, page) => {
      // Read at each look-up, so the search follows the current room.
      const room = ZELTO.loops.curLoopId;
      if (isGroupTask) {
        const { hits, isFull } = await lookUpNames<MemberHit | GroupHit>({ type: 12, q: text, page, loop_id: room });
        return { choices: hits.map((hit) => (hit.type === "groups" ? groupChoice(hit) : memberChoice(hit))), isFull };
      }
      const query = namesQuery({ q: text.replace(/^@/, ""), page, auto: 1, loop_id: room, type: 1 });
      const { posts = [] } = await requestOrThrow<{ posts?: Person[] }>(`/loops/${room}/members?${query}`);
      // A page of exactly pageSize members counts as full, even if no more follow.
      return { choices: posts.map(memberChoice), isFull: posts.length === pageSize };
    },
  });
}
