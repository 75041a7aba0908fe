import { allow, memberOf, numberOf, type Request, routes } from "../http.ts";
import { presentPost } from "../present/posts.ts";
import type { PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";

/** A page of the published posts that the member may see, the latest first. */
function pageOf(c: Request, isListed: (post: PostRecord) => boolean) {
  const { organisation, clock } = c.get("service");
  const member = memberOf(c);
  const offset = Number(c.req.query("offset") ?? 0);
  const posts = [...organisation.posts.values()]
    .filter((post) => post.status === "visible" && isListed(post) && maySee(organisation, member, post))
    .sort((one, other) => other.created - one.created)
    .slice(offset, offset + Number(c.req.query("limit") ?? 30));
  return { t: clock.now(), posts: posts.map((post) => presentPost(organisation, member, post)) };
}

export const postLists = routes((app) => {
  app.get("/loops/:room/posts", (c) => {
    const { organisation } = c.get("service");
    const room = organisation.rooms.get(numberOf(c, "room"));
    allow(room && maySee(organisation, memberOf(c), room));
    return c.json(pageOf(c, (post) => post.loop_id === room.loop_id));
  });

  app.get("/search", (c) => {
    const words = (c.req.query("q") ?? "").toLowerCase().split(" ");
    return c.json(pageOf(c, ({ title }) => words.every((word) => title.toLowerCase().includes(word))));
  });
});
