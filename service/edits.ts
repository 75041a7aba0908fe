import { isEqual, pickBy } from "es-toolkit";
import type { MemberRecord, PostEdit, PostRecord, PostText } from "./records.ts";

/**
 * What a member's waiting edit makes of a post, if there is one. Only changed values are part of an edit: all others are
 * those that the post has by now.
 */
export function editOf(post: PostRecord, { user_id }: MemberRecord): PostText | undefined {
  const edit = post.edits.get(user_id);
  if (!edit) return undefined;
  const { title, tags, mentions, loop_mention } = post;
  return { title, tags, mentions, loop_mention, ...edit, values: { ...post.values, ...edit.values } };
}

export function keepEdit(post: PostRecord, { user_id }: MemberRecord, { values, ...text }: PostText): void {
  const changed = (from: object) => (value: unknown, name: string) => !isEqual(value, from[name as never]);
  const edit: PostEdit = { ...pickBy(text, changed(post)), values: pickBy(values, changed(post.values)) };
  post.edits.set(user_id, edit);
}
