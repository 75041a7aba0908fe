import { Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { richText, unescapePreCodeBlocks } from "app/_helpers/y/richText";
import type { Comment } from "app/types/posts";
import { drawPastedCode } from "../postFrames/frames";
import { isRead } from "../reading";
import { attachments } from "./attachments";
import type { PageData } from "./data";
import { depthClass } from "./depthClass";
import { viewsButton } from "./viewsButton";

/** Who has read a post everybody may ask, who has read a comment only where the organisation wants it. */
const mayAskWhoViewed = () => Boolean(ZELTO.appSettings?.who_viewed_for_all) || userSettingsUtils.isSuperAdmin();

function bodyOf({ content }: Comment, name: string): Markup {
  const { body } = content;
  return body.includes("<htmlcode>") ? drawPastedCode(body, name) : new Markup(unescapePreCodeBlocks(richText(body)));
}

function drawComment(comment: Comment, { post, funcs }: PageData): string {
  const { user_id, display_user_name, alias, prohibit_comments } = comment;
  const isOpen = post.status !== "archived";
  const mayComment = isOpen && !Number(post.prohibit_comments);
  const isOwn = looselyEqual(user_id, ZELTO.store.getState().userSettings.user_id);
  const name = display_user_name.trim() ? display_user_name : alias;
  const view = {
    name,
    isRead: isOwn || isRead(comment, post.unix_last_viewed_timestamp),
    body: bodyOf(comment, name),
    atoms: attachments(comment.atoms),
    mayAnswer: mayComment && !Number(prohibit_comments),
    mayChange: isOpen && (isOwn || userSettingsUtils.isAdminOfRoom(post.loop_id)),
    mayEdit: mayComment,
    viewsButton: mayAskWhoViewed() ? viewsButton() : "",
  };
  return render("commentViewTemplate", { ...comment, view, funcs });
}

/** The comments, each followed by its answers. The member's own drafts belong into the reply box. */
export function drawThread(data: PageData): Markup {
  const comments = (data.post.comments ?? []).filter(({ status }) => status !== "draft");
  const answersTo = (parent: number) => comments.filter((comment) => looselyEqual(comment.parent_comment_id, parent));
  const isPhone = flags.isNative || flags.device === MOBILE;
  const drawBelow = (parent: number, depth: number): string => {
    const parts = answersTo(parent).map(
      (comment) => drawComment(comment, data) + drawBelow(comment.comment_id, depth + 1),
    );
    if (parent !== 0 && parts.length === 0) return "";
    return `<div class="commentChildren ${depthClass(depth, isPhone)}" id="parent${parent}">${parts.join("")}</div>`;
  };
  return new Markup(drawBelow(0, 0));
}
