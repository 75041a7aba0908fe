/*
 * Shows the member's own training plan: totals, overall progress, a button to join more courses
 * and the list of courses. The outer component loads the plan and chooses between loader, failure
 * and `Dashboard`, which reads the same slice of the store. Filters replace the list through
 * `getMyTraining`, and scrolling to the end asks for one more page at a time. `JoinButton`
 * collects choices in a dialog and sends them together.
 */
import { openModal } from "app/_actions/modalActions";
import { addLoopsToTraining, getMyTraining, loadNewPageCourses } from "app/_actions/myTrainingActions";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import EmptyLine from "app/_components/Lists/EmptyLine";
import LoadFailed from "app/_components/Lists/LoadFailed";
import Section from "app/_components/ManagementDashboards/Components/Section";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { useEffect, useRef } from "react";
import { learnerCourseProps } from "../Components/rowProps";
import { Scroller } from "../Components/Scroller";
import {
  AddMyTrainingModalBody,
  CoursesListItem,
  DefaultFilters,
  HeaderCountItem,
  OverallTrainingProgressBar,
  TrainingMoreButton,
} from "../Components/TrainingDashBoardComponents";
import { useTrainingFilters } from "../Hooks/useTrainingFilters";
import "app/_css/training/own-dashboards.css";

/** The member's own courses. */
export default function MyTrainingDashboard() {
  const dispatch = useAppDispatch();
  const isSetUp = useSetUp(() => getMyTraining());
  // This stands before the early returns because React needs the same hooks on every draw. The
  // title is therefore set even if the plan is still loading or has failed.
  useEffect(() => {
    // The code may arrive after the member has gone elsewhere.
    if (ZELTO.routes.lastRoute === "mytraining") ZELTO.appRouter.setTitle(t("my_training"));
  }, []);
  const { loading, error } = useAppSelector((state) => state.myTrainingDashboard);
  if (!isSetUp) return null;
  // While this loader is drawn, `Dashboard` is out of the tree, so its filters and `lastOffset`
  // begin afresh when it comes back.
  if (loading) return <Loader loading />;
  if (error) return <LoadFailed retry={() => dispatch(getMyTraining())} />;
  return <Dashboard />;
}

/** The dashboard is drawn anew with each plan, so that its filters always match the list. */
function Dashboard() {
  const dispatch = useAppDispatch();
  const plan = useAppSelector((state) => state.myTrainingDashboard);
  const { courses, total_courses, total_courses_complete, total_lessons, total_percent_progress } = plan;
  /** The offset of the last page. The length of a filtered list is not known, so each page is asked for only once. */
  const lastOffset = useRef<number>(undefined);

  const { filters, isAsking, defaultFilters } = useTrainingFilters({
    load: ({ q, activeFilter }) => {
      // New filters start a new list, so its offsets count from the beginning again. Without this,
      // a page asked for at offset 20 under the old filters would block offset 20 under the new
      // ones.
      lastOffset.current = undefined;
      return dispatch(getMyTraining(q, activeFilter));
    },
  });
  // Needed only for the text of an empty list: "no_results" if a filter may have hidden the
  // courses, "no_training" if the plan itself is empty.
  const isFiltered = filters.q !== "" || filters.activeFilter !== "all";
  const loadMore = async () => {
    const offset = courses.length;
    // An empty list has no page after it, and during a filter request the length still belongs to
    // the old list.
    if (isAsking || offset === 0) return;
    // With 45 courses and 20 loaded, the page at 20 is asked for. If it adds 20, the next offset
    // is 40; at 45 the total ends the loading. If a filtered page adds nothing, the offset stays
    // at 20, equals `lastOffset` and is not asked for again.
    if (offset === total_courses || offset === lastOffset.current) return;
    // Set before the wait, so that reaching the end again during the request finds the same offset
    // and returns.
    lastOffset.current = offset;
    const hasCome = await dispatch(loadNewPageCourses(filters.q, filters.activeFilter, offset));
    // A falsy result gives the offset free, so the next scroll to the end can ask for this page
    // again.
    if (!hasCome) lastOffset.current = undefined;
  };

  return (
    <Scroller className="training-plan" margin={1} rows={isAsking ? undefined : courses.length} onEnd={loadMore}>
      <h1 className="onlyHeard">{t("my_training")}</h1>
      <div className="training-header">
        <HeaderCountItem icon={<Icon name="book-open" />} count={total_courses} label={t("courses")} />
        <HeaderCountItem icon={<Icon name="graduation-cap" />} count={total_lessons} label={t("lessons")} />
      </div>
      <OverallTrainingProgressBar
        header={t("overall_progress")}
        percent={total_percent_progress}
        subheader={t("complete_courses_desc", {
          total: total_courses,
          complete: total_courses_complete,
          percent: total_percent_progress,
        })}
      />
      <JoinButton />
      <Section head={t("my_training_plan")} className="training-plan-courses">
        <div className="s-content">
          <DefaultFilters {...defaultFilters} />
          <ul className="s-listing">
            {courses.map((course) => {
              // A course without a `loop_id` has no room to go to, so its button does nothing.
              const open = () => {
                if (course.loop_id) ZELTO.appRouter.navigate(`/loops/${course.loop_id}`, { trigger: true });
              };
              return (
                <CoursesListItem
                  key={course.loop_id}
                  {...learnerCourseProps(course)}
                  lessonsButton={<TrainingMoreButton label={t("view_room")} action={open} />}
                />
              );
            })}
          </ul>
          {courses.length === 0 && !isAsking && <EmptyLine>{t(isFiltered ? "no_results" : "no_training")}</EmptyLine>}
        </div>
      </Section>
    </Scroller>
  );
}

/** A button to join courses, if there are any to join. */
function JoinButton() {
  const dispatch = useAppDispatch();
  const joinable = useAppSelector((state) => state.myTrainingDashboard.joinable_courses);
  if (joinable.length === 0) return null;

  const choose = () => {
    // Made anew for each opening, so that a dialog starts with nothing chosen. It is a plain set
    // and not state, because ticking a box needs no redraw here.
    const chosen = new Set<number>();
    const body = (
      <AddMyTrainingModalBody
        joinable_courses={joinable}
        on_change={(roomId) =>
          ({ target }) => {
            if (target.checked) chosen.add(roomId);
            else chosen.delete(roomId);
          }}
      />
    );
    dispatch(
      openModal("CONFIRM", {
        title: t("training_select"),
        buttonText: t("training_add_to_plan"),
        // The set is read only when the button is pressed. Ticking 4 and 7 and then clearing 4
        // sends `[7]`.
        buttonFunc: () => dispatch(addLoopsToTraining([...chosen])),
        body,
      }),
    );
  };
  return (
    <button type="button" className="button training-add" onClick={choose}>
      {t("training_add")}
    </button>
  );
}
