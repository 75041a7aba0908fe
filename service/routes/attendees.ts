/** The answers of the members whom a post concerns, for its author and administrators. */
import type { ViewerAnswer } from "../../app/types/posts.ts";
import { assigneesOf, isOfType } from "../answers.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import type { Organisation } from "../organisation.ts";
import { shownNameOf } from "../present/people.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { isRoomAdministrator } from "../rights.ts";
import { postOf } from "./posts.ts";

/** A post that the member wrote or administers. */
export function managedPostOf(c: Request): PostRecord {
  // postOf finds the post first, so the check below already has one to compare with the member.
  const post = postOf(c);
  const member = memberOf(c);
  // Either condition is enough: authors pass without administering the room, and room
  // administrators pass for posts of others. The list and every change of an answer below go
  // through this check.
  allow(post.user_id === member.user_id || isRoomAdministrator(c.get("service").organisation, member, post));
  return post;
}

/**
 * The members whom a post concerns: the assignees of a task, for other posts all members of the room. In a public room
 * others may answer too.
 */
export function concernedBy(organisation: Organisation, post: PostRecord): MemberRecord[] {
  // Tasks end here, so an answer from somebody who is not an assignee does not add that member to
  // the list.
  if (isOfType(organisation, post, "task")) return assigneesOf(organisation, post);
  // The set joins both groups without duplicates: with members 4 and 5 and answers from 5 and 8,
  // the ids are 4, 5 and 8. If the room is not found, only those who answered remain.
  const ids = new Set([...(organisation.rooms.get(post.loop_id)?.members ?? []), ...post.answers.keys()]);
  // An id without a member record yields an empty array, which flatMap drops.
  return [...ids].flatMap((id) => organisation.members.get(id) ?? []);
}

/** A member's answer. Members who have not answered have the first value of the form. */
function responseOf(organisation: Organisation, post: PostRecord, member: MemberRecord): ViewerAnswer {
  const answer = post.answers.get(member.user_id)?.value;
  // The comparison with undefined matters because 0 is a real answer, which a plain truth test
  // would treat as missing.
  if (answer !== undefined) return answer;
  if (isOfType(organisation, post, "event")) return "No Response";
  return isOfType(organisation, post, "task") ? "Not Started" : 0;
}

/**
 * These look at the stored records, not at the answer that is shown. A member without a record is
 * therefore counted under "no_response" and, for a task, under "not started" as well.
 */
const filters: Record<string, (post: PostRecord, member: MemberRecord) => boolean> = {
  all: () => true,
  checked_in: (post, { user_id }) => post.answers.get(user_id)?.checked_in === 1,
  no_response: (post, { user_id }) => !post.answers.has(user_id),
};

/**
 * A name from the filters above takes precedence, and anything else is compared with the text of
 * each member's answer. The order of the given members is kept.
 */
export function select(
  organisation: Organisation,
  post: PostRecord,
  members: MemberRecord[],
  wanted: string,
): MemberRecord[] {
  const filter = filters[wanted];
  if (filter) return members.filter((member) => filter(post, member));
  // Answers can be numbers or text, so both sides become lower-case text: 1 matches "1", and "Not
  // Attending" matches "not attending".
  const isWanted = (answer: ViewerAnswer) => String(answer).toLowerCase() === wanted.toLowerCase();
  return members.filter((member) => isWanted(responseOf(organisation, post, member)));
}

/**
 * The keys go into the reply, the values go to select. Several keys may share a value and then
 * carry the same count.
 */
const eventCounts = {
  all_count: "all",
  checked_in_count: "checked_in",
  attending_count: "attending",
  attending: "attending",
  Attending: "attending",
  not_attending_count: "not attending",
  not_attending: "not attending",
  "Not Attending": "not attending",
  no_response_count: "no_response",
};
const taskCounts = {
  all: "all",
  "Not Started": "not started",
  "In Progress": "in progress",
  Completed: "completed",
  no_response_count: "no_response",
};
const tickCounts = {
  all_count: "all",
  completed: "1",
  pending: "pending",
  incomplete: "0",
  no_response_count: "no_response",
};

