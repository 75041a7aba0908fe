/*
 * Answers with the tasks of a room as a filtered, sorted page, or as progress figures. Both routes
 * start from the visible tasks of the room that the member may see; the list then applies the
 * query's filters and order before it cuts out a page. A group task has no single status: the list
 * goes by the member's own answer, the progress by one assignee or by the whole group. Nothing is
 * changed here.
 */
import { answerOf, concerns, groupTaskOf, hasCompleted, isGroupTask, isOfType } from "../answers.ts";
import { allow, memberOf, pageOf, type Request, routes } from "../http.ts";
import { type Organisation, postsOf } from "../organisation.ts";
import { presentPost } from "../present/posts.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { holdWords, plainText, wordsOf } from "../searchText.ts";

/** The tasks of the room that the address names. */
function tasksOfRoom(c: Request): PostRecord[] {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  const room = organisation.rooms.get(Number(c.req.query("loop_id")));
  // Refuses an unknown room in the same way as one the member may not see. Posts are checked again
  // one by one, since seeing the room is not enough for each of them.
  allow(room && maySee(organisation, member, room));
  return postsOf(organisation, room).filter(
    (post) => post.status === "visible" && isOfType(organisation, post, "task") && maySee(organisation, member, post),
  );
}

/** The status of a task. For a group task it is the member's own answer. */
const statusFor = (organisation: Organisation, member: MemberRecord, post: PostRecord): string =>
  String(isGroupTask(organisation, post) ? (answerOf(member, post) ?? "Not Started") : post.values.done);

/**
 * Judges a task for the room as a whole: a group task counts only when its percentage has reached
 * 100.
 */
const isCompleted = (organisation: Organisation, post: PostRecord): boolean =>
  isGroupTask(organisation, post)
    ? groupTaskOf(organisation, post).percent_completed === 100
    : post.values.done === "completed";

/** Finds members by their id, or by the beginning of a name. */
function assigneesNamed({ members }: Organisation, text: string): MemberRecord[] {
  const typed = text.trim().toLowerCase();
  // Text of digits alone is compared as a whole id, so "7" does not find 17. Other text needs a
  // space before it, which ties it to the start of a word: "an" finds "Anna" but not "Joan".
  return [...members.values()].filter(({ user_id, display_user_name, alias }) =>
    /^\d+$/.test(typed)
      ? user_id === Number(typed)
      : ` ${display_user_name} ${alias}`.toLowerCase().includes(` ${typed}`),
  );
}

/** The end of a range such as "[* TO 2026-03-05T10:00:00.000Z]", in Unix seconds. */
const latestIn = (range: string): number => Date.parse(/TO (.+)\]$/.exec(range)?.[1] ?? "") / 1000;

/** Whether a task is among those that the query of the address asks for. Missing parameters restrict nothing. */
function isAskedFor(c: Request): (post: PostRecord) => boolean {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  const { done = "all", due_date, priority, folder_id_i, assigned_to, q = "" } = c.req.query();
  // Undefined means no restriction, while an empty list means that nobody fits, so an unknown name
  // finds no tasks.
  const assignees = assigned_to ? assigneesNamed(organisation, assigned_to) : undefined;
  const words = wordsOf(q);
  return (post) => {
    const { values, title, folder_id } = post;
    // A task without a date becomes NaN, and every comparison with NaN is false. It therefore
    // drops out when an end date is asked for, and passes otherwise. The end in the example above
    // is 1772704800, so a task due at 1773532800 is left out.
    const due = Number(values.due_date ?? Number.NaN);
    return (
      (done === "all" || done.split("||").includes(statusFor(organisation, member, post))) &&
      (!due_date || due <= latestIn(due_date)) &&
      (!priority || String(values.priority).toLowerCase() === priority) &&
      (!folder_id_i || folder_id === Number(folder_id_i)) &&
      (!assignees || assignees.some((each) => concerns(each, values.assigned_to))) &&
      holdWords([title, String(values.body ?? "")].map(plainText), words)
    );
  };
}

type Order = (one: PostRecord, other: PostRecord) => number;

/** Tasks without a date come after all others. */
const byDueDate =
  (direction: 1 | -1): Order =>
  (one, other) => {
    // A missing date becomes 0. If one date is missing, the direction plays no part: for 0 and 100
    // the result is 1 - 0 = 1, which puts the undated task behind. Two undated tasks give 0 and
    // keep their order.
    const [first, second] = [one, other].map(({ values }) => Number(values.due_date ?? 0));
    return first && second ? direction * (first - second) : Number(!first) - Number(!second);
  };

const orders: Record<string, Order> = {
  "due_date:asc": byDueDate(1),
  "due_date:desc": byDueDate(-1),
  "last_comment_timestamp_dt:desc": (one, other) => other.last_comment - one.last_comment,
};

/** The list of a room's tasks, and their progress. */
export const roomTasks = routes((app) => {
  app.get("/tasks", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    // Sorting comes before paging, as otherwise only the tasks within one page would be in order.
    const found = tasksOfRoom(c)
      .filter(isAskedFor(c))
      .sort(orders[c.req.query("adv_custom_sort") ?? ""]);
    const posts = pageOf(c, found, 20).map((post) => presentPost(organisation, member, post));
    // Counts all matches, not just those on this page.
    return c.json({ posts, search_total: found.length });
  });

  app.get("/progress/1/tasks", (c) => {
    const { organisation } = c.get("service");
    // Without a known user_id there is no assignee, and all tasks of the room are counted.
    const assignee = organisation.members.get(Number(c.req.query("user_id")));
    const counted = tasksOfRoom(c).filter((post) => !assignee || concerns(assignee, post.values.assigned_to));
    // Has to follow the same choice as the filter above: one person's completion for an assignee,
    // the state of the whole task otherwise.
    const isDone = (post: PostRecord) =>
      assignee ? hasCompleted(organisation, assignee, post) : isCompleted(organisation, post);
    return c.json({ totalTasks: counted.length, completedTasks: counted.filter(isDone).length });
  });
});
