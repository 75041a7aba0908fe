import { contactMember } from "app/_helpers/contactMember";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize, userAvatarElement } from "app/_helpers/y/people";
import type { Person } from "app/types/people";
import type { LearnerCourseProgress, TrainingCourse } from "app/types/training";
import { TrainingContactButton } from "./ListRows";

const decoded = decodeEntities();

/** Who a `<LearnersListItem>` is about. */
export const learnerProps = (learner: Person) => ({
  // Drawing a picture writes into the record.
  icon: userAvatarElement({ ...learner }, 70, 70),
  // One odd record must not take the whole list away.
  username: learner.display_user_name?.trim() || learner.alias || learner.email,
  contact: <TrainingContactButton action={() => contactMember(learner)} />,
});

/** Which room a `<CoursesListItem>` is about. */
export const courseProps = ({ loop_icon, loop_name }: TrainingCourse) => ({
  icon: imageSize(loop_icon, 70, 70, true),
  loopName: decoded(loop_name),
});

/** The same, with how far one learner is in it. */
export const learnerCourseProps = (course: LearnerCourseProgress) => ({
  ...courseProps(course),
  progressPercent: course.percent_lessons_done,
  progressBarLabel: t("complete_lessons_desc", {
    complete: course.completed_lessons,
    total: course.count,
    percent: course.percent_lessons_done,
  }),
});
