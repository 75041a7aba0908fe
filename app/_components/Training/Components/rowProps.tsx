import { contactMember } from "app/_helpers/contactMember";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize, userAvatarElement } from "app/_helpers/y/people";
import type { Person } from "app/types/people";
import type { LearnerCourseProgress, TrainingCourse } from "app/types/training";
import { TrainingContactButton } from "./ListRows";

const decoded = decodeEntities();

/** The props of a `<LearnersListItem>` that describe the learner. */
export const learnerProps = (learner: Person) => ({
  // The avatar writes into the record that it gets, so it gets a copy.
  icon: userAvatarElement({ ...learner }, 70, 70),
  // A record without a name must not keep the whole list from being drawn.
  username: learner.display_user_name?.trim() || learner.alias || learner.email,
  contact: <TrainingContactButton action={() => contactMember(learner)} />,
});

/** The props of a `<CoursesListItem>` that describe the course. */
export const courseProps = ({ loop_icon, loop_name }: TrainingCourse) => ({
  icon: imageSize(loop_icon, 70, 70, true),
  loopName: decoded(loop_name),
});

/** The props of a course, with the progress of one learner. */
export const learnerCourseProps = (course: LearnerCourseProgress) => ({
  ...courseProps(course),
  progressPercent: course.percent_lessons_done,
  progressBarLabel: t("complete_lessons_desc", {
    complete: course.completed_lessons,
    total: course.count,
    percent: course.percent_lessons_done,
  }),
});
