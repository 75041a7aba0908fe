/*
 * Draws the training screen from one summary: figures at the top, overall progress, then a list of
 * either courses or learners. The flags in the summary steer each part: onAdminView and in_loop
 * decide which figures count and which headings or tabs appear. Both lists share one frame with
 * filters, an information line and rows, and the caller picks between them with "course" or
 * "user". The courses of one learner are drawn by a separate function, as a small list without
 * that frame.
 */
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { ClassicCourse, ClassicLearner, TrainingSummary } from "app/types/classicTraining";
import {
  countTile,
  courseRow,
  filterRow,
  infoLabel,
  learnerProgress,
  learnersCount,
  memberRow,
  noResults,
  overallProgress,
  reportLink,
} from "./trainingParts";

/**
 * Tells a missing figure from a zero. A plain truth test would drop a total of 0, which has to be
 * shown. It also narrows the type for the calls that follow.
 */
const isThere = <Value>(value: Value): value is NonNullable<Value> => value !== undefined && value !== null;

/** The number of learners: an administrator's overview counts all of them, a room those in its list. */
const learnersOf = ({ in_loop, total_learners, total_learners_in_list }: TrainingSummary) =>
  (in_loop ? total_learners_in_list : total_learners) ?? 0;

/**
 * In a room the course tile is left out and the learners' tile is added. The administrator's
 * overview shows the lessons and learners even when their totals are missing, as 0.
 */
function trainingTopHeaderSection(summary: TrainingSummary): Markup {
  const { total_courses, total_lessons, onAdminView, in_loop } = summary;
  const tile = (icon: string, key: string, count: number) => countTile(icon, count, t(key, { smart_count: count }));
  return html`
    <section class="training-header">
      ${isThere(total_courses) && !in_loop && tile("fa-university", "course_smart_count", total_courses)}
      ${(isThere(total_lessons) || onAdminView) && tile("fa-graduation-cap", "lesson_smart_count", total_lessons ?? 0)}
      ${(onAdminView || in_loop) && tile("fa-users", "learners_smart_count", learnersOf(summary))}
    </section>`;
}

function trainingProgressSection(summary: TrainingSummary): Markup | undefined {
  const { total_courses, total_courses_complete, total_learners, total_learners_completed, in_loop } = summary;
  // The administrator's overview has no progress section at all, so the caller gets undefined in
  // place of markup.
  if (summary.onAdminView) return undefined;
  const percent = summary.total_percent_progress;
  const block = (key: string, total: number, complete: number) =>
    overallProgress(percent, t(key, { total, complete, percent }));
  const hasCourses = isThere(total_courses) && isThere(total_courses_complete);
  // A room needs no total_learners here, because learnersOf takes the total from its list. With 12
  // learners listed and 9 completed, the text gets 9 as complete and 12 as total.
  const hasLearners = (in_loop || isThere(total_learners)) && isThere(total_learners_completed);
  return html`
    ${hasCourses && block("complete_courses_desc", total_courses, total_courses_complete)}
    ${hasLearners && block("complete_learners_desc", learnersOf(summary), total_learners_completed)}`;
}

type List = "course" | "user";

function tabs(shown: List): Markup {
  // String() writes the word "false" into aria-pressed. The class beside it relies on the
  // opposite: a bare false stands for no text.
  const tab = (list: List, id: string, label: string) => html`
    <button type="button" id="${id}" class="toggle-course-learner ${list === shown && "active"}"
      aria-pressed="${String(list === shown)}">${label}</button>`;
  return html`<div id="admin-learner-toggle">
    ${tab("course", "course-toggle", t("courses"))}${tab("user", "course-learners", t("learners"))}
  </div>`;
}

const heading = (text: string) => html`<div class="s-head s-h--grey"><h3>${text}</h3></div>`;

/**
 * The element ids in this frame are fixed, so a page can hold one such section at a time. The rows
 * are of unknown type because they are handed to the template as they come.
 */
const listSection = (
  head: Markup,
  { completeness_filter, query }: TrainingSummary,
  info: Markup,
  rows: unknown,
) => html`
  <section id="training-courses-section" class="training-room-learners s--shadow s--rounded">
    ${head}
    <div id="main-training-content" class="s-content">
      ${filterRow({ name: "training", chosen: completeness_filter, query })}
      <div class="s-info">${info}</div>
      <ul class="s-listing">${rows}</ul>
    </div>
  </section>`;

