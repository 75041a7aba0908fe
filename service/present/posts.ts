/*
 * Turns a stored post into the object that one reader gets, so read state, likes, notices and a
 * pending edit depend on who asks. presentPost first settles which text applies, the reader's
 * pending edit or the published one, and the title and content follow from that choice.
 * presentContent lays values from the author's member record over those of the text before
 * presentValues shapes them field by field. Ids, counts and times come from the post itself, even
 * while an edit is pending.
 */
import type { Flag } from "../../app/types/flags.ts";
import type { Post, PostContent, PostNotice } from "../../app/types/posts.ts";
import { groupTaskOf, hasOpenRequirement, isGroupTask, prohibitsComments } from "../answers.ts";
import { editOf } from "../edits.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord, PostRecord, PostText, PostValues } from "../records.ts";
import { atomsOf, presentAtoms } from "./atoms.ts";
import { commentsOf, presentComment } from "./comments.ts";
import { presentAddress, presentPeople } from "./people.ts";
import { presentValues } from "./values.ts";

/**
 * Any truthy value gives 1, so callers may pass an optional field such as `room?.wiki_room`, where
 * undefined becomes 0.
 */
const flag = (value: unknown): Flag => (value ? 1 : 0);
/**
 * Both "1" and "0" are truthy in JavaScript, so whoever reads these fields has to compare the text
 * and not just test it.
 */
const textFlag = (value: boolean) => (value ? "1" : "0");

/** A post as a member gets it; lists leave the comments out. */
export function presentPost(
  organisation: Organisation,
  reader: MemberRecord,
  post: PostRecord,
  { comments = false }: { comments?: boolean } = {},
): Post {
  // The look-ups of room, author, folder and form may find nothing. The fallbacks below, empty
  // texts and the visibility "public", keep the result complete in that case.
  const room = organisation.rooms.get(post.loop_id);
  const author = organisation.members.get(post.user_id);
  // Built even if `comments` is false, because comment_count is taken from it. Only comments with
  // the status "visible" are counted, so the number can be smaller than the thread.
  const thread = commentsOf(organisation, reader, post);
  const atoms = atomsOf(organisation, post.post_id);
  // The record names those who have not read the post, so a reader who was never entered there
  // counts as having read it.
  const isRead = !post.unread_by.has(reader.user_id);
  // Only who edits a post gets the text that is being edited. Everybody else gets the published one.
  const pending = editOf(post, reader) ?? null;
  const text = pending ?? post;
  // Without an author the left side is undefined and matches no post id. Where this is true the
  // author therefore exists, and the title below can read the name without a check.
  const isProfile = author?.profile_post_id === post.post_id;
  // Atoms with a field_id are kept out of presentAtoms, because presentValues sends them under
  // their field. The thumbnail is still looked for among all atoms of the post.
  return {
    post_id: post.post_id,
    loop_id: post.loop_id,
    loop_name: room?.visibility === "private_posts" ? "PM" : (room?.name ?? ""),
    loop_icon: room?.loop_icon ?? "",
    loop_visibility: room?.visibility ?? "public",
    folder_id: post.folder_id,
    folder_name: organisation.folders.get(post.folder_id)?.name ?? "",
    form_id: post.form_id,
    form_type_name: organisation.forms.get(post.form_id)?.form_type_name ?? "",
    user_id: post.user_id,
    display_user_name: author?.display_user_name ?? "",
    user_alias: author?.alias ?? "",
    user_avatar_src: author?.user_avatar_src ?? "",
    // The title of a member's page is their present name.
    title: isProfile ? author.display_user_name : text.title,
    thumbnail_url: atoms.find((atom) => atom.cover)?.thumbnail_url ?? "",
    status: pending ? "edit_draft" : post.status,
    content: presentContent(organisation, reader, post, text, pending !== null),
    ...presentAtoms(
      atoms.filter((atom) => !atom.field_id),
      post.status === "draft",
      pending !== null,
    ),
    draft: pending && { title: pending.title, content: presentContent(organisation, reader, post, pending, true) },
    ...(comments && { comments: thread.map((comment) => presentComment(organisation, reader, comment)) }),
    comment_count: thread.filter((comment) => comment.status === "visible").length,
    ...presentTimes(post, reader, isRead),
    read: flag(isRead),
    bookmarked: textFlag(post.bookmarked_by.has(reader.user_id)),
    subscribed: textFlag(post.subscribers.has(reader.user_id)),
    featured_post: post.featured_post,
    liked_by_me: flag(post.liked_by.has(reader.user_id)),
    likes_total: post.liked_by.size,
    prohibit_comments: flag(prohibitsComments(organisation, post)),
    shareable: 0,
    share_url: "",
    wiki: flag(post.wiki || room?.wiki_room),
    completion_requirement_not_met: flag(hasOpenRequirement(reader, atoms)),
    private_post_members: [
      ...(room?.visibility === "private_posts" ? presentPeople(organisation, room.members) : []),
      ...(post.status === "draft" ? post.outside.map(presentAddress) : []),
    ],
    members_subscribed_to_post: post.subscribers.size,
    notifications: noticesOf(organisation, reader, post),
    ...(isGroupTask(organisation, post)
      ? { is_group_task: 1, group_task: groupTaskOf(organisation, post) }
      : { is_group_task: 0 }),
  };
}

