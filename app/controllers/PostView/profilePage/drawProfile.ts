/*
 * Turns a profile into the markup of a member's page. drawProfile works out the viewer's rights
 * first, and pageOf then uses them to gather the texts, controls and lists that the template gets
 * as "page". Nothing here handles taps or changes the profile.
 */
import { html, Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { registerTemplates, renderKind } from "app/_helpers/render";
import { searchValue } from "app/_helpers/searchValue";
import { t } from "app/_helpers/translator";
import { decodeEntities, decodeURIComponentSafe } from "app/_helpers/y/format";
import { userAvatar } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import { profileContact, profileLine } from "app/_templates/post-view/profile/profileContact";
import { adminControls, adminLevel, ownControls } from "app/_templates/post-view/profile/profileControls";
import { profileGroups } from "app/_templates/post-view/profile/profileGroups";
import { profileLists } from "app/_templates/post-view/profile/profileLists";
import profilePostTemplate from "app/_templates/post-view/profile/profilePostTemplate.html?raw";
import type { Profile } from "app/types/posts";
import type { PageData } from "../page/data";
import { contactEntries } from "./contact";
import { type Viewer, viewerOf } from "./viewer";
import "app/_css/post-view/profile.css";

// Runs when the module is loaded, so the template is registered before drawProfile can be called.
registerTemplates({ profilePostTemplate });

/**
 * The keys are values of member_status. A status that is not listed gets an empty notice.
 */
const notices: Record<string, string> = {
  disabled: "This user is currently disabled",
  external: "This user is currently inactive",
};

/** Members with a blank name are shown by their alias. */
const nameOf = ({ display_user_name, user_alias }: Profile): string =>
  String(decodeEntities()(display_user_name?.trim() ? display_user_name : user_alias));

export const bannerAddress = (path: string) => `${ZELTO.appSettings?.cdn_url}/${path}`;

/**
 * The profile's form decides which details there are and in which order. If that form is not
 * known, the list of fields is empty and only the lines for the alias and the affiliation can
 * appear.
 */
function contactOf(profile: Profile, { isOutside, isTeamAdmin }: Viewer): Markup {
  const { form_id, user_alias, external_user, content } = profile;
  const entries = contactEntries(ZELTO.forms.get(form_id)?.get("fields") ?? [], content.form);
  // Members from outside do not see who else is from outside.
  const isMarked = looselyEqual(external_user, 1) && (!isOutside || isTeamAdmin);
  return html`${profileContact(entries)}
    ${user_alias && profileLine(t("tag"), `${t("at_sign")}${user_alias}`)}
    ${isMarked && profileLine(t("profile_affiliation"), t("profile_external_details"))}`;
}

function pageOf(profile: Profile, viewer: Viewer) {
  const { user_id, member_data, member_status, is_subscribed, content, display_user_name } = profile;
  const { job_title, biography } = content.form;
  // A missing biography becomes empty text, which is passed on as it is. Only a filled one goes
  // through richText.
  const about = String(biography?.value ?? "");
  return {
    name: nameOf(profile),
    job: decodeURIComponentSafe(job_title?.value).replaceAll("\\", ""),
    avatar: userAvatar({ ...profile }, 130, 130, "profileAuthorImg"),
    banner: member_data?.member_bg && bannerAddress(member_data.member_bg),
    isFollowed: looselyEqual(is_subscribed, 1),
    notice: notices[member_status] ?? "",
    contact: contactOf(profile, viewer),
    biography: about && new Markup(richText(about)),
    postsAddress: `/search?q=&adv_members=${user_id}&txt_adv_members=${searchValue(display_user_name)}&adv_exclude_comments=1`,
    ownControls: ownControls(viewer),
    level: adminLevel(profile, viewer),
    adminControls: adminControls(profile, viewer),
    groups: profileGroups(profile.groups),
    lists: profileLists(profile),
  };
}

/** Draws a member's page. Organisations can have their own template for it. */
export function drawProfile({ post, funcs }: PageData): Markup {
  const profile = post as Profile;
  // Worked out once and given to both pageOf and the template, so that the controls and the rest
  // of the page go by the same rights.
  const viewer = viewerOf(profile);
  // The profile is spread first, so viewer, page and funcs win over fields of the same name in it.
  return new Markup(
    renderKind("profile", "PostTemplate", { ...profile, viewer, page: pageOf(profile, viewer), funcs }),
  );
}
