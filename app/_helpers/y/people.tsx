import { t } from "app/_helpers/translator";
import "app/_css/client-main/avatars.css";
import { escapeHtml, html, Markup } from "app/_helpers/html";
import { phrase } from "app/_helpers/phrase";
import { registerTemplates, render, shareWithTemplates } from "app/_helpers/render";
import postNotificationTemplate from "app/_templates/post-view/post/postNotificationTemplate.html?raw";
import type { Notification } from "app/types/inbox";
import type { Post, PostNotice } from "app/types/posts";
import type { ReactElement } from "react";
import { getColorAlpha } from "./format";
import { cdnUrl } from "./platform";

/** A member's data, as any record may hold them. */
export interface MemberRecord {
  user_id?: number | string;
  first_name?: string;
  last_name?: string;
  email?: string;
  display_user_name?: string;
  user_alias?: string;
  alias?: string;
  user_avatar_src?: string;
  user_avatar_src_t?: string;
}

/** The service's picture in another size. `crop` cuts a square out of it. */
export function imageSize(src: string | undefined, width: number, height: number, crop?: unknown): string {
  if (!src) return `${cdnUrl}/utils/images/grey_${width}x${height}.png`;
  const sized = src.replace(/\.[a-z]+$/i, (extension) => `_${width}${crop ? "c" : "x"}${height}${extension}`);
  const host = ZELTO.appSettings?.cdn_url ?? "";
  return (host && src.includes(host)) || src.includes("http") ? sized : `${host}/${sized}`;
}

const isBlank = (text?: string) => !text?.trim();

/**
 * The name of a member. Names that are missing in the record are written into it, because other code reads them there.
 */
function nameOf(member: MemberRecord): string | undefined {
  let name: string | undefined;
  if ("first_name" in member) {
    name = member.first_name ? `${member.first_name} ${member.last_name ?? ""}` : member.email;
  } else if (isBlank(member.display_user_name)) {
    name = member.user_alias;
  } else {
    name = member.display_user_name;
    [member.first_name, member.last_name = ""] = (name ?? "").split(" ");
  }
  return isBlank(name) ? member.alias : name;
}

const firstLetter = (text = "") => [...text][0] ?? "";

function initialsOf({ first_name, last_name, email }: MemberRecord, name = ""): string {
  if (first_name) return firstLetter(first_name) + firstLetter(last_name);
  if (email) return firstLetter(email);
  return (name.match(/[\p{L}\p{N}_]+/gu) ?? []).slice(0, 2).map(firstLetter).join("");
}

function pictureOf(src: string | undefined, width: number, height: number): string | undefined {
  return !src || src.startsWith("http") ? src : imageSize(src, 2 * width, 2 * height, true);
}

const isRecord = (value: unknown): value is MemberRecord => typeof value === "object" && value !== null;

function initialsClass(initials: string, className: string): string {
  return `userAvatarDefault ${className}${initials && ` cBG${getColorAlpha(initials)}`}`;
}

/** A member's picture, or their initials on a colour. `attributes` is put into the markup unescaped. */
export function userAvatar(member: unknown, width: number, height: number, className = "", attributes = ""): Markup {
  if (!isRecord(member)) return new Markup("");
  const name = nameOf(member);
  const picture = pictureOf(member.user_avatar_src, width, height);
  const title = `title="${escapeHtml(name ?? "")}" data-id="${escapeHtml(String(member.user_id ?? ""))}"`;
  const more = attributes && ` ${attributes}`;
  if (picture) {
    const size = `width="${width}" height="${height}"`;
    return new Markup(`<img src="${escapeHtml(picture)}" ${title} ${size} class="userAvatar ${className}"${more}>`);
  }
  const initials = initialsOf(member, name);
  const style = `width:${width}px;height:${height}px;line-height:${height}px`;
  const text = escapeHtml(initials);
  return new Markup(
    `<span class="${initialsClass(initials, className)}" ${title} style="${style}"${more}>${text}</span>`,
  );
}

/** The same picture as an element, for component screens. */
export function userAvatarElement(member: unknown, width: number, height: number, className = ""): ReactElement | "" {
  if (!isRecord(member)) return "";
  const name = nameOf(member) ?? "";
  const picture = pictureOf(member.user_avatar_src || member.user_avatar_src_t, width, height);
  const shared = { title: name, "data-id": member.user_id ?? "" };
  if (picture) {
    // biome-ignore lint/a11y/useAltText: the title names the member
    return <img src={picture} {...shared} width={width} height={height} className={`userAvatar ${className}`} />;
  }
  const initials = initialsOf(member, name);
  return (
    <span
      className={initialsClass(initials, className)}
      {...shared}
      style={{ width, height, lineHeight: `${height}px` }}
    >
      {initials}
    </span>
  );
}

/** A post's picture, else its room's icon with the author's picture, else the author's picture alone. */
export function postThumb(post: Partial<Post>, width: number, height: number, className = ""): Markup {
  const { thumbnail_url, loop_icon } = post;
  if (thumbnail_url) {
    const src = imageSize(thumbnail_url, 2 * width, 2 * height, true);
    return html`<img src="${src}" width="${width}" height="${height}" class="postThumb ${className}" alt="">`;
  }
  if (!loop_icon) return userAvatar(post, width, height, `postThumb ${className}`);
  const author = userAvatar(post, 32, 32, `postNoThumb ${className}`);
  const icon = html`<img src="${imageSize(loop_icon, 120, 120, true)}" class="listItemLoopIcon" alt="">`;
  return html`<div class="noThumbHolder">${author}${icon}</div>`;
}

