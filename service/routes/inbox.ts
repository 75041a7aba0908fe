import { allow, memberOf, numberOf, type Request, routes } from "../http.ts";
import { inboxOf, presentNotification } from "../present/inbox.ts";

/** All updates behind one row of the member's own inbox. */
function updatesBehind(c: Request, isRow: (row: { post_id?: number; content_url: string }) => boolean) {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  allow(numberOf(c, "user") === member.user_id);
  const updates = inboxOf(organisation, member).find((row) => isRow(presentNotification(organisation, row))) ?? [];
  return c.json({ notifications: updates.map((update) => presentNotification(organisation, [update])) });
}

export const inbox = routes((app) => {
  app.get("/posts/:post/notifications/:user", (c) => updatesBehind(c, (row) => row.post_id === numberOf(c, "post")));

  app.get("/notifications/:user", (c) => updatesBehind(c, (row) => row.content_url === c.req.query("content_url")));
});
