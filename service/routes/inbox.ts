/*
 * Shows members their notifications and lets them change the settings for these. inboxOf yields
 * groups of updates, and presentNotification turns a group into one row. The list shows a row for
 * each group, while updatesBehind finds the group of one row again and presents its updates
 * singly.
 */
import type { ListAnswer } from "../../app/types/lists.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import { follows } from "../membership.ts";
import { inboxOf, presentNotification } from "../present/inbox.ts";
import { listed } from "./postLists.ts";

/** All updates behind one row of the member's own inbox. */
function updatesBehind(c: Request, isRow: (row: { post_id?: number; content_url: string }) => boolean) {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  // The path names a user, but members can open only their own inbox.
  allow(numberOf(c, "user") === member.user_id);
  // Rows are compared in their presented form, because the post and the address of the content are
  // read from there. Without a match the answer is an empty list.
  const updates = inboxOf(organisation, member).find((row) => isRow(presentNotification(organisation, row))) ?? [];
  return c.json({ notifications: updates.map((update) => presentNotification(organisation, [update])) });
}

export const inbox = routes((app) => {
  app.get("/notifications", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const { type, last_key = "0", unread_posts } = c.req.query();
    // This type asks for posts that the member follows, not for notifications, and so leaves
    // before the inbox is read.
    if (type === "subscribed") return c.json(listed(c, (post) => follows(member, post)));
    const rows = inboxOf(organisation, member)
      .map((updates) => presentNotification(organisation, updates))
      .filter((row) => (type === "detailed" || row.priority) && (!unread_posts || row.unread_count));
    const page = pageOf(c, rows);
    // With 25 rows and a last_key of 10, a page of 10 gives 20 as the next key. From 20, the last
    // 5 rows reach 25, and null marks the end.
    const next = Number(last_key) + page.length;
    const answer: ListAnswer = { t: clock.now(), notifications: page, last_key: next < rows.length ? next : null };
    return c.json(answer);
  });

  app.get("/posts/:post/notifications/:user", (c) => updatesBehind(c, (row) => row.post_id === numberOf(c, "post")));

  app.get("/notifications/:user", (c) => updatesBehind(c, (row) => row.content_url === c.req.query("content_url")));

  for (const path of ["/notifications/1/member_settings", "/notifications/1/member_settings/0"]) {
    app.get(path, (c) => c.json({ notification_settings: memberOf(c).notification_settings }));
  }

  /** Changes one setting at a time: "likes_push", "global_email", or the minutes of "inactiveChatMsg". */
  app.put("/notifications/1/member_settings", (c) => {
    const settings = memberOf(c).notification_settings as unknown as Record<string, unknown>;
    for (const [name, value] of Object.entries(c.get("body"))) {
      // Splits "likes_push" into "likes" and "push". The full name is tried first below, then the
      // part before the ending; names that match neither are ignored.
      const [, kind = "", way = ""] = /^(.+)_(push|email)$/.exec(name) ?? [];
      if (Object.hasOwn(settings, name)) settings[name] = Number(value);
      else if (Object.hasOwn(settings, kind)) (settings[kind] as Record<string, unknown>)[way] = Number(value);
    }
    return c.json({});
  });
});
