/*
 * Lists the learners of the admin dashboard, fetches a learner's courses when they are asked for,
 * and opens the lessons of one course below it. Learners, courses and lessons all come from the
 * store's learnersTab; local state only notes which courses are awaited and which lessons are
 * open. A press on the courses button records the present courses and then dispatches getCourses,
 * and the row shows its loader until the store holds another array for that learner.
 */
import { getCourses } from "app/_actions/trainingDashboardActions";
import Loader from "app/_components/elements/Loader";
import EmptyLine from "app/_components/Lists/EmptyLine";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { LearnerCourseProgress } from "app/types/training";
import { memo, useState } from "react";
import { learnerCourseProps, learnerProps } from "../../Components/rowProps";
import {
  CoursesListItem,
  LearnersListItem,
  LessonDetailsList,
  TrainingMoreButton,
} from "../../Components/TrainingDashBoardComponents";

/**
 * Both ids are needed, because the same room can stand below several learners. There is one such
 * pair for the whole list, so opening other lessons closes the former ones.
 */
interface OpenLessons {
  userId: number;
  roomId: number;
}

/** The learners, with their courses and lessons once these are opened. */
const LearnerRows = memo(function LearnerRows() {
  const dispatch = useAppDispatch();
  const learnersTab = useAppSelector((state) => state.trainingDashboard.learnersTab);
  /** The courses that each learner had when new ones were asked for. Until the store has others, these are loading. */
  const [replaced, setReplaced] = useState<Record<number, LearnerCourseProgress[] | undefined>>({});
  const [openLessons, setOpenLessons] = useState<OpenLessons>();

  const showCourses = (userId: number) => {
    // Records undefined when the learner has no courses yet. The key is set even then, which is
    // how a first request is recognised as loading.
    setReplaced({ ...replaced, [userId]: learnersTab.progress_per_course[userId] });
    setOpenLessons(undefined);
    dispatch(getCourses(userId));
  };

  // An empty array and undefined differ here: an open course without stored lessons gives [],
  // which is truthy and counts as open, while undefined means closed.
  const lessonsOf = (userId: number, roomId: number) =>
    openLessons?.userId === userId && openLessons.roomId === roomId
      ? (learnersTab.progress_per_lesson[userId]?.[roomId] ?? [])
      : undefined;

  const coursesOf = (userId: number, courses: LearnerCourseProgress[]) => (
    <div className="course-details-display">
      {courses.length === 0 && <EmptyLine>{t("nothing_here_yet")}</EmptyLine>}
      <ul className="s-listing mini-listing">
        {courses.map((course) => {
          const lessons = lessonsOf(userId, course.loop_id);
          // Sends no request, since the lessons are read from what the store already has. It only
          // opens: a second press sets the same ids again.
          const open = () => setOpenLessons({ userId, roomId: course.loop_id });
          return (
            <CoursesListItem
              key={course.loop_id}
              {...learnerCourseProps(course)}
              lessonsButton={<TrainingMoreButton label={t("lessons")} isOpen={Boolean(lessons)} action={open} />}
              innerList={lessons && <LessonDetailsList lessons={lessons} />}
            />
          );
        })}
      </ul>
    </div>
  );

  return (
    <ul className="s-listing">
      {learnersTab.progress_per_learner.map((learner) => {
        const { user_id } = learner;
        const courses = learnersTab.progress_per_course[user_id];
        // With no courses in the store, { 7: undefined } means that learner 7 is loading, and {}
        // that nobody asked; without the "in" check both would look alike. Arrays are compared by
        // identity, so a new array ends the loading even if its contents are the same.
        const isLoading = user_id in replaced && replaced[user_id] === courses;
        return (
          <LearnersListItem
            key={user_id}
            {...learnerProps(learner)}
            progressPercent={learner.percent_courses_completed}
            progressBarLabel={t("complete_courses_desc", {
              complete: learner.courses_completed,
              total: learner.courses_total,
              percent: learner.percent_courses_completed,
            })}
            coursesButton={
              <TrainingMoreButton
                label={t("courses")}
                isOpen={Boolean(courses) || isLoading}
                action={() => showCourses(user_id)}
              />
            }
            innerList={
              <Loader loading={isLoading} width={30}>
                {courses && coursesOf(user_id, courses)}
              </Loader>
            }
          />
        );
      })}
    </ul>
  );
});

export default LearnerRows;
