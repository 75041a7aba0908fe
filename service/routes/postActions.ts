/*
 * Handles what members do with a post once it exists: liking, archiving, changing a single value,
 * deleting and copying. Each route first fetches the post through a helper that also checks
 * access, and the helper differs with the action: seeing is enough for a like or a copy, while
 * changing and deleting ask for more. Likes work alike for posts and comments and may send a
 * notice to the author.
 */
import { newPost } from "../data/writer.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { notify } from "../notices.ts";
import { nextId } from "../organisation.ts";
import { atomsOf } from "../present/atoms.ts";
import type { CommentRecord, PostRecord } from "../records.ts";
import { mayEdit } from "../rights.ts";
import { plainText } from "../searchText.ts";
import { keptValue } from "../sentValues.ts";
import { managedPostOf } from "./attendees.ts";
import { postOf } from "./posts.ts";

function likedThing(c: Request, kind: string): PostRecord | CommentRecord {
  if (kind === "posts") return postOf(c, numberOf(c, "id"));
  const comment = c.get("service").organisation.comments.get(numberOf(c, "id"));
  allow(comment?.status === "visible");
  // The result is dropped on purpose: the call refuses members who may not see the post that the
  // comment belongs to.
  postOf(c, comment.post_id);
  return comment;
}

/** Tells the author, but not again if a member takes their like back and likes once more. */
function like(c: Request, thing: PostRecord | CommentRecord): void {
  const { members, notifications } = c.get("service").organisation;
  const { user_id } = memberOf(c);
  const author = members.get(thing.user_id);
  // A like of the post itself is noted with comment 0, which keeps it apart from likes of the
  // comments below it when earlier notices are searched.
  const [comment_id, message] = "comment_id" in thing ? [thing.comment_id, plainText(thing.body)] : [0, ""];
  const isTold = [...notifications.values()].some(
    (notice) =>
      notice.type === "like" &&
      notice.from_user_id === user_id &&
      notice.post_id === thing.post_id &&
      notice.comment_id === comment_id,
  );
  // Comes before the return, so the like counts even if nobody is told, as with one's own post.
  // Being a set, liked_by takes a second like without effect.
  thing.liked_by.add(user_id);
  if (!author || author.user_id === user_id || isTold) return;
  notify(c, author, postOf(c, thing.post_id), { type: "like", from_user_id: user_id, comment_id, message });
}

function editableOf(c: Request): PostRecord {
  const post = postOf(c);
  allow(mayEdit(c.get("service").organisation, memberOf(c), post));
  return post;
}

/** Actions on a published post. */
export const postActions = routes((app) => {
  for (const kind of ["posts", "comments"]) {
    const path = `/${kind}/:id/likes`;
    app.get(path, (c) => {
      const { members } = c.get("service").organisation;
      // Likes of members who no longer exist are left out of the list.
      const likes = [...likedThing(c, kind).liked_by].flatMap((id) => {
        const member = members.get(id);
        return member ? [{ user_id: id, display_user_name: member.display_user_name }] : [];
      });
      return c.json({ likes });
    });
    app.post(path, (c) => {
      like(c, likedThing(c, kind));
      return c.json({});
    });
    app.delete(path, (c) => {
      // The notice remains when a like is taken back, and that is how a later like is known to be
      // a repeat.
      likedThing(c, kind).liked_by.delete(memberOf(c).user_id);
      return c.json({});
    });
  }

  /** Moves a post to the archive or back, or sets a single choice on the post's page. */
  app.put("/posts/:post", (c) => {
    const post = editableOf(c);
    const { status, ...values } = c.get("body");
    // An unchanged status passes, so a single choice can be set on a draft too. A change must lead
    // to "archived" or "visible" and may not start from a draft. A request without a status counts
    // as a change and is refused, so the client has to send the present one along with a value.
    const isOther = post.status !== status;
    if (isOther && !(["archived", "visible"].includes(String(status)) && post.status !== "draft")) {
      refuse(400, "A post cannot become that.");
    }
    post.status = status as PostRecord["status"];
    // Goes through the form's fields and not the values sent, so names that the form lacks are
    // ignored and fields that were not sent keep their value.
    for (const field of c.get("service").organisation.forms.get(post.form_id)?.fields ?? []) {
      if (field.name in values) post.values[field.name] = keptValue(field, values[field.name]);
    }
    return c.json({});
  });

  app.delete("/posts/:post", (c) => {
    const { posts } = c.get("service").organisation;
    // In a wiki all members may edit posts, but not delete those of others.
    posts.delete(managedPostOf(c).post_id);
    return c.json({});
  });

  app.post("/clone/:post", (c) => {
    const { organisation, clock } = c.get("service");
    const post_id = nextId(organisation.posts);
    const { loop_id, folder_id, form_id, title, values, tags, mentions, loop_mention } = postOf(c);
    const { user_id } = memberOf(c);
    const place = { post_id, loop_id, folder_id, form_id, user_id };
    const copy = newPost({ ...place, title, created: clock.now(), status: "draft" });
    // Cloned deeply, so that editing the copy leaves the values and tags of the original alone.
    // The copy belongs to the member who made it and starts as a draft.
    organisation.posts.set(post_id, Object.assign(copy, structuredClone({ values, tags, mentions, loop_mention })));
    for (const atom of atomsOf(organisation, numberOf(c, "post"))) {
      const own = { atom_id: nextId(organisation.atoms), post_id, watched: new Map(), completed_by: new Set<number>() };
      // The copy's own ids and empty progress come last in order to replace those of the original;
      // nobody has watched or completed the new atoms yet.
      organisation.atoms.set(own.atom_id, { ...structuredClone(atom), ...own });
    }
    return c.json({ new_post_id: post_id });
  });
});

/**
 * A list of viewers as a file. It is opened in a new window without the member's keys, so it contains no real names.
 */
export const viewerList = routes((app) => {
  app.get("/all/0/who_viewed/:file", (c) => {
    // "attachment" makes the browser save the list under the name from the path instead of showing
    // it.
    const headers = {
      "content-type": "text/csv",
      "content-disposition": `attachment; filename="${c.req.param("file")}"`,
    };
    return c.body("Name,Viewed\nSample Reader,2026-03-04 15:00\n", 200, headers);
  });
});