function roomRow(course: ClassicCourse, isAdministrators: boolean): Markup {
  const { loop_id, percent_lessons_done, total_lessons_complete, total_lessons } = course;
  // Both cases give an object of the same shape, so the bar and the phrase can use it without
  // knowing which was chosen. An administrator sees how many learners completed the course, anyone
  // else how many lessons are completed.
  const progress = isAdministrators
    ? {
        complete: course.total_learners_in_loop_completed,
        total: course.total_learners_in_loop,
        percent: course.total_learners_in_loop_percent_completed,
      }
    : { complete: total_lessons_complete, total: total_lessons, percent: percent_lessons_done };
  return courseRow(course, {
    id: `progress-training-${loop_id}`,
    percent: progress.percent,
    label: t(isAdministrators ? "complete_learners_desc" : "complete_lessons_desc", progress),
    button: html`<button type="button" class="training-more training-view-room" data-loop-id="${loop_id}">${t("view_room")}</button>`,
  });
}

function trainingCoursesSection(summary: TrainingSummary): Markup {
  const { total_courses, onAdminView } = summary;
  const all = recordsIn<ClassicCourse>(summary.progress_per_course);
  // An administrator's list keeps just the courses marked is_owner, so the count has to follow the
  // rows. With 5 courses in total and 2 owned, the label says 2; outside this view total_courses
  // is used.
  const rows = onAdminView ? all.filter(({ is_owner }) => is_owner) : all;
  const count = (onAdminView && rows.length) || total_courses;
  const info =
    isThere(total_courses) &&
    infoLabel("fa-graduation-cap", `${count} ${t("course_smart_count", { smart_count: count })}`);
  // The information may be false when there is no total, so it is wrapped in a template to give
  // listSection the markup it expects.
  return listSection(
    onAdminView ? tabs("course") : heading(t("course_progress")),
    summary,
    html`${info}`,
    html`${!count && noResults()}${rows.map((course) => roomRow(course, Boolean(onAdminView)))}`,
  );
}

/** A row for a learner. In a room its button shows the learner's lessons, elsewhere the courses. */
function learnerRow(learner: ClassicLearner): Markup {
  const { user_id, percent_lessons_done } = learner;
  // The word chosen here goes into the button's class, the holder's id and the holder's class,
  // which must stay in step. For learner 7 in a room these are lesson-detail-display-btn,
  // lessonDetailsHolder7 and lesson-details-display.
  const [list, label] = percent_lessons_done === undefined ? ["course", t("courses")] : ["lesson", t("lessons")];
  return memberRow(learner, {
    id: `progress-training-user-${user_id}`,
    ...learnerProgress(learner),
    button: html`<button type="button" class="training-more ${list}-detail-display-btn" data-user-id="${user_id}">${label}</button>`,
    holder: html`<div id="${list}DetailsHolder${user_id}" class="${list}-details-display"></div>`,
  });
}

function trainingLearnersSection(summary: TrainingSummary): Markup {
  const { total_learners_in_list: count, multi_loop, onAdminView, progress_per_learner } = summary;
  // The tabs appear where there are courses to switch to, in a multi_loop summary or the
  // administrator's overview. Number() lets multi_loop be 1 or "1".
  return listSection(
    Number(multi_loop) === 1 || onAdminView ? tabs("user") : heading(t("member_progress")),
    summary,
    html`${isThere(count) && infoLabel("fa-users", learnersCount(count))}${reportLink("training-csv-link", t("xls"))}`,
    html`${!count && noResults()}${recordsIn<ClassicLearner>(progress_per_learner).map(learnerRow)}`,
  );
}

/**
 * The keys are the values of List, so a section can be looked up by name and drawn without the
 * figures above it.
 */
export const trainingSections = { course: trainingCoursesSection, user: trainingLearnersSection };

export const trainingOverall = (summary: TrainingSummary, list: List) => html`
  <div class="training-container training-room">
    ${trainingTopHeaderSection(summary)}${trainingProgressSection(summary)}${trainingSections[list](summary)}
  </div>`;

/** The courses of one learner. */
export function trainingAdminCourseDetailsSection({ progress_per_course }: TrainingSummary): Markup {
  const row = (course: ClassicCourse) => {
    // The learner's id comes from each course record here, not from the summary, and the button
    // needs it together with the course's id.
    const { loop_id, user_id, percent_lessons_done: percent, total_lessons_complete, total_lessons } = course;
    return courseRow(course, {
      percent,
      label: t("complete_lessons_desc", { complete: total_lessons_complete, total: total_lessons, percent }),
      button: html`<button type="button" class="training-more course-lesson-detail-display-btn" data-loop-id="${loop_id}" data-user-id="${user_id}">${t("lessons")}</button>`,
      holder: html`<div id="lessonDetailsHolder${loop_id}" class="lesson-details-display"></div>`,
    });
  };
  return html`<ul class="s-listing mini-listing">${recordsIn<ClassicCourse>(progress_per_course).map(row)}</ul>`;
}
