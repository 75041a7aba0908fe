/*
 * Turns the flat list of a post's comments into nested markup. Each comment names its parent, and
 * the drawing starts at parent 0 and descends from every comment to its answers. What the member
 * may do with a comment is worked out beforehand and handed to the template as `view`.
 */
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

/** Everybody may see who has read a post, but who has read a comment only if the organisation allows it. */
const mayAskWhoViewed = () => Boolean(ZELTO.appSettings?.who_viewed_for_all) || userSettingsUtils.isSuperAdmin();

/**
 * Pasted code goes to drawPastedCode as it is, without passing through richText.
 */
function textOf(body: string, name: string): Markup {
  return body.includes("<htmlcode>") ? drawPastedCode(body, name) : new Markup(unescapePreCodeBlocks(richText(body)));
}

function drawComment(comment: Comment, { post, funcs }: PageData): string {
  const { user_id, display_user_name, alias = "", prohibit_comments, content } = comment;
  // A deleted comment has neither text nor attachments.
  const isThere = comment.status === "visible";
  const isOpen = post.status !== "archived";
  const mayComment = isOpen && !Number(post.prohibit_comments);
  const isOwn = looselyEqual(user_id, ZELTO.store.getState().userSettings.user_id);
  // A display name that is missing or consists of spaces gives way to the alias.
  const name = display_user_name?.trim() ? display_user_name : alias;
  const view = {
    name,
    isRead: isOwn || isRead(comment, post.unix_last_viewed_timestamp),
    body: isThere && textOf(content?.body ?? "", name),
    atoms: isThere && attachments(comment.atoms),
    mayAnswer: mayComment && !Number(prohibit_comments),
    mayChange: isOpen && (isOwn || userSettingsUtils.isAdminOfRoom(post.loop_id)),
    mayEdit: mayComment,
    viewsButton: mayAskWhoViewed() ? viewsButton() : "",
  };
  return render("commentViewTemplate", { ...comment, view, funcs });
}

/** A comment that cannot be drawn is left out, so that the others still show. */
function tryComment(comment: Comment, data: PageData): string {
  try {
    return drawComment(comment, data);
  } catch (failure) {
    console.warn("A comment was left out", comment.comment_id, failure);
    // Only the comment's own markup is lost: drawBelow adds the answers outside this try, so they
    // still appear.
    return "";
  }
}

/** The comments, each followed by its answers. The member's own drafts are shown in the reply box. */
export function drawThread(data: PageData): Markup {
  const comments = (data.post.comments ?? []).filter(({ status }) => status !== "draft");
  // A missing or null parent counts as 0, which puts the comment on the top level.
  const answersTo = (parent: number) =>
    comments.filter(({ parent_comment_id }) => Number(parent_comment_id ?? 0) === Number(parent));
  const isPhone = flags.isNative || flags.device === MOBILE;
  // If comment 5 has no parent and 7 answers 5, parent0 holds 5 followed by parent5, which holds
  // 7. The call for 7 finds no answers and returns an empty text, which ends the descent.
  const drawBelow = (parent: number, depth: number): string => {
    const parts = answersTo(parent).map(
      (comment) => `<div role="listitem">${tryComment(comment, data)}${drawBelow(comment.comment_id, depth + 1)}</div>`,
    );
    // The outermost container is kept even without comments, but then has no list role, since
    // there are no items in it.
    if (parent !== 0 && parts.length === 0) return "";
    const role = parts.length > 0 ? ' role="list"' : "";
    return `<div class="commentChildren ${depthClass(depth, isPhone)}" id="parent${parent}"${role}>${parts.join("")}</div>`;
  };
  return new Markup(drawBelow(0, 0));
}
