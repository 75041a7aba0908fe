import { t } from "app/_helpers/translator";
import "app/_css/training/sections.css";
import "app/_css/training/progress.css";
import "app/_css/training/filters.css";
import "app/_css/training/filter-input.css";
import "app/_css/training/rows.css";
import "app/_css/training/room-dashboard.css";
import "app/_css/client-main/training-overall.css";
import { html, type Markup } from "app/_helpers/html";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize, userAvatar } from "app/_helpers/y/people";
import type { ClassicLearner } from "app/types/classicTraining";
import type { Person } from "app/types/people";
import type { Completeness, LessonProgress, TrainingCourse } from "app/types/training";

/** The parts of the classic training screens. They look like the component ones, whose style sheets they share. */

const icon = (name: string) => html`<i class="fa ${name}" aria-hidden="true"></i>`;

/** One of the figures at the top. */
export const countTile = (iconName: string, count: number, label: string) => html`
  <div class="training-count">
    <span class="training-count-icon">${icon(iconName)}</span>
    <div><strong>${count}</strong>${label}</div>
  </div>`;

interface Bar {
  id?: string;
  percent: unknown;
  /** The text below the bar, which explains it. */
  label: string;
}

export function progressBar({ id, percent, label }: Bar): Markup {
  const shown = Number(percent) || 0;
  return html`
    <div class="training-progress">
      <div ${id && html`id="${id}"`} style="width: ${shown}%" role="progressbar" aria-valuemin="0" aria-valuemax="100"
        aria-valuenow="${shown}" aria-label="${shown}% Complete"></div>
    </div>
    <div class="training-progress-label">${label}</div>`;
}

export const overallProgress = (percent: unknown, label: string) => html`
  <section class="training-overall s--shadow s--rounded">
    <div class="s-head s-h--grey"><h3>${t("overall_progress")}</h3></div>
    <div>${progressBar({ id: "overall-training-progress-bar", percent, label })}</div>
  </section>`;

/** The screens whose filters have the same names. */
export type FilterName = "policy" | "training" | "managees";

interface Filters {
  name: FilterName;
  chosen?: Completeness;
  query?: string | null;
}

export function filterRow({ name, chosen, query }: Filters): Markup {
  const choice = (value: Completeness) => html`
    <button type="button" id="${name}-filter-${value}" aria-pressed="${String(value === chosen)}"
      class="training-pill ${value !== chosen && `${name}-filter-not-selected`}">${t(value)}</button>`;
  return html`
    <div class="training-filters">
      ${choice("all")}${choice("incomplete")}
      <div class="training-filter-input">
        ${icon("fa-search")}
        <input type="text" id="${name}-search-filter-input" value="${query}" placeholder="Search..."
          aria-label="${t("search_header")}" autocomplete="off" enterkeyhint="search">
        <button type="button" id="clear-search-filter" class="training-filter-input-clear" title="${t("clear")}"
          aria-label="${t("clear")}" hidden>${icon("fa-times")}</button>
      </div>
    </div>`;
}

export const infoLabel = (iconName: string, text: string) =>
  html`<span class="training-info">${icon(iconName)}${text}</span>`;

/** A button to have the list sent by e-mail. */
export const reportLink = (className: string, label: string) =>
  html`<button type="button" class="training-info ${className}">${icon("fa-download")}${label}</button>`;

export const noResults = () => html`<li id="trainingNoResults"><h3>${t("no_results")}</h3></li>`;

interface Row extends Bar {
  button: Markup;
  /** The element for the list that the button opens. */
  holder?: Markup;
}

const row = (picture: Markup, name: Markup, { button, holder, ...bar }: Row) => html`
  <li>
    <div class="training-row">
      <div class="training-row-picture">${picture}</div>
      <div>
        <div class="training-row-name">${name}</div>
        ${progressBar(bar)}
      </div>
      ${button}
    </div>
    ${holder}
  </li>`;

/** The envelope's button carries the member's whole record, because its handler has no list to find the member in. */
export function memberRow(member: Person, details: Row): Markup {
  const contact = t("contact");
  const name = html`
    <span>${member.display_user_name?.trim() || member.alias}</span>
    <button type="button" class="training-contact email-learner-btn" data-user="${JSON.stringify(member)}"
      title="${contact}" aria-label="${contact}">${icon("fa-circle")}${icon("fa-envelope")}</button>`;
  // The avatar writes into the record that it gets, so it gets a copy.
  return row(userAvatar({ ...member }, 70, 70), name, details);
}

export function courseRow({ loop_icon, loop_name }: TrainingCourse, details: Row): Markup {
  const picture = html`<img src="${imageSize(loop_icon, 70, 70, true)}" alt="">`;
  return row(picture, html`<span>${decodeEntities()(loop_name)}</span>`, details);
}

/** A list of lessons or policies, with a mark at the completed ones. */
export function checkedList(entries: { title: string; isDone: boolean }[]): Markup {
  const mark = html`<span role="img" aria-label="${t("complete")}">${icon("fa-check")}</span>`;
  const entry = ({ title, isDone }: (typeof entries)[number]) =>
    html`<li data-completed="${String(isDone)}" class="${isDone && "is-done"}">${isDone && mark}${title}</li>`;
  return html`<ul class="training-lessons">${entries.map(entry)}</ul>`;
}

/** The bar of a learner. A row that counts lessons is about one course. */
export function learnerProgress(learner: ClassicLearner): Pick<Bar, "percent" | "label"> {
  const { percent_courses_done, courses_completed, courses_total } = learner;
  if (percent_courses_done !== undefined) {
    const values = { complete: courses_completed, total: courses_total, percent: percent_courses_done };
    return { percent: percent_courses_done, label: t("complete_courses_desc", values) };
  }
  const { percent_lessons_done: percent, lessons_completed, lessons_total } = learner;
  return { percent, label: t("complete_lessons_desc", { complete: lessons_completed, total: lessons_total, percent }) };
}

export const learnersCount = (count: number) => `${count} ${t("learners_smart_count", { smart_count: count })}`;

export const lessonDetails = ({ lesson_completion }: { lesson_completion: LessonProgress[] }) =>
  checkedList(lesson_completion.map(({ title, completed }) => ({ title, isDone: Number(completed) === 1 })));
