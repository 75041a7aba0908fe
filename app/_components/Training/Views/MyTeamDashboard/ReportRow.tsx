/*
 * Draws one team member as a row that opens to their courses, each of which is a row that opens to
 * its lessons. Both levels work alike: the button sends a request through `useSending`, the list
 * itself is read from the store, and `Details` draws the loader, the failure or that list. Since
 * the lists live in the store and not in the rows, a row whose list is already there is open from
 * its first draw.
 */
import { getCourses, getLessons } from "app/_actions/myTeamDashboardActions";
import { useSending } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { lessonsKey } from "app/_reducers/myTeamDashboardReducer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { LearnerCourseProgress, ReportProgress } from "app/types/training";
import { learnerCourseProps, learnerProps } from "../../Components/rowProps";
import {
  CoursesListItem,
  LearnersListItem,
  LessonDetailsList,
  TrainingMoreButton,
} from "../../Components/TrainingDashBoardComponents";
import Details from "./Details";

function CourseRow({ course, userId }: { course: LearnerCourseProgress; userId: number }) {
  const { loop_id } = course;
  const dispatch = useAppDispatch();
  // Undefined until the store has lessons under this key. The key is made of both ids, because the
  // same course can stand below several members with different progress.
  const lessons = useAppSelector(
    (state) => state.myTeamDashboard.training.lesson_completion[lessonsKey(userId, loop_id)],
  );
  const request = useSending(() => dispatch(getLessons(loop_id, userId)));
  // Open from the moment the request goes out. An empty list also counts as open, since
  // `Boolean([])` is true. After a failed first request both parts are false, so the button reads
  // as closed while `Details` offers the retry.
  const isOpen = request.isSending || Boolean(lessons);
  return (
    <CoursesListItem
      {...learnerCourseProps(course)}
      lessonsButton={<TrainingMoreButton label={t("lessons")} isOpen={isOpen} action={() => request.send()} />}
      innerList={<Details request={request}>{lessons && <LessonDetailsList lessons={lessons} />}</Details>}
    />
  );
}

/** A member of the team, with their courses and lessons once these are opened. */
export default function ReportRow({ report }: { report: ReportProgress }) {
  const { user_id, courses_completed, courses_total, percent_courses_done } = report;
  const dispatch = useAppDispatch();
  const courses = useAppSelector((state) => state.myTeamDashboard.training.progress_per_course[user_id]);
  const request = useSending(() => dispatch(getCourses(user_id)));
  const isOpen = request.isSending || Boolean(courses);
  return (
    <LearnersListItem
      {...learnerProps(report)}
      progressPercent={percent_courses_done}
      progressBarLabel={t("complete_courses_desc", {
        complete: courses_completed,
        total: courses_total,
        percent: percent_courses_done,
      })}
      coursesButton={<TrainingMoreButton label={t("courses")} isOpen={isOpen} action={() => request.send()} />}
      innerList={
        <Details request={request}>
          {courses && (
            <div className="course-details-display">
              <ul className="s-listing mini-listing">
                {courses.map((course) => (
                  <CourseRow key={course.loop_id} course={course} userId={user_id} />
                ))}
              </ul>
            </div>
          )}
        </Details>
      }
    />
  );
}