/**
 * profileValues is spread last so that the member's record wins over what the text holds. The last
 * argument of presentValues is true for drafts and edits, which lets names through that were only
 * typed.
 */
export const presentContent = (
  organisation: Organisation,
  reader: MemberRecord,
  post: PostRecord,
  text: PostText,
  isEdit = false,
): PostContent => ({
  form: presentValues(
    organisation,
    reader,
    post,
    { ...text.values, ...profileValues(organisation, post) },
    post.status === "draft" || isEdit,
  ),
  tags: [...text.tags],
  mentions: presentPeople(organisation, text.mentions).map(({ user_id, alias }) => ({ user_id, alias })),
  loop_mention: text.loop_mention,
});

/** The values on a member's page that are taken from their record. */
function profileValues(organisation: Organisation, post: PostRecord): PostValues {
  const member = organisation.members.get(post.user_id);
  // This also covers a missing author: undefined differs from every post id, so `member` is
  // certain to exist below.
  if (member?.profile_post_id !== post.post_id) return {};
  // With the addresses 1 and 2 and only 2 in show_on_profile, `email` holds the second address
  // alone. If none is shown, it is an empty text.
  const shown = member.addresses.filter((address) => member.show_on_profile.has(address.email_id));
  return { email: shown.map((address) => address.email).join(","), external_user: String(member.external_user) };
}

function presentTimes({ created, edited, last_comment, viewed_at }: PostRecord, reader: MemberRecord, isRead: boolean) {
  // For readers from before views were recorded, everything counts as seen.
  const viewed = viewed_at.get(reader.user_id) ?? (isRead ? Math.max(created, edited, last_comment) + 1 : 0);
  // Take a post created at 100, never edited (0) and last commented on at 250. A reader without a
  // recorded view gets 251 if they have read it, just past the latest change, and 0 if not. An
  // edit time of 0 stays 0 as a number but becomes null in the text form.
  return {
    unix_created_timestamp: created,
    unix_edited_timestamp: edited,
    unix_last_comment_timestamp: last_comment,
    unix_last_viewed_timestamp: viewed,
    created_timestamp: String(created),
    edited_timestamp: edited ? String(edited) : null,
    last_comment_timestamp: String(last_comment),
  };
}

function noticesOf(organisation: Organisation, reader: MemberRecord, post: PostRecord): PostNotice[] {
  // Both conditions are needed: the map holds notices for other members and about other posts too.
  // A sender who no longer exists leaves the name and picture empty, but the notice stays.
  return [...organisation.notifications.values()]
    .filter((notice) => notice.user_id === reader.user_id && notice.post_id === post.post_id)
    .map((notice) => {
      const from = organisation.members.get(notice.from_user_id);
      return {
        type: notice.type,
        status: "",
        comment_id: notice.comment_id,
        from_user_id: notice.from_user_id,
        from_user_name: from?.display_user_name ?? "",
        from_user_avatar_src: from?.user_avatar_src ?? "",
        hashtag: notice.hashtag,
        post_id: post.post_id,
      };
    });
}
