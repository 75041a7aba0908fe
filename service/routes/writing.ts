/*
 * Creates and changes posts and private messages, with the same pair of routes for both kinds. A
 * request is first given a place, then its fields are laid over the existing text. The result is
 * stored in a draft, kept as one member's edit of a published post, or published. Publishing keeps
 * the replaced version, announces a new post and notifies assignees. Whether the post is still a
 * draft decides between these paths, so its status has to be read before it changes.
 */
import type { Flag } from "../../app/types/flags.ts";
import { room as newRoom } from "../data/roomBuilder.ts";
import { newPost } from "../data/writer.ts";
import { editOf, keepEdit } from "../edits.ts";
import { allow, memberOf, type Request, refuse, routes, tell } from "../http.ts";
import { notify, notifyAssignees } from "../notices.ts";
import { foldersOf, nextId, type Organisation } from "../organisation.ts";
import { postNews } from "../postNews.ts";
import { atomsOf } from "../present/atoms.ts";
import type { FolderRecord, MemberRecord, PostRecord, PostText, RoomRecord } from "../records.ts";
import { isRoomAdministrator, mayEdit, mayPost, maySee } from "../rights.ts";
import { keptValue } from "../sentValues.ts";
import { postOf } from "./posts.ts";

type Sent = Record<string, unknown>;

/**
 * A missing value or an empty text gives an empty list, and empty parts are dropped: "12,,7" gives
 * 12 and 7.
 */
const listed = (sent: unknown) =>
  String(sent ?? "")
    .split(",")
    .filter(Boolean);

/** Applies the sent values to a text. Values that were not sent stay, and only fields of the post's form are read. */
function edited(c: Request, post: PostRecord, text: PostText, sent: Sent): PostText {
  const { organisation } = c.get("service");
  const isAdministrator = isRoomAdministrator(organisation, memberOf(c), post);
  // The text can be the post itself, so the values are copied. Otherwise a published post would
  // change before its old version is kept.
  const values = { ...text.values };
  for (const field of organisation.forms.get(post.form_id)?.fields ?? []) {
    // A field for owners is skipped without an error when somebody else sends it; the rest of the
    // request still counts.
    if (!(field.name in sent) || (field.security === "owners_only" && !isAdministrator)) continue;
    values[field.name] = keptValue(field, sent[field.name]);
  }
  return {
    title: "title" in sent ? String(sent.title) : text.title,
    values,
    tags: "tags" in sent ? listed(sent.tags) : text.tags,
    mentions: "mentions" in sent ? listed(sent.mentions).map(Number) : text.mentions,
    // Only administrators can mention a whole room.
    loop_mention: isAdministrator && "loop_mention" in sent ? (Number(sent.loop_mention) as Flag) : text.loop_mention,
  };
}

/** The folder for a post: the one in the request, or else one for the post's form. */
function placeFor(c: Request, { loop_id, folder_id, form_id }: Sent): FolderRecord {
  const { organisation } = c.get("service");
  const room = organisation.rooms.get(Number(loop_id));
  // An unknown room is refused in the same way as one where the member may not post.
  allow(room && maySee(organisation, memberOf(c), room) && mayPost(organisation, memberOf(c), room));
  const folders = foldersOf(organisation, room);
  // A named folder has to be in this room, and there is no substitute for a wrong one. Without a
  // number the first folder with the same form is taken, or else the first of the room.
  const folder = Number(folder_id)
    ? folders.find((one) => one.folder_id === Number(folder_id))
    : (folders.find((one) => one.form_id === Number(form_id)) ?? folders[0]);
  return folder ?? refuse(400, "The room has no such folder.");
}

/**
 * Moves a post if the request names another place. Members who only change the text do not need the right to post here.
 */
function move(c: Request, post: PostRecord, { loop_id, folder_id }: Sent): void {
  // A missing room or 0 means the present one, so a request with only a title ends before any
  // right to post is checked.
  const isHere = !Number(loop_id) || Number(loop_id) === post.loop_id;
  if (isHere && (!Number(folder_id) || Number(folder_id) === post.folder_id)) return;
  // If only a folder is named, it is looked up in the post's own room.
  const folder = placeFor(c, { loop_id: Number(loop_id) || post.loop_id, folder_id, form_id: post.form_id });
  Object.assign(post, { loop_id: folder.loop_id, folder_id: folder.folder_id });
}

const addressesIn = (users: unknown) => listed(users).filter((entry) => entry.includes("@"));

/** The room of private messages among exactly these members. It is made if there is none. */
function privateRoom(organisation: Organisation, member: MemberRecord, users: unknown): RoomRecord {
  const known = new Set(
    listed(users)
      .map(Number)
      .filter((id) => organisation.members.has(id)),
  );
  const members = known.add(member.user_id);
  // Equal size and every member present together mean equal sets. A room of 5, 7 and 12 is
  // therefore not used for 5 and 12.
  const isTheirs = ({ visibility, members: others }: RoomRecord) =>
    visibility === "private_posts" && others.size === members.size && [...members].every((id) => others.has(id));
  const existing = [...organisation.rooms.values()].find(isTheirs);
  if (existing) return existing;
  const { room, folders } = newRoom(nextId(organisation.rooms), "PM", "", {
    visibility: "private_posts",
    loop_type: "PM",
    members,
    admins: [],
    folders: [[15, "PM"]],
    more: { loop_icon: "" },
  });
  organisation.rooms.set(room.loop_id, room);
  for (const folder of folders) organisation.folders.set(folder.folder_id, folder);
  for (const user_id of members) organisation.members.get(user_id)?.home_feed.add(room.loop_id);
  return room;
}

