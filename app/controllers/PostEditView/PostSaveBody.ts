import type { Flag } from "app/types/flags";
import type { FormTypeName } from "app/types/forms";
import { isEqual, pick } from "es-toolkit";

type Id = number | string;

/** "edit_draft": others go on reading what was published. */
export type SaveStatus = "draft" | "edit_draft" | "visible";

/** A post as it is sent, with a status. It also has the values of its form's fields, under the fields' names. */
export interface PostSaveBody {
  loop_id: Id | null;
  form_id: Id;
  folder_id: Id;
  /** `loop_mention` notifies everybody in the room, `loop_silence` nobody. */
  loop_mention: Flag;
  loop_silence: Flag;
  form_type_name: FormTypeName;
  /** The names of folder and room are markup. */
  folder_name?: string;
  loop_name?: string;
  /** The hashtags, joined by ",", as are the ids of members in `users` and `mentions`. */
  tags: string;
  title: string;
  /** The recipients of a private message: members, and e-mail addresses of people outside. */
  users?: string;
  mentions: string;
  [field: string]: unknown;
}

export interface ProfileNames {
  first_name: string;
  last_name: string;
}

/** Recipients count only at creation and publishing. */
const noChange = ["users"];

/** What the service needs with every update. */
export const alwaysSent = ["loop_id", "form_id", "mentions"] as const;

/** The update of a saved post: what has changed, and what the service always needs. Undefined without a change. */
export function changesSince(body: PostSaveBody, saved: Partial<PostSaveBody>): Partial<PostSaveBody> | undefined {
  const isChanged = ([name, value]: [string, unknown]) => !noChange.includes(name) && !isEqual(value, saved[name]);
  const changed = Object.entries(body).filter(isChanged);
  if (changed.length === 0) return undefined;
  return { ...Object.fromEntries(changed), ...pick(body, alwaysSent) };
}
