/*
 * Draws a member's skills, badges, events and rooms as sections of rows. The `lists` table ties
 * each type to its row function, and both `section` and outside callers get their rows through
 * `listRows`, so entries added later look like the first ones. The type also goes into the "more"
 * button, from which a handler can look up the list again.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import type { Profile } from "app/types/posts";

/**
 * Badges and shared loops are drawn by the same `room` function, so every field is optional here.
 */
type Room = Partial<Profile["training_badges"][number] & Profile["shared_loops"][number]>;

const skill = ({ title }: Profile["skills"][number]) =>
  html`<div class="roomLine profileSkill"><i class="fa fa-check" aria-hidden="true"></i><span>${title}</span></div>`;

const event = ({ post_id, title }: Profile["events_attended"][number]) =>
  html`<a class="roomLine appLink" href="/posts/${post_id}"><i class="fa fa-calendar-o" aria-hidden="true"></i><span>${title}</span></a>`;

function room({ loop_id, loop_icon, loop_name, name }: Room): Markup {
  const icon = loop_icon && html`<img src="${imageSize(loop_icon, 120, 120, 1)}" alt="">`;
  // `loop_name` is preferred, and `name` steps in when it is null or undefined. The icon's span
  // stays even without an icon.
  return html`<a class="roomLine appLink" href="/loops/${loop_id}/posts"><span class="roomLineIcon">${icon}</span><span>${decodeEntities()(loop_name ?? name)}</span></a>`;
}

/** The page has the first ten entries of each list; `path` is the address of the whole list. */
const lists = {
  skillsBadges: { record: "skills", path: "skill_badges", row: skill },
  trainingBadges: { record: "training_badges", path: "training_badges", row: room },
  eventsAttended: { record: "events_attended", path: "events", row: event },
  sharedLoops: { record: "shared_loops", path: "shared_loops", row: room },
  publicLoops: { record: "public_loops", path: "shared_loops", row: room },
} as const;

export type ListType = keyof typeof lists;

/**
 * The cast lets any string through, so an unknown type such as "abc" gets the entry of
 * `sharedLoops` instead of undefined.
 */
export const listNamed = (type: string) => lists[type as ListType] ?? lists.sharedLoops;

/**
 * The row functions take different entries, which the cast hides from the compiler. The caller
 * must pass entries that belong to the type.
 */
export const listRows = (type: string, entries: unknown[]): Markup[] =>
  entries.map(listNamed(type).row as (entry: unknown) => Markup);

/**
 * A list of exactly this length is taken to have more entries: 10 rows get the "more" button, 9
 * don't. It has to match the number of entries the page is given, since with 11 the button would
 * be missing too.
 */
const firstEntries = 10;

function section(type: ListType, heading: string, entries: unknown[], empty = ""): Markup {
  const more = html`<button type="button" class="moreProfileList linkButton" data-type="${type}">${t("more...")}</button>`;
  return html`<section class="loopInfoSection">
    <div class="roomHBar"><h2>${heading}</h2></div>
    <div class="profileList ${type === "skillsBadges" ? "skills" : type}Wrapper">
      ${listRows(type, entries)}${entries.length === firstEntries && more}${entries.length === 0 && html`<p class="profileHelp">${empty}</p>`}
    </div>
  </section>`;
}

/** The member's skills, badges, attended events and rooms. */
export function profileLists(profile: Profile): Markup {
  // `shared_loops` has no default on purpose of the check below: undefined leaves the section out,
  // while an empty array shows it with its help text. The other sections disappear when they are
  // empty.
  const { skills = [], training_badges = [], events_attended = [], shared_loops, public_loops = [] } = profile;
  return html`
    ${skills.length > 0 && section("skillsBadges", t("skills_smart_count", { smart_count: skills.length }), skills)}
    ${training_badges.length > 0 && section("trainingBadges", t("training_badges"), training_badges)}
    ${events_attended.length > 0 && section("eventsAttended", t("events_attended"), events_attended)}
    ${shared_loops && section("sharedLoops", t("profile_loop_membership"), shared_loops, t("profile_no_share_loop"))}
    ${public_loops.length > 0 && section("publicLoops", t("profile_public_loop_header"), public_loops)}`;
}
