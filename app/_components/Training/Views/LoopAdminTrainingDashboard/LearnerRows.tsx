/*
 * Lists the learners of one room, each with a button that shows or hides the lessons. These come
 * with the learner's record, so opening them needs no request. The ids of the open rows belong to
 * the dashboard, which closes all of them when another choice is made.
 */
import { t } from "app/_helpers/translator";
import { useAppSelector } from "app/_reducers/store";
import { type Dispatch, memo, type SetStateAction } from "react";
import { learnerProps } from "../../Components/rowProps";
import { LearnersListItem, LessonDetailsList, TrainingMoreButton } from "../../Components/TrainingDashBoardComponents";

interface Props {
  /** Ids of the learners whose lessons are shown. */
  withLessons: number[];
  /**
   * Pass the state setter itself: a function made anew at each drawing would defeat the memo
   * below.
   */
  setWithLessons: Dispatch<SetStateAction<number[]>>;
}

/**
 * Gives a new array and leaves the old one as it was, so React sees a change: [4, 9] with 9
 * becomes [4], and [4] with 9 becomes [4, 9].
 */
const toggled = (ids: number[], id: number) => (ids.includes(id) ? ids.filter((each) => each !== id) : [...ids, id]);

/** There may be hundreds of learners, so typing a search does not draw their rows again. */
const LearnerRows = memo(function LearnerRows({ withLessons, setWithLessons }: Props) {
  const learners = useAppSelector((state) => state.loopTrainingDashboard.progress_per_learner);
  return (
    <ul className="s-listing">
      {learners.map((learner) => {
        const isOpen = withLessons.includes(learner.user_id);
        // Works on the latest ids, not on those of the last drawing, so quick presses on two rows
        // both count.
        const toggle = () => setWithLessons((ids) => toggled(ids, learner.user_id));
        return (
          <LearnersListItem
            key={learner.user_id}
            {...learnerProps(learner)}
            progressPercent={learner.percent_lessons_done}
            progressBarLabel={t("complete_lesson_post_desc", {
              complete: learner.lessons_completed,
              total: learner.lessons_total,
              percent: learner.percent_lessons_done,
            })}
            coursesButton={<TrainingMoreButton label={t("lessons")} isOpen={isOpen} action={toggle} />}
            innerList={isOpen && <LessonDetailsList lessons={learner.lessons} />}
          />
        );
      })}
    </ul>
  );
});

export default LearnerRows;
