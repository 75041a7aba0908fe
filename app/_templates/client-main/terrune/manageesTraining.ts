/*
 * Draws a list of learners with the progress of each, and the shorter list of one learner's
 * courses that fits inside a row. One summary passes through the header and the list, and its
 * records become rows with a button and an empty holder. The markup of the courses is made by a
 * separate call, from data of its own. Nothing is attached to the buttons here: they carry their
 * ids in data attributes.
 */
import { t } from "app/_helpers/translator";
import "app/_css/client-main/managees-dashboard.css";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { html, type Markup } from "app/_helpers/html";
import type { ClassicLearner, TrainingSummary } from "app/types/classicTraining";
import type { LearnerCourseProgress } from "app/types/training";
import {
  countTile,
  courseRow,
  filterRow,
  infoLabel,
  learnerProgress,
  learnersCount,
  memberRow,
  noResults,
  reportLink,
} from "../training-overall/trainingParts";

/**
 * A missing course total leaves its tile out, while a total of 0 is shown. The learners' tile is
 * drawn in either case, with 0 for a missing count.
 */
function manageesHeader({ total_courses, total_learners_in_list: learners = 0 }: TrainingSummary): Markup {
  const courses =
    total_courses !== undefined &&
    countTile("fa-graduation-cap", total_courses, t("course_smart_count", { smart_count: total_courses }));
  return html`
    <section class="training-header">
      ${courses}${countTile("fa-users", learners, t("learners_smart_count", { smart_count: learners }))}
    </section>`;
}

/** The label of a row's button. The button always opens courses, but a row that counts lessons says "lessons". */
const listIn = ({ percent_lessons_done }: ClassicLearner) =>
  t(percent_lessons_done === undefined ? "courses" : "lessons");

const reportRow = (report: ClassicLearner) =>
  memberRow(report, {
    id: `progress-managee-user-${report.user_id}`,
    ...learnerProgress(report),
    button: html`<button type="button" class="training-more show-courses-btn" data-user-id="${report.user_id}">${listIn(report)}</button>`,
    holder: html`<div id="courseDetailsHolder${report.user_id}" class="course-details-display"></div>`,
  });

function manageesList(summary: TrainingSummary): Markup {
  // The "no results" entry depends on the count and not on the rows. A count of 0 gives both the
  // label and that entry.
  const { completeness_filter, query, total_learners_in_list: count, progress_per_learner } = summary;
  return html`
    <section id="managees-courses-section" class="s--shadow s--rounded">
      <div class="s-content">
        ${filterRow({ name: "managees", chosen: completeness_filter, query })}
        <div class="s-info">
          ${count !== undefined && infoLabel("fa-users", learnersCount(count))}
          ${reportLink("training-csv-link", t("xls"))}
        </div>
        <ul class="s-listing">${!count && noResults()}${recordsIn<ClassicLearner>(progress_per_learner).map(reportRow)}</ul>
      </div>
    </section>`;
}

export const manageesTraining = (summary: TrainingSummary) =>
  html`<div class="managees-training">${manageesHeader(summary)}${manageesList(summary)}</div>`;

interface ReportCourses {
  user_id: number;
  progress_per_course: LearnerCourseProgress[];
}

/**
 * The courses of one report. Two reports may share a course, so the lessons' element has no id: it is found by its row.
 */
export function manageesCourseDetails({ user_id, progress_per_course }: ReportCourses): Markup {
  // The button carries the course and the learner, as the course alone does not tell two reports
  // apart. The percentage is taken from the record and not worked out from the lessons.
  const row = (course: LearnerCourseProgress) => {
    const { loop_id, percent_lessons_done: percent, completed_lessons: complete, count: total } = course;
    return courseRow(course, {
      percent,
      label: t("complete_lessons_desc", { complete, total, percent }),
      button: html`<button type="button" class="training-more show-lessons-btn" data-loop-id="${loop_id}" data-user-id="${user_id}">${t("lessons")}</button>`,
      holder: html`<div class="lesson-details-display"></div>`,
    });
  };
  // An empty list becomes one "no results" entry, so the opened row is never blank.
  const rows = progress_per_course.length > 0 ? progress_per_course.map(row) : noResults();
  return html`<ul class="s-listing mini-listing">${rows}</ul>`;
}