/** Marks the post as unread for everybody who may read it, and notifies the members whom it mentions. */
function announce(c: Request, post: PostRecord, sent: Sent): void {
  const { organisation } = c.get("service");
  for (const user_id of organisation.rooms.get(post.loop_id)?.members ?? []) {
    const reader = organisation.members.get(user_id);
    if (!reader || user_id === post.user_id || !maySee(organisation, reader, post)) continue;
    post.unread_by.add(user_id);
    const isNamed = post.mentions.includes(user_id);
    // Silence holds back only the notice; the post still becomes unread and the reader's page is
    // still told. Somebody who is named in a post that also mentions the whole room gets one
    // notice, as mentioned.
    if (!Number(sent.loop_silence) && (isNamed || post.loop_mention)) {
      const type = isNamed ? "mentioned" : "loop_mention";
      notify(c, reader, post, { type, from_user_id: post.user_id });
    }
    const news = { ...postNews(organisation, post, "new_post"), creator_id: post.user_id };
    tell(c, reader, "notificationUpdateCount", news);
  }
}

function publish(c: Request, post: PostRecord, text: PostText, sent: Sent): void {
  const now = c.get("service").clock.now();
  // Has to be read before the assignment below makes the post visible.
  const isNew = post.status === "draft";
  // Also read before the new values replace the old ones. A new post counts as having had no
  // assignees, even if its draft named some.
  const assignedBefore = isNew ? [] : post.values.assigned_to;
  if (!isNew) {
    const { title, values, tags, mentions, loop_mention, earlier_versions } = post;
    // Post 600 with two earlier versions gives 60003. The ids of neighbouring posts stay apart up
    // to 100 versions for each post.
    const history_id = post.post_id * 100 + earlier_versions.length + 1;
    // The time at which the replaced version was written: its last edit, or the creation if there
    // was none.
    const saved_at = post.edited || post.created;
    const atoms = atomsOf(c.get("service").organisation, post.post_id).map(({ atom_id }) => atom_id);
    const saved_by = post.edited_by;
    // The old values need no copy, because the assignment below puts another object in their place
    // instead of changing them.
    earlier_versions.push({ history_id, saved_at, saved_by, title, values, tags, mentions, loop_mention, atoms });
  }
  Object.assign(
    post,
    text,
    { status: "visible" },
    isNew ? { created: now, last_comment: now } : { edited: now, edited_by: memberOf(c).user_id },
  );
  // The edit is now part of the post. If it stayed, the next change by this member would start
  // from it again. Edits of other members remain.
  post.edits.delete(memberOf(c).user_id);
  // Comes after the assignment, because announce reads the mentions from the post and asks who may
  // see it.
  if (isNew) announce(c, post, sent);
  if (!Number(sent.loop_silence)) notifyAssignees(c, post, assignedBefore);
}

/** Writing posts: first as drafts, which only their author sees. */
export const writing = routes((app) => {
  for (const kind of ["posts", "private_posts"] as const) {
    app.post(`/${kind}`, (c) => {
      const { organisation, clock } = c.get("service");
      const member = memberOf(c);
      const sent = c.get("body");
      const isPrivate = kind === "private_posts";
      const folder = isPrivate
        ? foldersOf(organisation, privateRoom(organisation, member, sent.users))[0]
        : placeFor(c, sent);
      // Starts as a draft even if it is to be visible at once, so that publish treats it as new
      // and announces it.
      const post = newPost({
        post_id: nextId(organisation.posts),
        loop_id: folder?.loop_id ?? 0,
        folder_id: folder?.folder_id ?? 0,
        form_id: Number(sent.form_id),
        user_id: member.user_id,
        title: "",
        created: clock.now(),
        status: "draft",
        outside: addressesIn(sent.users),
      });
      organisation.posts.set(post.post_id, post);
      const text = edited(c, post, post, sent);
      if (sent.status === "visible") publish(c, post, text, sent);
      else Object.assign(post, text);
      return c.json({ post_id: post.post_id });
    });

    app.patch(`/${kind}/:post`, (c) => {
      const { organisation } = c.get("service");
      const member = memberOf(c);
      const post = postOf(c);
      const sent = c.get("body");
      allow(mayEdit(organisation, member, post));
      const isPrivate = kind === "private_posts";
      // Changes to a published post are only kept for this member until they are sent as visible.
      // Returning here leaves room, form and recipients untouched.
      if (post.status !== "draft" && sent.status !== "visible") {
        keepEdit(post, member, edited(c, post, editOf(post, member) ?? post, sent));
        return c.json({});
      }
      if (isPrivate) {
        if ("users" in sent) {
          post.loop_id = privateRoom(organisation, member, sent.users).loop_id;
          post.outside = addressesIn(sent.users);
        }
      } else {
        move(c, post, sent);
      }
      // Set before the text is read, because edited takes the list of fields from the post's form.
      if (Number(sent.form_id)) post.form_id = Number(sent.form_id);
      // Starts from the member's own kept edit if there is one, so a request with nothing but the
      // status publishes that edit.
      const text = edited(c, post, editOf(post, member) ?? post, sent);
      if (sent.status === "visible") publish(c, post, text, sent);
      else Object.assign(post, text);
      return c.json({});
    });
  }
});