/** Replaces the address of a picture in an element's source and background. */
export function swapImg(id: string, from: string, to: string): void {
  const element = document.getElementById(id);
  if (!element) return;
  for (const property of ["background", "backgroundImage"] as const) {
    const value = element.style[property];
    if (value.includes(from)) element.style[property] = value.replace(from, () => to);
  }
  const src = element.getAttribute("src");
  if (src)
    element.setAttribute(
      "src",
      src.replace(from, () => to),
    );
}

let checkedThumbs = 0;

/**
 * Until a resized picture is ready the service answers with a placeholder, which is square or has the size that was
 * asked for. This function asks again until the real picture is there and puts it into the element whose id it returns.
 */
export function checkLoaded(
  address: string,
  placeholder: string,
  id = `checkThumbLoaded${checkedThumbs++}`,
  width?: number,
  height?: number,
): string {
  const look = (attempt: number) => {
    // The element is gone, so nobody waits for the picture any more.
    if (attempt > 0 && !document.getElementById(id)) return;
    const fresh = attempt > 0 ? `${address}?_=${attempt}` : address;
    const picture = new Image();
    picture.onload = () => {
      const { naturalWidth, naturalHeight } = picture;
      const isStandIn = width ? naturalWidth === width && naturalHeight === height : naturalWidth === naturalHeight;
      if (!isStandIn) {
        if (attempt > 0) swapImg(id, placeholder || address, fresh);
        return;
      }
      if (attempt === 0 && placeholder) swapImg(id, address, placeholder);
      if (attempt < 100) setTimeout(look, 6000 + 150 * attempt + 6000 * Math.random(), attempt + 1);
    };
    picture.src = fresh;
  };
  setTimeout(look, 100, 0);
  return id;
}

interface Notice {
  comment_id?: number;
  from_user_name?: string;
  hashtag?: string;
}

/** The values for the phrases about a notice. */
function phraseValues({ comment_id, from_user_name = "", hashtag = "" }: Notice) {
  return {
    name: from_user_name,
    search_name: hashtag,
    type: t(comment_id ? "comment" : "post"),
    type_verb: t(comment_id ? "commented" : "posted"),
  };
}

interface NoticeTexts {
  why: string;
  /** The label of the action that ends such notices; empty where there is none. */
  what?: string;
  /** What that action ends: "post" stops following the open post, "member 12" stops following that member. */
  how?: string;
  /** The question that is asked before the action. */
  sure?: string;
}

function noticeTexts(notice: PostNotice): NoticeTexts {
  const values = phraseValues(notice);
  switch (notice.type) {
    case "following_post":
      return {
        why: t("reason_following_post", values),
        what: t("unsubscribe"),
        how: "post",
        sure: t("unsubscribe_post_sure"),
      };
    case "following_user":
      return {
        why: t("reason_user_subscribe", values),
        what: t("unsubscribe"),
        how: `member ${notice.from_user_id}`,
        sure: t("unsubscribe_user_sure", values),
      };
    case "replied_to_post":
    case "replied_to_comment":
    case "like":
    case "mentioned":
    case "loop_mention":
    case "task_assigned":
    case "subscribed_loop":
    case "subscribed_folder":
    case "subscribed_search":
    case "ticket_closed":
    case "ticket_comment_response":
      return { why: t(`reason_${notice.type}`, { ...values, ticket_number: notice.post_id }) };
    default:
      return { why: "" };
  }
}

registerTemplates({ postNotificationTemplate });

/** The rows above a post that say why the member was notified of it. */
export function postNotifications({ notifications = [], status }: Partial<Post>): string {
  const row = (texts: NoticeTexts, data: Partial<PostNotice>) =>
    render("postNotificationTemplate", { what: "", how: "", sure: "", ...texts, data });
  const current = notifications.filter((notice) => notice.status !== "archived");
  const told = current.map((notice) => ({ notice, texts: noticeTexts(notice) }));
  // Notices of some types have no text.
  const rows = told.filter(({ texts }) => texts.why).map(({ notice, texts }) => row(texts, notice));
  if (status === "archived") rows.push(row({ why: t("reason_archived_post") }, {}));
  return rows.join("");
}

/** A badge behind the reason. Screen readers skip it, because the text says the same. */
const badge = (content: string | Markup, className = "") =>
  html` <span class="nFaTinyIcon${className}" aria-hidden="true">${content}</span>`;
const icon = (name: string) => badge(html`<i class="fa ${name}"></i>`);

/** The reason for a notice, for its row in the inbox. */
export function notificationListBlurbs(notice: Partial<Notification>): Markup {
  const values = phraseValues(notice);
  switch (notice.type) {
    case "mentioned":
      return html`${phrase("mentioned_you", values)}${badge("@", " nlMention")}`;
    case "like":
      return html`${phrase("reason_like", values)}${icon("fa-heart-o nlMention")}`;
    case "subscribed_search":
    case "targeted":
    case "task_assigned":
    case "loop_mention":
    case "loop_add":
      return phrase(`reason_${notice.type}`, values);
  }
  const isDirect = notice.priority === "priority";
  const after = icon(isDirect ? "fa-reply nlMention" : "fa-rss");
  if (!notice.comment_id) return html`${phrase("posted")}${after}`;
  const answered = isDirect ? html`<b>${phrase("replied_directly", values)}</b>` : phrase("replied", values);
  return html`${answered}${after}`;
}

shareWithTemplates({ userAvatar, postThumb, notificationListBlurbs });
