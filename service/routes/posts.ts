import { allow, memberOf, numberOf, type Request, routes, tell } from "../http.ts";
import { presentPost } from "../present/posts.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";

/** A post that the member may see. */
export function postOf(c: Request, id = numberOf(c, "post")): PostRecord {
  const { organisation } = c.get("service");
  const post = organisation.posts.get(id);
  allow(post && maySee(organisation, memberOf(c), post));
  return post;
}

function markRead(c: Request, member: MemberRecord, post: PostRecord): void {
  if (!post.unread_by.delete(member.user_id)) return;
  tell(c, member, "notificationUpdateCount", { notification_reason: "read_post", room_id: post.loop_id });
}

export const posts = routes((app) => {
  for (const path of ["/posts/:post", "/private_posts/:post"]) {
    app.get(path, (c) => {
      const { organisation, clock } = c.get("service");
      const member = memberOf(c);
      const post = postOf(c);
      // With the time of the visit before: the page shows what has come since.
      const answer = { ...presentPost(organisation, member, post, { comments: true }), read: 1 };
      markRead(c, member, post);
      post.viewed_at.set(member.user_id, clock.now());
      return c.json({ t: clock.now(), posts: [answer] });
    });
  }

  app.post("/tracking_read_posts", (c) => {
    markRead(c, memberOf(c), postOf(c, Number(c.get("body").post_id)));
    return c.json({});
  });

  for (const method of ["PUT", "DELETE"]) {
    for (const [mark, members] of [
      ["bookmarks", "bookmarked_by"],
      ["subscribed", "subscribers"],
    ] as const) {
      app.on(method, `/posts/:post/${mark}/0`, (c) => {
        const { user_id } = memberOf(c);
        const marked = postOf(c)[members];
        if (method === "PUT") marked.add(user_id);
        else marked.delete(user_id);
        return c.json({});
      });
    }
  }
});
