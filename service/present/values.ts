/*
 * Turns the stored values of a post's fields into what a client can show, with the type of each
 * field deciding how. presentValues walks through the fields of the post's form, so the form
 * settles which names can appear, and values under other names are ignored. Ids of members,
 * groups, choices and required posts are looked up on each call, and those without a match vanish
 * from the result. Answers and completion are those of the reader.
 */
import type { Field } from "../../app/types/forms.ts";
import type { MentionEntry, PostForm, Prerequisite, ViewerInputValue } from "../../app/types/posts.ts";
import { answerOf, attendeesOf, hasCompleted } from "../answers.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberOrGroup, MemberRecord, PostRecord, PostValues } from "../records.ts";
import { presentAtom } from "./atoms.ts";

/**
 * The fields of a post as the reader gets them. The values may be the post's own, those of an edit or of an old
 * version. Names that were only typed into a mention field are for `isWriter` alone, who goes on with them.
 */
export function presentValues(
  organisation: Organisation,
  reader: MemberRecord,
  post: PostRecord,
  values: PostValues,
  isWriter = false,
): PostForm {
  // A post whose form is unknown has no fields and gets an empty object.
  const fields = organisation.forms.get(post.form_id)?.fields ?? [];
  const entries = fields.flatMap((field) => {
    const stored = values[field.name];
    const value =
      field.type === "mention"
        ? stored && presentMentions(organisation, stored as MemberOrGroup[], isWriter)
        : presentValue(organisation, reader, post, field, stored);
    // Only undefined drops a field. Other empty values, such as null, 0 or an empty text, are sent
    // as they are.
    return value === undefined ? [] : [[field.name, { name: field.name, value }] as const];
  });
  return Object.fromEntries(entries) as PostForm;
}

function presentValue(
  organisation: Organisation,
  reader: MemberRecord,
  post: PostRecord,
  field: Field,
  stored: unknown,
) {
  switch (field.type) {
    case "dataset_select":
      return stored && presentChoices(organisation, field, stored as string[]);
    case "prereq_ids":
      return stored && presentPrerequisites(organisation, reader, stored as string[]);
    case "viewer_input":
      // Not guarded by `stored`, because the answer and the count come from the post; the field is
      // sent even without stored settings.
      return presentAnswer(reader, post, stored as PostValues["viewer_input"]);
    case "atoms":
    case "files":
    case "images":
    case "video_public":
    case "video_private": {
      // The stored value plays no part here: attachments are found by post and field id. filter
      // makes a new array, so sorting does not touch the stored atoms, and a field without any is
      // left out.
      const atoms = [...organisation.atoms.values()].filter((atom) => isIn(atom, post, field)).sort(inOrder);
      return atoms.length ? atoms.map(presentAtom) : undefined;
    }
    default:
      return stored;
  }
}

const inOrder = (one: { sort_index: number }, other: { sort_index: number }) => one.sort_index - other.sort_index;

const isIn = (atom: { post_id: number; field_id: number }, post: PostRecord, field: Field) =>
  atom.post_id === post.post_id && atom.field_id === field.field_id;

/** The entries of a mention field. Members and groups that do not exist any more are left out. */
function presentMentions(organisation: Organisation, mentions: MemberOrGroup[], isWriter: boolean) {
  return mentions.flatMap((entry): (MentionEntry | { id: string; text: string })[] => {
    // For the writer, "u-Anna" becomes the id "u-Anna" with the text "Anna"; only the prefix at
    // the start is removed.
    if ("typed" in entry) return isWriter ? [{ id: entry.typed, text: entry.typed.replace(/^u-/, "") }] : [];
    if ("user_id" in entry) {
      const alias = organisation.members.get(entry.user_id)?.alias;
      // Compared with undefined, so that a member whose alias is empty still keeps their entry.
      return alias === undefined ? [] : [{ user_id: entry.user_id, alias }];
    }
    const group_name = organisation.groups.get(entry.group_id)?.group_name;
    return group_name === undefined ? [] : [{ group_id: entry.group_id, group_name }];
  });
}

function presentChoices(organisation: Organisation, field: Field, values: string[]): { value: string; name: string }[] {
  // The options come either as JSON text or already parsed. Without a data_set_id, Number gives
  // NaN, no data set is found and the list of choices is empty.
  const options = typeof field.options === "string" ? JSON.parse(field.options) : field.options;
  const records = organisation.dataSets.get(Number(options?.data_set_id))?.records ?? [];
  // The result has the order of the data set, not of the selection: records a, b, c with the
  // stored values c, a give a, c. Stored values without a record are dropped.
  return records.filter((record) => values.includes(record.value));
}

export function presentPrerequisites(organisation: Organisation, reader: MemberRecord, ids: string[]): Prerequisite[] {
  // Going through the posts gives the result their order, not that of `ids`. Two published posts
  // with the same alt_post_id both appear, and an id without a post gives no entry.
  return [...organisation.posts.values()].flatMap((post) => {
    const id = String(post.values.alt_post_id ?? "");
    if (!ids.includes(id) || post.status === "draft") return [];
    const { post_id, title } = post;
    return [{ alt_post_id: id, post_id, title, completed: hasCompleted(organisation, reader, post) }];
  });
}

function presentAnswer(reader: MemberRecord, post: PostRecord, settings: PostValues["viewer_input"]): ViewerInputValue {
  const answer = answerOf(reader, post);
  // total_attending comes last, so the current count replaces one that the settings may hold. A
  // reader without an answer gets no new `viewer_input` key.
  return {
    ...settings,
    ...(answer !== undefined && { viewer_input: answer }),
    total_attending: attendeesOf(post).length,
  };
}
