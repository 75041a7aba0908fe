/*
 * Computes the figures of a room's help desk from its tickets each time they are requested;
 * nothing is stored. The handler picks the tickets among the room's posts, then forms two groups:
 * those created and those closed within the chosen period. The helpers reduce these groups to
 * averages, counts and a table per assignee. All times are in seconds.
 */
import type { TicketDashboardStats } from "../../app/types/tickets.ts";
import { isOfType } from "../answers.ts";
import { allow, memberOf, routes } from "../http.ts";
import { foldersOf, type Organisation, postsOf } from "../organisation.ts";
import type { PostRecord } from "../records.ts";
import { isRoomAdministrator } from "../rights.ts";
import { isClosed } from "../typedPosts.ts";
import { roomOf } from "./rooms.ts";

const day = 86_400;

/**
 * An empty list gives 0, since dividing by its length would give NaN. Otherwise the mean is
 * rounded: 10 and 15 give 13.
 */
const average = (times: number[]) =>
  times.length ? Math.round(times.reduce((sum, time) => sum + time, 0) / times.length) : 0;

function countBy(tickets: PostRecord[], nameOf: (ticket: PostRecord) => unknown): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const ticket of tickets) {
    // Tickets without a value are counted under the empty name, so they still appear in the sum.
    const name = String(nameOf(ticket) ?? "");
    counts[name] = (counts[name] ?? 0) + 1;
  }
  return counts;
}

/** For each answered ticket, the seconds until somebody else wrote a comment. */
function responseTimes({ comments }: Organisation, tickets: PostRecord[]): number[] {
  const all = [...comments.values()].filter(({ status }) => status === "visible");
  return tickets.flatMap(({ post_id, user_id, created }) => {
    const answers = all.filter((comment) => comment.post_id === post_id && comment.user_id !== user_id);
    // For a ticket created at 1000 with comments by others at 1600 and 1300, the result is 300.
    // Unanswered tickets yield no entry, because a 0 would lower the average.
    return answers.length ? [Math.min(...answers.map((answer) => answer.created)) - created] : [];
  });
}

function perAssignee({ members }: Organisation, tickets: PostRecord[]): TicketDashboardStats["tickets_per_assignee"] {
  const assigned = new Map<number, PostRecord[]>();
  for (const ticket of tickets) {
    const ids = (ticket.values.assigned_to ?? []).flatMap((each) => ("user_id" in each ? [each.user_id] : []));
    // A ticket without assigned users goes under id 0. One with two users is listed under both, so
    // the numbers per assignee can add up to more than the number of tickets.
    for (const id of ids.length ? ids : [0]) assigned.set(id, [...(assigned.get(id) ?? []), ticket]);
  }
  return [...assigned].map(([user_id, own]) => {
    // The defaults serve id 0 and also ids for which no member is stored.
    const { display_user_name = "Unassigned", alias = "" } = members.get(user_id) ?? {};
    const closed = own.filter(isClosed).length;
    return { user_id, display_user_name, alias, assigned: own.length, open: own.length - closed, closed };
  });
}

/** The figures of a room's help desk. */
export const helpDesk = routes((app) => {
  app.get("/room_dashboard/:room/tickets", (c) => {
    const { organisation, clock } = c.get("service");
    const room = roomOf(c);
    allow(isRoomAdministrator(organisation, memberOf(c), room));
    const days = Number(c.req.query("days_back"));
    // A period of 7 days starts 604800 seconds ago. A missing or non-numeric value becomes NaN,
    // which counts as no limit, so the period starts at 0 and the answer says "all".
    const since = days ? clock.now() - days * day : 0;
    const all = postsOf(organisation, room).filter((post) => isOfType(organisation, post, "help_desk"));
    const opened = all.filter(({ created }) => created >= since);
    // The last edit of a ticket counts as the time when it was closed.
    const closed = all.filter((ticket) => isClosed(ticket) && ticket.edited >= since);
    // The number of open tickets ignores the period, while the maps and the tables by folder and
    // assignee cover the tickets opened in it.
    const ticket_dashboard: TicketDashboardStats = {
      days_back: days || "all",
      open_ticket_count: all.filter((ticket) => !isClosed(ticket)).length,
      opened_tickets: opened.length,
      closed_tickets: closed.length,
      avg_first_response: average(responseTimes(organisation, opened)),
      avg_ticket_close_time: average(closed.map(({ created, edited }) => Math.max(edited - created, 0))),
      ticket_status_map: countBy(opened, ({ values }) => values.ticket_status),
      ticket_urgency_map: countBy(opened, ({ values }) => values.urgency),
      total_tickets_per_folder: foldersOf(organisation, room).map(({ folder_id, name }) => ({
        folder_id,
        name,
        count: opened.filter((ticket) => ticket.folder_id === folder_id).length,
      })),
      tickets_per_assignee: perAssignee(organisation, opened),
    };
    return c.json({ ticket_dashboard });
  });
});
