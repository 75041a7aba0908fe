/** The tasks of a member and their team in all rooms. */
import type { Post } from "../../app/types/posts.ts";
import type { TaskListReply, TaskMemberListReply, TaskMemberSummary, TaskUpdateReply } from "../../app/types/tasks.ts";
import { answerOf, assigneesOf, concerns, groupTaskOf, hasCompleted, isGroupTask, isOfType } from "../answers.ts";
import { allow, memberOf, pageOf, type Request, routes } from "../http.ts";
import { notifyAssignees } from "../notices.ts";
import type { Organisation } from "../organisation.ts";
import { presentPeople, presentPerson, shownNameOf } from "../present/people.ts";
import { presentPost } from "../present/posts.ts";
import type { MemberOrGroup, MemberRecord, PostRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator, roomsAdministeredBy } from "../rights.ts";
import { holdWords, plainText, wordsOf } from "../searchText.ts";
import { keptValue } from "../sentValues.ts";
import { memberNamed } from "./memberAdministration.ts";
import { postOf } from "./posts.ts";

/**
 * Lists of tasks and the list of team members are both cut into pages of this length.
 */
const pageLength = 20;

/**
 * The lists and counts below start from here, so posts with a status other than visible appear in
 * none of them.
 */
const allTasks = (organisation: Organisation): PostRecord[] =>
  [...organisation.posts.values()].filter((post) => post.status === "visible" && isOfType(organisation, post, "task"));

/** The people who report to the member, and the members of rooms with tasks that the member administers. */
function teamOf(organisation: Organisation, member: MemberRecord): MemberRecord[] {
  const owned = roomsAdministeredBy(organisation, member);
  const withTasks = new Set(allTasks(organisation).map((post) => post.loop_id));
  // The new set leaves the member's own record untouched and counts nobody twice. For member 5
  // with the direct reports 7 and 8 and a room with 5, 7 and 9, the team is 7, 8 and 9.
  const ids = new Set(member.direct_reports);
  for (const room of owned.filter((id) => withTasks.has(id)))
    for (const id of organisation.rooms.get(room)?.members ?? []) ids.add(id);
  ids.delete(member.user_id);
  // Ids without a member record drop out first, then members who are not active.
  return [...ids].flatMap((id) => organisation.members.get(id) ?? []).filter(({ status }) => status === "active");
}

/**
 * Whether a task is done. In a list about one member, their answer decides; otherwise a group task is done when
 * everybody has completed it.
 */
function isDone(organisation: Organisation, post: PostRecord, about?: MemberRecord): boolean {
  // This has to come before the check for group tasks: in a list about one member, a half-finished
  // group task is done as soon as that member has completed their part.
  if (about) return hasCompleted(organisation, about, post);
  if (isGroupTask(organisation, post)) return groupTaskOf(organisation, post).percent_completed === 100;
  return post.values.done === "completed";
}

/**
 * The reader decides how the post is presented, whereas memberStatus tells the answer of the
 * member whom the list is about. It is added to group tasks only, and reads "Not Started" while
 * there is no answer.
 */
function presentTask(organisation: Organisation, reader: MemberRecord, post: PostRecord, about?: MemberRecord): Post {
  const task = presentPost(organisation, reader, post);
  if (!about || !task.group_task) return task;
  const response = String(answerOf(about, post) ?? "Not Started");
  return { ...task, group_task: { ...task.group_task, memberStatus: { response } } };
}

/** Tasks without a due date come last, in either order. */
const byDueDate = (direction: 1 | -1) => (one: PostRecord, other: PostRecord) => {
  const [first, second] = [one.values.due_date, other.values.due_date];
  // A dated task against an undated one gives 0 - 1 = -1 and so comes first. Two undated tasks
  // give 0 and keep their order. The direction is left out here on purpose of the rule above;
  // applied, it would put undated tasks first in descending order.
  if (!first || !second) return Number(!first) - Number(!second);
  return direction * (Number(first) - Number(second));
};

/**
 * The keys are values of the sort parameter. Without one, answerTasks sorts by due date, earliest
 * first.
 */
const orders: Record<string, (one: PostRecord, other: PostRecord) => number> = {
  due_date_asc: byDueDate(1),
  due_date_desc: byDueDate(-1),
  creation_date_asc: (one, other) => one.created - other.created,
  creation_date_desc: (one, other) => other.created - one.created,
};

/**
 * Filters, sorts and pages the tasks that a route has collected. The same member goes to isDone
 * and presentTask, so the filter and the shown status agree on whose answer counts. search_total
 * is the number before paging.
 */