/**
 * The answers that are counted, by the names that screens use for them: these differ from one kind of post to another.
 */
function countsFor(organisation: Organisation, post: PostRecord): Record<string, string> {
  if (isOfType(organisation, post, "event")) return eventCounts;
  if (isOfType(organisation, post, "task")) return taskCounts;
  // For other posts the form may name its own answers. Without such a form or field, both lists
  // are empty and the tick counts stand alone.
  const field = organisation.forms.get(post.form_id)?.fields.find(({ type }) => type === "viewer_input");
  const { values = [], list_label = [] } = (field?.options ?? {}) as { values?: unknown[]; list_label?: string[] };
  // Labels and values are paired by position: labels "Yes" and "No" with values 1 and 0 add Yes:
  // "1" and No: "0". A label that equals a name in tickCounts replaces that entry.
  return { ...tickCounts, ...Object.fromEntries(list_label.map((name, index) => [name, String(values[index])])) };
}

const byName = (one: MemberRecord, other: MemberRecord) => shownNameOf(one).localeCompare(shownNameOf(other));

export const attendees = routes((app) => {
  for (const list of ["admin_get_list", "admin_assigned_list"]) {
    app.get(`/${list}/:room/viewer_input/:post`, (c) => {
      const { organisation } = c.get("service");
      const post = managedPostOf(c);
      // Without parameters the reply covers everybody, since every name includes the empty text.
      const { value_looking_for = "all", filter = "" } = c.req.query();
      // The filter returns a new array, so sorting in place does not disturb the list that
      // concernedBy returned.
      const members = concernedBy(organisation, post)
        .filter((member) => shownNameOf(member).toLowerCase().includes(filter.trim().toLowerCase()))
        .sort(byName);
      // Counts cover all members whose names match the search, regardless of the chosen answer or
      // page, so they stay the same while a viewer switches between answers.
      const count = (wanted: string) => select(organisation, post, members, wanted).length;
      const counts = Object.entries(countsFor(organisation, post)).map(([name, wanted]) => [name, count(wanted)]);
      // The page is cut after the selection; the other way round, pages would have gaps.
      const users_info = pageOf(c, select(organisation, post, members, value_looking_for)).map((member) => ({
        user_id: member.user_id,
        display_user_name: member.display_user_name,
        alias: member.alias,
        username: member.alias,
        status: member.status,
        response: responseOf(organisation, post, member),
        checked_in: post.answers.get(member.user_id)?.checked_in ?? 0,
      }));
      return c.json({ users_info, attendee_counts: Object.fromEntries(counts) });
    });
  }

  /** Stores a member's answer that an administrator or the post's author gives. */
  const answerFor = (c: Request, value: ViewerAnswer, checked_in: 0 | 1) => {
    const { organisation, clock } = c.get("service");
    const post = managedPostOf(c);
    const user_id = numberOf(c, "user");
    // Only a member whom the post concerns can be given an answer, which keeps ids from elsewhere
    // out of the post's answers.
    allow(concernedBy(organisation, post).some((member) => member.user_id === user_id));
    // Having no answer means having no record. Storing the text instead would make the
    // "no_response" filter miss this member.
    if (value === "No Response") post.answers.delete(user_id);
    else post.answers.set(user_id, { value, checked_in, answered_at: clock.now() });
    return c.json({});
  };

  for (const whom of ["attendees", "trainees", "assignees"]) {
    app.put(`/manage_${whom}_update_status/:user/viewer_input/:post`, (c) => {
      const { value_being_set } = c.get("body");
      allow(typeof value_being_set === "string");
      // Exactly "0" or "1" becomes a number, the type that tick answers have, while text such as
      // "Completed" stays as it is. The last argument resets checked_in, so setting a status
      // undoes an earlier check-in.
      return answerFor(c, /^[01]$/.test(value_being_set) ? (Number(value_being_set) as 0 | 1) : value_being_set, 0);
    });
  }

  // Checking in replaces whatever the member answered before with "Attending".
  app.put("/check_in/:user/viewer_input/:post", (c) => answerFor(c, "Attending", 1));
});
