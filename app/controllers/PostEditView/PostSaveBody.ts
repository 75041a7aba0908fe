import type { Post } from "app/_models/Post";
import type { Flag } from "app/types/flags";
import type { FormTypeName } from "app/types/forms";
import { isEqual } from "es-toolkit";

type Id = number | string;

/** A post as it is sent. Beside these stand the values of its form's fields, under the fields' names. */
export interface PostSaveBody {
  loop_id: Id | null;
  form_id: Id;
  folder_id: Id;
  /** Everybody in the room hears of it, or nobody. */
  loop_mention: Flag;
  loop_silence: Flag;
  form_type_name: FormTypeName;
  /** As markup. */
  folder_name?: string;
  loop_name?: string;
  /** Joined by ",", as are the ids of members below. */
  tags: string;
  /** "edit_draft": others go on reading what was published. */
  status: "draft" | "edit_draft" | "visible";
  title: string;
  /** To whom a private message goes: also addresses of people outside. */
  users?: string;
  mentions: string;
  [field: string]: unknown;
}

export interface ProfileNames {
  first_name: string;
  last_name: string;
}

/** A post as it stands at one moment. When it is sent the tray may hold another one. */
export interface Writing {
  post: Post;
  address: "/posts" | "/private_posts";
  body: PostSaveBody;
  /** Of the member whose page the post is. */
  names?: ProfileNames;
}

/** Said with every update, and only when the post is made or published. */
const noChange = ["status", "users"];

/** What an update of a saved post carries: what has changed since, and what the service always wants to know. */
export function changesSince(body: PostSaveBody, saved: Partial<PostSaveBody>): Partial<PostSaveBody> | undefined {
  const isChanged = ([name, value]: [string, unknown]) => !noChange.includes(name) && !isEqual(value, saved[name]);
  const changed = Object.entries(body).filter(isChanged);
  if (changed.length === 0) return undefined;
  const { loop_id, form_id, mentions, status } = body;
  return { ...Object.fromEntries(changed), loop_id, form_id, mentions, status };
}
