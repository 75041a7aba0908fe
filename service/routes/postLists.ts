/*
 * Answers requests for lists of posts: home, rooms, folders, bookmarks and the typed lists of
 * events, tickets, targeted posts and tasks. A route supplies a test, `listed` adds the rules on
 * status and rights and sorts, and `answerPosts` cuts out the page and presents it. Lists of one
 * place pass through `postsAt` first, which refuses a place that the member may not see. A
 * member's own drafts go straight to `answerPosts`, because `listed` keeps published posts only.
 */
import type { ListAnswer } from "../../app/types/lists.ts";
import { isOfType } from "../answers.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import { highlightsFor } from "../present/highlights.ts";
import { presentPost } from "../present/posts.ts";
import type { PostRecord } from "../records.ts";
import { isRoomAdministrator, maySee } from "../rights.ts";
import { holdWords, plainText, wordsOf } from "../searchText.ts";
import { typedLists } from "../typedPosts.ts";

type Test = (post: PostRecord) => boolean;

const latestFirst = (one: PostRecord, other: PostRecord) => other.last_comment - one.last_comment;
/**
 * A post without a start counts as 0 and therefore comes before all dated events in `nextFirst`.
 */
const startOf = ({ values }: PostRecord) => Number(values.event_datetime?.start_datetime ?? 0);
const nextFirst = (one: PostRecord, other: PostRecord) => startOf(one) - startOf(other);
const byTitle = (one: PostRecord, other: PostRecord) => plainText(one.title).localeCompare(plainText(other.title));

/** A page of posts as the member sees them. */
export function answerPosts(c: Request, posts: PostRecord[]): ListAnswer {
  const { organisation, clock } = c.get("service");
  const member = memberOf(c);
  // Any value that is not empty turns this filter on, even "0".
  const isAsked = (post: PostRecord) => !c.req.query("unread_posts") || post.unread_by.has(member.user_id);
  // The filter comes before the paging, so offset and limit count unread posts only and pages
  // don't come out short.
  const page = pageOf(c, posts.filter(isAsked));
  return { t: clock.now(), posts: page.map((post) => presentPost(organisation, member, post)) };
}

/** The published posts that match and that the member may see, without members' pages. */
export function listed(c: Request, isListed: Test, order = latestFirst): ListAnswer {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  // The new array lets `sort` work in place without touching the stored posts. `isListed` also
  // runs on posts that the member may not see, since the rights are checked last, so a test must
  // not have side effects.
  const posts = [...organisation.posts.values()].filter(
    (post) => post.status === "visible" && post.loop_id > 0 && isListed(post) && maySee(organisation, member, post),
  );
  return answerPosts(c, posts.sort(order));
}

/** The posts of a folder, or of a room in its own order unless another one is given. */
function postsAt(
  c: Request,
  id: number,
  isFolder: boolean,
  isListed: Test = () => true,
  given?: typeof latestFirst,
): ListAnswer {
  const { organisation } = c.get("service");
  const folder = isFolder ? organisation.folders.get(id) : undefined;
  // An unknown folder looks up room 0 and not its own number; otherwise a request for a missing
  // folder 102 would open room 102.
  const room = organisation.rooms.get(folder?.loop_id ?? (isFolder ? 0 : id));
  // A missing place and a hidden one are refused alike. The lines below use `room` without a check
  // and depend on this one.
  allow(room && maySee(organisation, memberOf(c), room));
  // A room's list includes the posts in its folders, as these carry the room's `loop_id` too.
  const isHere = (post: PostRecord) => (folder ? post.folder_id === id : post.loop_id === id);
  const order = given ?? (room.loop_post_sort === "title_alpha_asc" ? byTitle : latestFirst);
  return listed(c, (post) => isHere(post) && isListed(post), order);
}

export const postLists = routes((app) => {
  app.get("/posts", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const { status, alt_post_id, offset } = c.req.query();
    // Drafts are picked by their author alone.
    if (status === "draft") {
      const drafts = [...organisation.posts.values()].filter(
        (post) => post.status === "draft" && post.user_id === member.user_id,
      );
      return c.json(answerPosts(c, drafts.sort(latestFirst)));
    }
    if (alt_post_id) return c.json(listed(c, (post) => post.values.alt_post_id === alt_post_id));
    const answer = listed(c, (post) => member.home_feed.has(post.loop_id));
    // A missing offset becomes NaN and "0" becomes 0, both falsy, so the first page gets the
    // highlights; offset 30 gets the plain answer.
    return c.json(Number(offset) ? answer : { ...answer, hfh: highlightsFor(organisation, member, clock.now()) });
  });

  app.get("/loops/:room/posts", (c) => c.json(postsAt(c, numberOf(c, "room"), false)));
  app.get("/folders/:folder/posts", (c) => c.json(postsAt(c, numberOf(c, "folder"), true)));

  app.get("/private_posts", (c) => {
    const { rooms } = c.get("service").organisation;
    // A post whose room is not found gives undefined here and is left out.
    return c.json(listed(c, (post) => rooms.get(post.loop_id)?.visibility === "private_posts"));
  });

  app.get("/featured_posts", (c) => c.json(listed(c, (post) => post.featured_post === 1)));

  app.get("/bookmarks/0/posts", (c) => {
    const { user_id } = memberOf(c);
    return c.json(listed(c, (post) => post.bookmarked_by.has(user_id)));
  });

  /** The lessons of the rooms in which the member learns. */
  app.get("/training", (c) => {
    const { organisation } = c.get("service");
    const { user_id } = memberOf(c);
    const isHis = (post: PostRecord) => organisation.rooms.get(post.loop_id)?.members.has(user_id) === true;
    return c.json(listed(c, (post) => isHis(post) && isOfType(organisation, post, "training")));
  });

  // The four kinds differ only in the path and in the test taken from `typedLists`; `as const`
  // keeps each kind a literal type for that lookup.
  for (const [kind, path] of [
    ["events", "/events/:place/posts"],
    ["tickets", "/tickets/:place/posts"],
    ["targeted", "/targeted/:place/posts"],
    ["tasks", "/postlist/:place/tasks"],
  ] as const) {
    app.get(path, (c) => {
      const { organisation, clock } = c.get("service");
      const asking = memberOf(c);
      const parameters = c.req.query();
      const place = numberOf(c, "place");
      // Only administrators may see the figures of a help desk and the tickets behind them.
      if (parameters.type === "search_tickets") {
        // With this type the place is a room, both here and in `postsAt`, which asks only whether
        // the member may see it.
        const room = organisation.rooms.get(place);
        allow(room && isRoomAdministrator(organisation, asking, room));
      }
      const question = { organisation, asking, now: clock.now(), parameters };
      const words = wordsOf(parameters.q ?? "");
      // A post has to pass the test of its kind and hold the words of `q` in its title or body.
      const isListed = (post: PostRecord) =>
        typedLists[kind]?.(post, question) === true &&
        holdWords([post.title, plainText(String(post.values.body ?? ""))], words);
      // "upcoming_open" and "upcoming_attending" put the soonest event first. Everything else
      // leaves the order undefined, so the room's own order applies.
      const order = kind === "events" && parameters.filter?.startsWith("upcoming") ? nextFirst : undefined;
      return c.json(postsAt(c, place, parameters.type === "folders", isListed, order));
    });
  }
});
