/*
 * Draws the lines of controls on a member's page and the badge of an administrator. `ownControls`
 * and `adminControls` describe their controls as `Control` objects, chosen by the viewer's rights
 * and the member's state, and `line` turns each into a link or a button. The handlers are
 * elsewhere and get what they need from ids, classes and data attributes. The order of the arrays
 * is the order on the page.
 */
import { html, type Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import type { Viewer } from "app/controllers/PostView/profilePage/viewer";
import type { Profile } from "app/types/posts";

interface Control {
  icon: string;
  text: string;
  id?: string;
  className?: string;
  /** The address of a link. Without one, the control is a button that the page handles. */
  href?: string;
  /**
   * Each pair becomes an attribute: `{ action: 1 }` gives `data-action="1"`.
   */
  data?: Record<string, unknown>;
}

function line({ icon, text, id, className = "", href, data = {} }: Control): Markup {
  // Each attribute brings its own trailing space, because `class` follows directly after `marks`
  // in the tags below. Without it, the two attributes would run together.
  const marks = html`${id && html`id="${id}" `}${Object.entries(data).map(([name, value]) => html`data-${name}="${value}" `)}`;
  const content = html`<i class="fa ${icon}" aria-hidden="true"></i><span>${text}</span>`;
  return href
    ? html`<a ${marks}class="roomLine appLink ${className}" href="${href}">${content}</a>`
    : html`<button type="button" ${marks}class="roomLine ${className}">${content}</button>`;
}

/** The steps of the guided tours, by their names in the member's settings. */
export const tours = ["ss1", "w1", "rt1", "pv1", "pv2", "lv1"];
/**
 * The settings are read at each call, so a tour seen since the page was loaded counts. One tour is
 * enough.
 */
const hasSeenTour = () => tours.some((tour) => ZELTO.settings.get(`tutorials.${tour}`));

/** The controls for a member's own page. */
export function ownControls({ isSelf }: Viewer): Markup {
  const edit: Control = { id: "profileEdit", icon: "fa-pencil", text: t("profile_edit") };
  const own: Control[] = [
    { icon: "fa-rss", text: t("sub_settings_edit"), href: "/notifications/?type=subscribed&nav=1" },
    { icon: "fa-bell", text: t("sub_settings_notif_settings"), href: "/notifications/?type=priority" },
    { icon: "fa-bookmark", text: t("profile_view_bookmarks"), href: "/bookmarks/0/posts" },
  ];
  const reset: Control = { className: "resetTutorials", icon: "fa-undo", text: t("reset_tutorials") };
  // The edit control is there for every viewer, so the caller decides who gets to see these lines.
  // The links need `isSelf`, and the reset line also needs a tour that has been seen.
  return html`${[edit, ...(isSelf ? own : []), ...(isSelf && hasSeenTour() ? [reset] : [])].map(line)}`;
}

/** The member's administrator level, with a button to end it for those who may. */
export function adminLevel({ user_id, admin_level }: Profile, { isAppAdmin, isSuperAdmin }: Viewer): Markup | "" {
  if (admin_level !== "team" && admin_level !== "app") return "";
  // An app administrator may end the team level, but ending the app level takes a super
  // administrator. The button sends action 0, the counterpart of the 1 in `adminControls`.
  const mayRemove = admin_level === "team" ? isAppAdmin : isSuperAdmin;
  const title = "remove admin status";
  return html`<div class="profileLevel">${t("this_member_is_a")} <span class="profileBadge">${t(`${admin_level}_admin`)}
    ${mayRemove && html`<button type="button" class="removeAdmin iconButton" title="${title}" aria-label="${title}" data-id="${user_id}" data-type="${admin_level}" data-action="0"><i class="fa fa-times" aria-hidden="true"></i></button>`}
  </span></div>`;
}

/** The controls that administrators have for a member. */
export function adminControls(profile: Profile, { isSelf, isAppAdmin, isSuperAdmin }: Viewer): Markup {
  const { user_id: id, member_status, admin_level, local_auth } = profile;
  // Decides between the reactivate and delete buttons, so exactly one of them is shown.
  const isGone = member_status === "admin_deleted" || member_status === "disabled";
  const isExternal = looselyEqual(profile.external_user, 1);
  // The parts that both promotion buttons share. The `id` in `data` is the member's; the element's
  // own id is added where `level` is spread.
  const level = (type: "team" | "app") => ({
    icon: "fa-user-plus",
    text: t("make_obj", { obj: t(`${type}_admin`) }),
    data: { id, type, action: 1 },
  });
  // A condition that fails leaves a falsy entry, which is skipped when the lines are drawn.
  // `local_auth` goes through `Number` first, because the string "0" would otherwise count as
  // true.
  const controls: (Control | false)[] = [
    isGone && { id: "userReactivateButton", icon: "fa-user-plus", text: t("reactivate_user") },
    isAppAdmin && !isSelf && { id: "suToProfiles", icon: "fa-users", text: t("profile_switch_to_member") },
    !isSelf && {
      id: "externalSwitch",
      icon: isExternal ? "fa-sign-in" : "fa-sign-out",
      text: `Set member as ${isExternal ? "Internal" : "External"}`,
      data: { external: isExternal },
    },
    { id: "userSendWelcomeButton", icon: "fa-envelope", text: t("profile_send_welcome_email") },
    !isSelf && { id: "adminReset", className: "resetTutorials", icon: "fa-undo", text: t("reset_tutorials") },
    admin_level !== "team" && isAppAdmin && !isSelf && { id: "adminMakeTeamAdmin", ...level("team") },
    admin_level !== "app" && isSuperAdmin && !isSelf && { id: "adminMakeAppAdmin", ...level("app") },
    Boolean(Number(local_auth)) && { id: "userSendPassButton", icon: "fa-key", text: t("profile_send_password_reset") },
    { id: "userLogoutButton", icon: "fa-power-off", text: t("profile_log_member_out") },
    !isGone && { id: "userDeleteButton", icon: "fa-trash", text: t("profile_delete_member") },
  ];
  // Each control gets the member's id as `data-id`. A control's own data is spread last, so an
  // `id` in it would win.
  return html`${controls.map((control) => control && line({ ...control, data: { id, ...control.data } }))}`;
}
