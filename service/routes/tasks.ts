import { concerns, isGroupTask, isOfType } from "../answers.ts";
import { allow, memberOf, routes } from "../http.ts";
import { isRoomAdministrator } from "../rights.ts";
import { postOf } from "./posts.ts";

/** A task has one status for all; group tasks take each assigned member's answer. */
export const tasks = routes((app) => {
  app.put("/tasks/:post", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const post = postOf(c);
    const { done } = c.get("body");
    const isConcerned = post.user_id === member.user_id || concerns(member, post.values.assigned_to);
    allow(isOfType(organisation, post, "task") && !isGroupTask(organisation, post) && typeof done === "string");
    allow(isConcerned || isRoomAdministrator(organisation, member, post));
    post.values.done = done;
    return c.json({});
  });
});
