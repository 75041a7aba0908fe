import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { stripTags } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import type { Post } from "app/types/posts";
import { viewsButton } from "./viewsButton";

const isSet = (flag: unknown) => looselyEqual(flag, 1);

function shareBox(place: "" | "shareTop") {
  return html`<div class="floatBox shareControls ${place}"><button type="button" class="postActionShare">
    <i class="fbShareIcon fa fa-share-alt"></i><span class="shareTxt">${t("post_share_social")}</span>
  </button></div>`;
}

/** What the upper part of the page shows beside the record's own values, and what it offers to this member. */
export function headOf(post: Post, viewType: string) {
  const { isAdminOfRoom, isAppAdmin, isMemberOfRoom } = userSettingsUtils;
  const member = ZELTO.store.getState().userSettings;
  const isOwn = looselyEqual(post.user_id, member.user_id);
  const isArchived = post.status === "archived";
  // This includes the administrators of the app.
  const isAdministrator = isAdminOfRoom(post.loop_id);
  const isShareable = isSet(post.shareable);
  const people = post.private_post_members ?? [];
  return {
    isInPane: viewType === "postView",
    isFollowed: isSet(post.subscribed),
    isBookmarked: isSet(post.bookmarked),
    isFeatured: isSet(post.featured_post),
    isClosed: isSet(post.prohibit_comments),
    isArchived,
    isShareable,
    isAdministrator,
    isAppAdministrator: isAppAdmin(),
    mayEdit: !isArchived && (isOwn || isAdministrator || (isSet(post.wiki) && isMemberOfRoom(post.loop_id))),
    hasActions: isOwn || isAdministrator || isShareable,
    isPrivate: post.loop_visibility === "private_posts",
    /** Without the member, who is named before the others. */
    people: people.filter(({ user_id }) => !looselyEqual(user_id, member.user_id)),
    member,
    icon: imageSize(post.loop_icon, 120, 120),
    /** The title with names in place of addresses, as in the post's row, and without pictures. */
    title: stripTags(richText(post.title)),
    shareBox,
  };
}

/** What the lower part of the page shows beside the record's own values. */
export function footOf(post: Post) {
  const { tags = [], mentions = [], loop_mention } = post.content;
  const isOwn = looselyEqual(post.user_id, ZELTO.store.getState().userSettings.user_id);
  return {
    isShareable: isSet(post.shareable),
    comments: Number(post.comment_count),
    tags,
    mentions,
    /** Only the author is told that the whole room was notified. */
    isForAll: isSet(loop_mention) && isOwn,
    viewsButton: viewsButton(),
    shareBox,
  };
}
