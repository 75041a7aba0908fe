/*
 * Shows a single post and stores what members do with it: reading, bookmarking, following,
 * featuring it and closing its comments. `postOf` stands before every change to a single post and
 * refuses one that the member may not see. The changes are made directly on the stored records, so
 * the lists show them at the next request.
 */
import { allow, memberOf, numberOf, type Request, routes, tell } from "../http.ts";
import { follows } from "../membership.ts";
import { markNoticesRead } from "../notices.ts";
import { postNews } from "../postNews.ts";
import { presentPost } from "../present/posts.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator, maySee } from "../rights.ts";

/** A post that the member may see. */
export function postOf(c: Request, id = numberOf(c, "post")): PostRecord {
  const { organisation } = c.get("service");
  const post = organisation.posts.get(id);
  // An unknown id and a hidden post get the same refusal.
  allow(post && maySee(organisation, memberOf(c), post));
  return post;
}

function markRead(c: Request, member: MemberRecord, post: PostRecord): void {
  markNoticesRead(c, member, post);
  // `delete` returns false if the member had read the post before, so a second visit sends no
  // news. The notices are cleared in either case.
  if (!post.unread_by.delete(member.user_id)) return;
  tell(c, member, "notificationUpdateCount", postNews(c.get("service").organisation, post, "read_post"));
}

/** Marks all entries of a list as read. */
function markAllRead(c: Request, member: MemberRecord, read_type: string, loop_id: number): void {
  const { rooms, posts } = c.get("service").organisation;
  // This type clears the notices only; the posts stay unread.
  if (read_type === "all_notifications") {
    markNoticesRead(c, member);
    return;
  }
  const lists: Record<string, (post: PostRecord) => boolean> = {
    everything: () => true,
    all_private_posts: (post) => rooms.get(post.loop_id)?.visibility === "private_posts",
    all_subscribed: (post) => follows(member, post),
    mark_all_viewed_in_loop: (post) => post.loop_id === loop_id,
  };
  for (const post of posts.values()) if (lists[read_type]?.(post)) post.unread_by.delete(member.user_id);
  // A missing `loop_id` arrives as NaN, which is falsy and equals no room, so the general message
  // is sent.
  const room = loop_id ? { notification_reason: "read_all_loop_posts", room_id: loop_id } : undefined;
  tell(c, member, "notificationUpdateCount", room ?? { notification_reason: "read_all_posts" });
}

export const posts = routes((app) => {
  for (const path of ["/posts/:post", "/private_posts/:post"]) {
    app.get(path, (c) => {
      const { organisation, clock } = c.get("service");
      const member = memberOf(c);
      const post = postOf(c);
      // The answer is made before the visit is stored: the page needs the time of the last visit to mark new comments.
      const answer = { ...presentPost(organisation, member, post, { comments: true }), read: 1 };
      markRead(c, member, post);
      // Only the latest visit is kept. The list of readers uses it as the time at which the member
      // saw the post.
      post.viewed_at.set(member.user_id, clock.now());
      return c.json({ t: clock.now(), posts: [answer] });
    });
  }

  app.post("/tracking_read_posts", (c) => {
    const member = memberOf(c);
    const { read_type, loop_id } = c.req.query();
    // A `read_type` in the query marks a whole list; without one, the body names a single post,
    // which has to pass `postOf`.
    if (read_type) markAllRead(c, member, read_type, Number(loop_id));
    else markRead(c, member, postOf(c, Number(c.get("body").post_id)));
    return c.json({});
  });

  for (const method of ["PUT", "DELETE"]) {
    app.on(method, "/posts/:post/comment_security", (c) => {
      const post = postOf(c);
      allow(isRoomAdministrator(c.get("service").organisation, memberOf(c), post));
      // The address stands for the permission to comment, so DELETE takes it away by setting the
      // prohibition to 1, and PUT gives it back.
      post.prohibit_comments = method === "DELETE" ? 1 : 0;
      return c.json({});
    });
  }

  for (const method of ["POST", "DELETE"]) {
    app.on(method, "/posts/:post/featured_posts", (c) => {
      // The level is checked before the post is looked up, but `postOf` still refuses a post that
      // the member may not see.
      allow(hasLevel(memberOf(c), "app"));
      postOf(c).featured_post = method === "POST" ? 1 : 0;
      return c.json({});
    });
  }

  for (const method of ["PUT", "DELETE"]) {
    // Each pair joins the word in the address to the set on the post: PUT on
    // `/posts/345/bookmarks/0` adds the member to `bookmarked_by`.
    for (const [mark, members] of [
      ["bookmarks", "bookmarked_by"],
      ["subscribed", "subscribers"],
    ] as const) {
      app.on(method, `/posts/:post/${mark}/0`, (c) => {
        const { user_id } = memberOf(c);
        const marked = postOf(c)[members];
        // As these are sets, a repeated PUT or DELETE changes nothing more.
        if (method === "PUT") marked.add(user_id);
        else marked.delete(user_id);
        return c.json({});
      });
    }
  }
});
