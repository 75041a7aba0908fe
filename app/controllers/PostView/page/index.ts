/*
 * Builds the markup of a whole post page from the post's data. Profiles take a short path of their
 * own; other posts are put together from the templates of their kind, the fields, the attachments,
 * the comments and the reply box. The result is a string, and the order in which the parts are
 * drawn matters, because the templates and the fields share the entries of the post's form. It
 * also loads the styles of the page and passes on what the host needs beside the markup.
 */
import { t } from "app/_helpers/translator";
import "app/_css/post-view/post-view.css";
import "app/_css/post-view/atoms.css";
import "app/_css/post-view/fields-for-view.css";
import "app/_css/post-view/comment-view.css";
import "app/_css/post-view/post-actions.css";
import "app/_css/post-view/people-box.css";
import "app/_helpers/PostViewTemplateHelper";
import "../postFrames/guard";
import { html, Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render, renderKind } from "app/_helpers/render";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { postNotifications } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import type { Post } from "app/types/posts";
import { bringDrafts } from "../comments/lateDrafts";
import * as openDrafts from "../comments/openDrafts";
import { drawProfile } from "../profilePage/drawProfile";
import { isRead } from "../reading";
import { attachments } from "./attachments";
import type { PageData } from "./data";
import { drawFields } from "./fields";
import { footOf, headOf } from "./head";
import { drawThread } from "./thread";

export { openViewers } from "app/controllers/WhoViewed/openViewers";
export { PostActions } from "../postActions/PostActions";
export { ProfilePage } from "../profilePage/ProfilePage";
export { markSearch } from "./searchMarks";

// Runs once, when this module is loaded, and so before drawPage can be called.
bringDrafts(openDrafts);

const isDraft = ({ status }: Post) => status === "draft" || status === "edit_draft";

/** Draws a part of the page, with the template that the kind of the post has for it. */
function part(name: string, { post, funcs }: PageData, more: object = {}): Markup {
  // Later spreads win, so a value in `more` replaces the post's own one of the same name, as
  // prohibit_comments does for the lower part.
  return new Markup(renderKind(post.form_type_name || "default", name, { ...post, ...more, funcs }));
}

function drawReplyBox({ post, isComplete }: PageData): Markup | "" {
  // Number turns both 0 and "0" into 0, and a missing value into NaN, so all of these leave the
  // comments open. This check comes before the one for archived posts, so a closed post keeps its
  // notice after it is archived.
  if (Number(post.prohibit_comments)) {
    const phrase = post.comments?.length ? "further_comment_prohibited" : "comment_prohibited";
    return html`<p class="commentsClosed">${t(phrase)}</p>`;
  }
  if (post.status === "archived" || looselyEqual(post.form_id, ZELTO.appSettings?.profile_form_id)) return "";
  const isAdministrator = userSettingsUtils.isAdminOfRoom(post.loop_id);
  return new Markup(render("replyBoxTemplate", { isComplete, isAdministrator, isNative: flags.isNative }));
}

/** The page of a post, as markup. */
export function drawPage(data: PageData): string {
  const { post, viewType } = data;
  if (post.form_type_name === "profile") {
    return String(
      html`<article id="postContainer">${new Markup(postNotifications(post))}${drawProfile(data)}</article>`,
    );
  }
  const isOpen = post.status !== "archived";
  // The parts are drawn before the fields, because values that the parts show are left out among the fields.
  const upper = part("UpperPostTemplate", data, { head: headOf(post, viewType) });
  // Drawn here and not inside the template below, where it would still precede the fields but the
  // order would be easy to lose.
  const own = part("PostTemplate", data);
  const body = html`${new Markup(postNotifications(post))}
    ${isDraft(post) && html`<div id="draftNotice">This is a Draft.</div>`}
    ${upper}${own}<div id="postFormBox">${drawFields(post)}</div>
    <div id="postAtoms">${attachments(isDraft(post) ? post.atom_drafts : post.atoms)}</div>
    ${part("LowerPostTemplate", data, { foot: footOf(post), prohibit_comments: isOpen ? Number(post.prohibit_comments) : 1 })}`;
  // A draft gets neither comments nor a reply box.
  const talk = isDraft(post) ? "" : html`${drawThread(data)}${drawReplyBox(data)}`;
  const page = html`<article id="postContainer">${body}${talk}</article>`;
  return String(isRead(post, post.unix_last_viewed_timestamp) ? html`<div class="postRead">${page}</div>` : page);
}
