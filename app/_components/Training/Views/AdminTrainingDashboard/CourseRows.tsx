/*
 * Lists the courses in the store's admin tab, each with its progress and a button that leads to
 * its room. The component takes no props, so memo spares it the redrawing when the dashboard's own
 * state changes, as at each typed letter; a change of the courses in the store still redraws it.
 */
import { t } from "app/_helpers/translator";
import { useAppSelector } from "app/_reducers/store";
import { memo } from "react";
import { courseProps } from "../../Components/rowProps";
import { CoursesListItem, TrainingMoreButton } from "../../Components/TrainingDashBoardComponents";

/** The courses, each with the share of its learners who have finished it. */
const CourseRows = memo(function CourseRows() {
  const courses = useAppSelector((state) => state.trainingDashboard.adminTab.progress_per_course);
  return (
    <ul className="s-listing">
      {Object.values(courses).map((course) => {
        // Taken from the record, not worked out from the two counts, so that the bar and its text
        // show the same figure.
        const percent = course.total_learners_in_loop_percent_completed;
        const open = () => {
          // Without an id there is no room to go to, and the button does nothing.
          if (course.loop_id) ZELTO.appRouter.navigate(`/loops/${course.loop_id}/posts`, { trigger: true });
        };
        return (
          <CoursesListItem
            key={course.loop_id}
            {...courseProps(course)}
            progressPercent={percent}
            progressBarLabel={t("complete_learners_desc", {
              complete: course.total_learners_in_loop_completed,
              total: course.total_learners_in_loop,
              percent,
            })}
            lessonsButton={<TrainingMoreButton label={t("view_room")} action={open} />}
          />
        );
      })}
    </ul>
  );
});

export default CourseRows;