function answerTasks(c: Request, tasks: PostRecord[], about?: MemberRecord): TaskListReply {
  const { organisation } = c.get("service");
  const reader = memberOf(c);
  const { completeness = "all", sort = "", priority = "", q = "" } = c.req.query();
  const words = wordsOf(q);
  const found = tasks
    .filter((post) => completeness === "all" || isDone(organisation, post, about) === (completeness === "completed"))
    .filter(({ values }) => !priority || String(values.priority ?? "").toLowerCase() === priority.toLowerCase())
    .filter((post) => holdWords([plainText(post.title), plainText(String(post.values.body ?? ""))], words))
    .sort(orders[sort] ?? byDueDate(1));
  const page = pageOf(c, found, pageLength);
  return { tasks: page.map((post) => presentTask(organisation, reader, post, about)), search_total: found.length };
}

function summaryOf(organisation: Organisation, member: MemberRecord, tasks: PostRecord[]): TaskMemberSummary {
  const own = tasks.filter((post) => concerns(member, post.values.assigned_to));
  // The member's own answer counts here, even if others have yet to complete the same group task.
  const completed = own.filter((post) => hasCompleted(organisation, member, post)).length;
  // Two of three tasks give 66.67, rounded to 67. A member without tasks gets 0, as dividing by
  // zero would give NaN.
  return {
    ...presentPerson(member),
    total_tasks: own.length,
    total_completed_tasks: completed,
    percent_tasks_completed: own.length ? Math.round((completed / own.length) * 100) : 0,
  };
}

/** The choice of a field that matches the sent text, in the spelling of the form. */
function choiceOf(organisation: Organisation, post: PostRecord, name: string, sent: unknown): string {
  // The form keeps its choices as one text with commas. With "Low,High" and a sent "high", the
  // result is "High". Without a matching choice, the sent text itself is used.
  const field = organisation.forms.get(post.form_id)?.fields.find((each) => each.name === name);
  const isMeant = (choice: string) => choice.toLowerCase() === String(sent).toLowerCase();
  return (
    String(field?.values ?? "")
      .split(",")
      .find(isMeant) ?? String(sent)
  );
}

/**
 * The first three routes differ in the tasks they collect and leave the rest to answerTasks. The
 * dashboard of the team lists members with counts instead, and the PUT route changes one task and
 * returns it as presented after the change.
 */
