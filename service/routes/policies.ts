/*
 * Reports how far the members of a room have accepted its policies, as a list, for one member, or
 * as a report placed in the outbox. The three routes share one entry step, which admits only
 * administrators of the room and gathers its policies and members. Acceptance is worked out afresh
 * from the members' answers at each request.
 */
import type { PolicyProgress } from "../../app/types/policies.ts";
import { hasCompleted, isOfType } from "../answers.ts";
import { allow, memberOf, numberOf, type Request, routes } from "../http.ts";
import { postsOf } from "../organisation.ts";
import { presentPerson, shownNameOf } from "../present/people.ts";
import type { MemberRecord } from "../records.ts";
import { isRoomAdministrator } from "../rights.ts";
import { matches, percentOf } from "../training.ts";

/**
 * The check comes before posts or members are read, and an unknown room fails it too. Ids in the
 * room without a member record are skipped, so they do not count in the totals either.
 */
function roomWithPolicies(c: Request) {
  const { organisation } = c.get("service");
  const room = organisation.rooms.get(numberOf(c, "room"));
  allow(room && isRoomAdministrator(organisation, memberOf(c), room));
  const policies = postsOf(organisation, room).filter((post) => isOfType(organisation, post, "policy"));
  const members = [...room.members].flatMap((id) => organisation.members.get(id) ?? []);
  const acceptedBy = (member: MemberRecord) => policies.filter((post) => hasCompleted(organisation, member, post));
  return { organisation, policies, members, acceptedBy };
}

/** The members' progress with the policies of a room. */
export const policies = routes((app) => {
  app.get("/loops/:room/policies", (c) => {
    const { organisation, policies, members, acceptedBy } = roomWithPolicies(c);
    const { query = "", incomplete_only } = c.req.query();
    const isIncompleteOnly = incomplete_only === "1";
    const progress = members
      .filter((member) => matches(organisation, member, query, {}))
      .sort((one, other) => shownNameOf(one).localeCompare(shownNameOf(other)))
      .map((member): PolicyProgress => {
        const accepted = acceptedBy(member).length;
        const percentage_complete = percentOf(accepted, policies.length);
        return { ...presentPerson(member), accepted, total: policies.length, percentage_complete };
      });
    // Counts over the whole room, not just the members that match the query. In a room without
    // policies 0 equals 0, and every member counts as completed.
    const completed = members.filter((member) => acceptedBy(member).length === policies.length).length;
    return c.json({
      policy_count: policies.length,
      member_count: members.length,
      total_count_completed: completed,
      total_percent_progress: percentOf(completed, members.length),
      policy_progress: progress.filter(({ percentage_complete }) => !isIncompleteOnly || percentage_complete !== 100),
      completeness_filter: isIncompleteOnly ? "incomplete" : "all",
      query,
    });
  });

  // The path begins with "members", but the id in it is that of the room.
  app.get("/members/:room/policies", (c) => {
    const { policies, members, acceptedBy } = roomWithPolicies(c);
    // A missing user_id becomes NaN, which equals no id, so the request is refused just like one
    // for somebody outside the room.
    const member = members.find(({ user_id }) => user_id === Number(c.req.query("user_id")));
    allow(member);
    // The set compares posts by identity, which works because acceptedBy filters the very same
    // array.
    const accepted = new Set(acceptedBy(member));
    return c.json({
      user_progress: policies.map((post) => ({ title: post.title, accepted: accepted.has(post) ? 1 : 0 })),
    });
  });

  app.get("/csv/:room/policies", (c) => {
    // Called for its check alone; without it, members who do not administer the room could order
    // the report.
    roomWithPolicies(c);
    const { email = "", ...filter } = c.req.query();
    c.get("service").outbox.push({ kind: "policy report", to: email, ...filter });
    return c.json({});
  });
});
