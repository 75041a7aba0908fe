/*
 * Counts what is open for one member. All figures but the mentions start from the same list, the
 * visible posts in the member's rooms, which is then narrowed for each figure. Training and
 * policies count for everybody in the room, while tasks and tickets must also be assigned to the
 * member.
 */
import { dayHere } from "../../app/_helpers/storedDay.ts";
import type { HomeHighlights } from "../../app/types/lists.ts";
import { answerOf, concerns, hasCompleted, isOfType } from "../answers.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { roomsOf } from "../rights.ts";
import { isClosed, isUpcoming } from "../typedPosts.ts";

/** The number of things that wait for the member in their rooms. */
export function highlightsFor(organisation: Organisation, member: MemberRecord, now: number): HomeHighlights {
  const rooms = new Map(roomsOf(organisation, member).map((room) => [room.loop_id, room]));
  const posts = [...organisation.posts.values()].filter((post) => post.status === "visible" && rooms.has(post.loop_id));
  const isOpen = (post: PostRecord) => !hasCompleted(organisation, member, post);
  const openOf = (type: "training" | "policy" | "task") =>
    posts.filter((post) => isOfType(organisation, post, type) && isOpen(post));

  // Open training posts are reduced to their rooms, so three open posts in one required room count
  // as one required course. The Set can tell this because the map gives the same room object each
  // time.
  const courses = new Set(openOf("training").map((post) => rooms.get(post.loop_id)));
  const coursesOf = (training: "recommended" | "required") =>
    [...courses].filter((room) => room?.training === training).length;
  const isHis = (post: PostRecord) => concerns(member, post.values.assigned_to);
  // A task without a due date counts here but not among the overdue ones.
  const tasks = openOf("task").filter(isHis);
  // Tickets are open until isClosed says otherwise. Whether the member has completed them plays no
  // part, unlike for the other kinds.
  const tickets = posts.filter((post) => isOfType(organisation, post, "help_desk") && !isClosed(post) && isHis(post));
  return {
    training: { recommended: coursesOf("recommended"), required: coursesOf("required") },
    policies: openOf("policy").length,
    tickets: tickets.length,
    tasks: tasks.length,
    overdue_tasks: tasks.filter(({ values }) => values.due_date && dayHere(values.due_date) < now).length,
    unread_mentions: [...organisation.notifications.values()].filter(
      ({ user_id, type, viewed }) => user_id === member.user_id && type === "mentioned" && !viewed,
    ).length,
    attending_events: posts.filter((post) => isUpcoming(post, now) && answerOf(member, post) === "Attending").length,
    help_desk_statuses: ["Open", "Assigned", "In Review"],
  };
}