export const taskDashboard = routes((app) => {
  app.get("/members/:user/tasks", (c) => {
    const { organisation } = c.get("service");
    const [asking, member] = [memberOf(c), memberNamed(c)];
    // Records are compared by identity, so both sides have to come from the organisation's own map
    // and not from copies. The team is worked out only if the first two conditions fail.
    allow(member === asking || hasLevel(asking, "app") || teamOf(organisation, asking).includes(member));
    const own = allTasks(organisation).filter((post) => concerns(member, post.values.assigned_to));
    // Passing the member makes this a list about them, so their own answers decide which group
    // tasks are done.
    return c.json(answerTasks(c, own, member));
  });

  app.get("/myteam/1/tasks", (c) => {
    const { organisation } = c.get("service");
    const team = new Set(teamOf(organisation, memberOf(c)));
    // One assignee from the team is enough. As no single member is passed on, a group task counts
    // as done only at 100 percent.
    const isTheirs = (post: PostRecord) => assigneesOf(organisation, post).some((member) => team.has(member));
    return c.json(answerTasks(c, allTasks(organisation).filter(isTheirs)));
  });

  app.get("/assignedbyme/1/tasks", (c) => {
    const { organisation } = c.get("service");
    const { user_id } = memberOf(c);
    const isHis = (post: PostRecord) => post.user_id === user_id && Boolean(post.values.assigned_to?.length);
    return c.json(answerTasks(c, allTasks(organisation).filter(isHis)));
  });

  /** Any parameter that is a field of the profile form restricts the list. */
  app.get("/myTeamTasksDashboard/1/tasks", (c) => {
    const { organisation } = c.get("service");
    // q is taken out because it searches the members' names, not a field of the profile.
    const { q = "", ...parameters } = c.req.query();
    const profileForm = [...organisation.forms.values()].find((form) => form.form_type_name === "profile");
    // The form's fields are looked up among the parameters, not the other way round, so a
    // parameter that is no field is ignored. Without a profile form there is no restriction.
    const attributes = (profileForm?.fields ?? []).flatMap(({ name }) => {
      const wanted = parameters[name];
      return wanted === undefined ? [] : [[name, wordsOf(wanted)] as const];
    });
    const hasAttributes = ({ profile_post_id }: MemberRecord) => {
      // A member without a profile post is treated as one whose fields are empty.
      const values: Record<string, unknown> = organisation.posts.get(profile_post_id)?.values ?? {};
      return attributes.every(([name, words]) => holdWords([String(values[name] ?? "")], words));
    };
    const found = teamOf(organisation, memberOf(c))
      .filter((member) => holdWords([member.display_user_name, member.alias], wordsOf(q)) && hasAttributes(member))
      .sort((one, other) => shownNameOf(one).localeCompare(shownNameOf(other)));
    // The tasks are collected once for the whole list, and the counts are then worked out just for
    // the members on the page.
    const tasks = allTasks(organisation);
    const users = pageOf(c, found, pageLength).map((member) => summaryOf(organisation, member, tasks));
    const answer: TaskMemberListReply = { users, search_total: found.length };
    return c.json(answer);
  });

  app.get("/xls/1/tasks", (c) => {
    const { email } = memberOf(c);
    // The request ends as an entry in the outbox. The answer says that the export was started,
    // without waiting for a result.
    c.get("service").outbox.push({ kind: "tasks", to: c.req.query("email_address") ?? "", asked_by: email });
    return c.json({ started: true });
  });

  app.get("/info/1/members", (c) => {
    const { organisation } = c.get("service");
    memberOf(c);
    // Empty parts must go before the conversion, since Number would turn them into 0. "5,,7" gives
    // 5 and 7, and a missing parameter gives an empty list.
    const ids = (c.req.query("user_ids") ?? "").split(",").filter(Boolean).map(Number);
    return c.json({ users: presentPeople(organisation, ids) });
  });

  /**
   * Changes a task from the dashboard, which always sends all assignees as a list. Other screens send a form, which
   * another route answers.
   */
  app.put("/tasks/:post", async (c, next) => {
    const { organisation, clock } = c.get("service");
    const { edited_timestamp_ignore, assigned_to, ...change } = c.get("body");
    // This comes before the checks of rights, so that requests meant for the other route are
    // passed on untouched. The text "1" does not count as the number 1.
    if (edited_timestamp_ignore !== 1 || !Array.isArray(assigned_to)) return next();
    const member = memberOf(c);
    const post = postOf(c);
    // The former assignees are kept because the list is replaced further down. They decide whether
    // the member is assigned, and notifyAssignees needs them after the change.
    const before = post.values.assigned_to;
    const isAssigned = concerns(member, before);
    const isInCharge = post.user_id === member.user_id || isRoomAdministrator(organisation, member, post);
    allow(isOfType(organisation, post, "task") && (isAssigned || isInCharge));
    // One request makes one kind of change, and the first match wins: with both viewer_input and
    // priority, only the answer is stored. Each branch checks the rights before it writes.
    if ("viewer_input" in change) {
      // Each assignee answers a group task for themselves, so being in charge is not enough. A new
      // answer replaces the member's earlier one.
      allow(isAssigned && isGroupTask(organisation, post));
      const value = String(change.viewer_input);
      post.answers.set(member.user_id, { value, checked_in: 0, answered_at: clock.now() });
    } else if ("done" in change) {
      // The state of a group task follows from the members' answers, so it cannot be set directly.
      allow(!isGroupTask(organisation, post));
      post.values.done = choiceOf(organisation, post, "done", change.done);
    } else {
      // A request that changes just the assignees has no field left and ends up here too, so it
      // also needs somebody in charge.
      allow(isInCharge);
      // A due_date that is empty, 0 or not a number removes the date, and the task then sorts
      // behind the dated ones.
      if ("priority" in change) post.values.priority = choiceOf(organisation, post, "priority", change.priority);
      else if ("due_date" in change) post.values.due_date = Number(change.due_date) || undefined;
    }
    // Every change names all assignees. Those who are not in charge cannot change them.
    if (isInCharge) {
      // Repeated entries are removed while they are still texts: users-7, groups-2 and users-7
      // leave two assignees. Objects would not be recognised as equal by a Set.
      post.values.assigned_to = keptValue({ type: "mention" }, [...new Set(assigned_to)]) as MemberOrGroup[];
      notifyAssignees(c, post, before);
    }
    const answer: TaskUpdateReply = { updated_post: presentTask(organisation, member, post) };
    return c.json(answer);
  });
});
