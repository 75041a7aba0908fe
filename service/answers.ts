/** What members have been asked to do, and what they have done. */
import type { GroupTask, ViewerAnswer } from "../app/types/posts.ts";
import type { Organisation } from "./organisation.ts";
import type { AtomRecord, FormRecord, MemberOrGroup, MemberRecord, PostRecord } from "./records.ts";

const formOf = (organisation: Organisation, post: PostRecord): FormRecord | undefined =>
  organisation.forms.get(post.form_id);

export const isOfType = (organisation: Organisation, post: PostRecord, type: FormRecord["form_type_name"]): boolean =>
  formOf(organisation, post)?.form_type_name === type;

/** Group tasks ask each assigned member for an answer; single tasks have one status for all. */
export const isGroupTask = (organisation: Organisation, post: PostRecord): boolean => {
  const form = formOf(organisation, post);
  return form?.form_type_name === "task" && form.fields.some((field) => field.type === "viewer_input");
};

/** Whether a mention field names the member, or one of their groups. */
export const concerns = (member: MemberRecord, mentions: MemberOrGroup[] | undefined): boolean =>
  mentions?.some((entry) =>
    "user_id" in entry ? entry.user_id === member.user_id : "group_id" in entry && member.groups.has(entry.group_id),
  ) ?? false;

export const assigneesOf = (organisation: Organisation, post: PostRecord): MemberRecord[] =>
  post.values.assigned_to?.length
    ? [...organisation.members.values()].filter((member) => concerns(member, post.values.assigned_to))
    : [];

export const answerOf = (member: MemberRecord, post: PostRecord): ViewerAnswer | undefined =>
  post.answers.get(member.user_id)?.value;

/**
 * Whether the member is done with a post: has ticked a lesson or a policy, has completed a task, or attends an event.
 */
export function hasCompleted(organisation: Organisation, member: MemberRecord, post: PostRecord): boolean {
  if (isOfType(organisation, post, "task") && !isGroupTask(organisation, post)) return post.values.done === "completed";
  const answer = answerOf(member, post);
  return answer === 1 || answer === "Completed" || answer === "Attending";
}

/** The member's progress in the lessons among these posts. */
export function trainingOf(organisation: Organisation, member: MemberRecord, posts: PostRecord[]) {
  const lessons = posts.filter((post) => isOfType(organisation, post, "training"));
  const total_training_complete = lessons.filter((post) => hasCompleted(organisation, member, post)).length;
  return { total_training: lessons.length, total_training_complete };
}

export const attendeesOf = (post: PostRecord): number[] =>
  [...post.answers].filter(([, answer]) => answer.value === "Attending").map(([user_id]) => user_id);

export function groupTaskOf(organisation: Organisation, post: PostRecord): GroupTask {
  const assigned = assigneesOf(organisation, post);
  const total_completed = assigned.filter((member) => hasCompleted(organisation, member, post)).length;
  const percent_completed = assigned.length ? Math.round((total_completed / assigned.length) * 100) : 0;
  return {
    total_assigned: assigned.length,
    total_completed,
    percent_completed,
    total_percentage: `${percent_completed}%`,
  };
}

const isRequired = ({ content }: AtomRecord) => Boolean(content.required ?? content.default_required);

/** Whether the reader has to finish an attachment before they can tick the post. */
export const hasOpenRequirement = (member: MemberRecord, atoms: AtomRecord[]): boolean =>
  atoms.some((atom) => isRequired(atom) && !atom.completed_by.has(member.user_id));

/** Whether comments are prohibited, for the post or for its whole room. */
export const prohibitsComments = (organisation: Organisation, post: PostRecord): boolean =>
  post.prohibit_comments === 1 || organisation.rooms.get(post.loop_id)?.prohibit_comments === 1;
