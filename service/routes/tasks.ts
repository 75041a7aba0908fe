import { concerns, isGroupTask, isOfType } from "../answers.ts";
import { allow, memberOf, routes } from "../http.ts";
import { notifyAssignees } from "../notices.ts";
import type { PostValues } from "../records.ts";
import { isRoomAdministrator } from "../rights.ts";
import { keptValue } from "../sentValues.ts";
import { postOf } from "./posts.ts";

/** The values that a request changes. A request without any value removes all assignees. */
function changesIn({ done, priority, due_date, assigned_to = [] }: Record<string, unknown>): PostValues {
  if (done !== undefined) return { done };
  if (priority !== undefined) return { priority };
  if (due_date !== undefined) return { due_date: keptValue({ type: "date" }, due_date) };
  return { assigned_to: keptValue({ type: "mention" }, assigned_to) as PostValues["assigned_to"] };
}

/** A task has one status for all; group tasks take each assigned member's answer. */
export const tasks = routes((app) => {
  app.put("/tasks/:post", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const post = postOf(c);
    const body = c.get("body");
    const changes = changesIn(body);
    allow(isOfType(organisation, post, "task") && !("done" in changes && isGroupTask(organisation, post)));
    // Assignees may only change the status. Everything else is for the author and administrators.
    const looksAfter = post.user_id === member.user_id || isRoomAdministrator(organisation, member, post);
    allow(looksAfter || ("done" in changes && concerns(member, post.values.assigned_to)));
    const { assigned_to } = post.values;
    Object.assign(post.values, changes);
    notifyAssignees(c, post, assigned_to);
    return c.json({});
  });
});
