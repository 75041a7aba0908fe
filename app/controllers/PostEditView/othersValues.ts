import { fieldOptions } from "app/_helpers/fieldOptions";
import { joinTags } from "app/_helpers/joinTags";
import { mergeList } from "app/_helpers/othersChanges";
import { decodeEntities } from "app/_helpers/y/format";
import { FieldEdit } from "app/controllers/FieldEdit";
import type { Field } from "app/types/forms";
import type { Post } from "app/types/posts";
import { mapValues } from "es-toolkit";
import type { PostSaveBody } from "./PostSaveBody";
import { isWritten } from "./words";

/** Values by their names, as they are sent. */
type Values = Record<string, unknown>;
/** What is left of values to know them again: a waiting edit must not leave a post's texts in the browser. */
export type Prints = Record<string, string>;

const decoded = decodeEntities();

/** Two numbers of 32 bits, so that no two texts of a post have the same print by chance. */
export function printOf(value: unknown): string {
  const text = typeof value === "object" ? JSON.stringify(value) : String(value);
  let [one, other] = [0x811c9dc5, 0x9e3779b9];
  for (let at = 0; at < text.length; at++) {
    one = Math.imul(one ^ text.charCodeAt(at), 0x01000193);
    other = Math.imul(other ^ text.charCodeAt(at), 0x85ebca6b) ^ (other >>> 13);
  }
  return (one >>> 0).toString(36) + (other >>> 0).toString(36);
}

const entriesOf = (list: unknown) =>
  String(list ?? "")
    .split(",")
    .filter(Boolean);

const fieldsOf = (form?: number | string | null): Field[] => ZELTO.forms.get(form ?? 0)?.get("fields") ?? [];

/** Whether a value names several people or posts, which others may add to. */
function isList(name: string, form: number | string): boolean {
  const field = fieldsOf(form).find((each) => each.name === name);
  if (!field) return name === "tags" || name === "mentions";
  const isSingle = Number(fieldOptions(field).postSuCreatorMention) === 1;
  return field.type === "prereq_ids" || (field.type === "mention" && !isSingle);
}

/** The values that would be sent for a stored post if nobody touched them. */
export function valuesOf(post: Partial<Post>): Values {
  const { form_id, form_type_name, loop_visibility, loop_id, folder_id, title, content } = post;
  const values: Values = {
    ...(loop_visibility !== "private_posts" && form_type_name !== "profile" && { loop_id, folder_id }),
    title: decoded(title),
    tags: (content?.tags ?? []).join(","),
    mentions: (content?.mentions ?? []).map(({ user_id }) => user_id).join(","),
  };
  for (const field of fieldsOf(form_id)) {
    const Editor = FieldEdit[field.type];
    if (!Editor || !isWritten(field, form_type_name)) continue;
    const stored = content?.form?.[field.name]?.value ?? "";
    const editor = new Editor({
      settings: { ...field },
      fieldVal: typeof stored === "string" ? joinTags(stored) : stored,
    });
    if (editor.hasFiles) continue;
    const value = editor.render().val();
    editor.cleanup();
    if (value !== undefined) values[field.name] = value;
  }
  return values;
}

export const printsOf = (values: Values, form: number | string): Prints =>
  mapValues(values, (value, name) => (isList(name, form) ? entriesOf(value).map(printOf).join(",") : printOf(value)));

/**
 * The post as its author wants it, with all that others have changed since: what has the print of the value that the
 * author found is replaced by the present one.
 */
export function withOthersValues(body: PostSaveBody, found: Prints, present: Values): PostSaveBody {
  const merged = { ...body };
  const isUntouched = (name: string) => name in body && found[name] === printOf(body[name]);
  for (const [name, value] of Object.entries(present)) {
    const former = found[name];
    // Authors send no fields that only administrators see.
    if (former === undefined || !(name in body) || name === "loop_id" || name === "folder_id") continue;
    if (isList(name, body.form_id)) {
      const known = entriesOf(former);
      const keyOf = (entry: string) => (known.includes(entry) ? entry : printOf(entry));
      merged[name] = mergeList(entriesOf(body[name]), known, entriesOf(value), keyOf).join(",");
    } else if (isUntouched(name)) {
      merged[name] = value;
    }
  }
  // A folder belongs to its room.
  const { loop_id, folder_id } = present as Partial<Post>;
  if (loop_id && folder_id && isUntouched("loop_id") && isUntouched("folder_id"))
    Object.assign(merged, { loop_id, folder_id });
  return merged;
}

/**
 * A waiting edit, with the present values in place of those that it has left as they were. Some services answer with the
 * edit in place of the post: there both are the same. `found` is what its author had found.
 */
export function withPresentValues(post: Partial<Post>, found: Prints = {}): Partial<Post> {
  const { draft, content, form_id = 0 } = post;
  if (!draft?.content) return {};
  const edit = printsOf(valuesOf({ ...post, ...draft }), form_id);
  const isUntouched = (name: string) => found[name] !== undefined && found[name] === edit[name];
  const form = { ...draft.content.form };
  for (const name of Object.keys(form)) {
    const present = content?.form[name];
    if (present && isUntouched(name)) form[name] = present;
  }
  return {
    title: (isUntouched("title") ? post.title : draft.title) ?? "",
    content: {
      ...draft.content,
      form,
      ...(content && isUntouched("tags") && { tags: content.tags }),
      ...(content && isUntouched("mentions") && { mentions: content.mentions }),
    },
  };
}
