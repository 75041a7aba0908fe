/*
 * Shows the training of one room: its figures, the overall progress, and the learners with filters
 * and a report by mail. The outer component loads the room first and shows a loader meanwhile;
 * Dashboard then reads everything from the store's loopTrainingDashboard. Filter changes go
 * through useTrainingFilters to getLoopTraining, and scrolling near the end fetches more learners
 * from the stored offset. Which learners have their lessons open is kept here, so that a new
 * choice can close them.
 */
import { fetchMoreLoopTraining, getLoopTraining } from "app/_actions/loopTrainingDashboardActions";
import { mailReport } from "app/_actions/trainingReport";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import EmptyLine from "app/_components/Lists/EmptyLine";
import LoadFailed from "app/_components/Lists/LoadFailed";
import Section from "app/_components/ManagementDashboards/Components/Section";
import { useSetUp } from "app/_helpers/hooks";
import type { TrainingFilters } from "app/_helpers/trainingQuery";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { Completeness } from "app/types/training";
import { useState } from "react";
import { FetchingMore } from "../../Components/FetchingMore";
import { Scroller } from "../../Components/Scroller";
import {
  AdvancedProfileAttributeFilters,
  DefaultFilters,
  HeaderCountItem,
  OverallTrainingProgressBar,
  TrainingBodyIconButton,
  TrainingBodyIconLabel,
} from "../../Components/TrainingDashBoardComponents";
import { useReportDialog } from "../../Hooks/useReportDialog";
import { useTrainingFilters } from "../../Hooks/useTrainingFilters";
import LearnerRows from "./LearnerRows";
import "app/_css/training/room-dashboard.css";

/** The progress of all learners of a room with lessons. */
export default function LoopAdminTrainingDashboard({ roomId }: { roomId: number | string }) {
  const isSetUp = useSetUp(() => getLoopTraining(roomId));
  const loading = useAppSelector((state) => state.loopTrainingDashboard.loading);
  if (!isSetUp) return null;
  // There is no branch for a failure here, because Dashboard shows it in place of the list when
  // loopId is false.
  return loading ? <Loader loading /> : <Dashboard roomId={roomId} />;
}

function Dashboard({ roomId }: { roomId: number | string }) {
  const dispatch = useAppDispatch();
  const email = useAppSelector((state) => state.userSettings.email);
  const dashboard = useAppSelector((state) => state.loopTrainingDashboard);
  const { loopId, bodyLoader, fetchingMore, offset, done } = dashboard;
  // The defaults replace undefined only; a null would pass through.
  const { total_lessons = 0, total_learners = 0, total_learners_completed = 0, total_percent_progress = 0 } = dashboard;
  const [withLessons, setWithLessons] = useState<number[]>([]);

  const load = (filters: TrainingFilters) => dispatch(getLoopTraining(roomId, filters));
  // This screen has a single list, which the hook enters as loaded without filters from the start.
  // A refusal thus always finds former filters to return to and isMissing stays false, so the
  // failure is read from loopId instead.
  const { filters, isAsking, defaultFilters, profileFilters } = useTrainingFilters({ isLoading: bodyLoader, load });
  // Wraps the hook's handler to close all open lessons when a choice is made. Searches and profile
  // filters do not pass through here and leave the open ids as they are.
  const choose = (choice: Completeness) => {
    const filter = defaultFilters.clickHandler(choice);
    return (event: Parameters<typeof filter>[0]) => {
      // The same condition as in the hook: during a load the click changes no filter, so the
      // lessons must stay open as well.
      if (!bodyLoader) setWithLessons([]);
      filter(event);
    };
  };
  const loadMore = () => {
    // While an answer is awaited, the filters are already new but the offset still belongs to the
    // former list, so the two must not be sent together.
    if (!done && !isAsking) dispatch(fetchMoreLoopTraining(roomId, offset, filters));
  };
  // The user's own address is only the first suggestion. The hook keeps it in a ref, so a later
  // change of the setting does not reach the dialog while this dashboard is mounted.
  const openReport = useReportDialog(email ?? "", (address) =>
    mailReport({ of: "training", email: address, roomId, completeness: filters.activeFilter }),
  );
  const learners = t("learners_smart_count", { smart_count: total_learners });

  // The overall bar has its percent as key because it keeps its first figure: going from 40 to 55
  // mounts a new bar, where the old one would stay at 40. In the filters, clickHandler must come
  // after the spread, or the hook's own handler would replace choose and the lessons would stay
  // open. A refused load can leave no learners either, so EmptyLine is held back when loopId is
  // false.
  return (
    <div className="training-room">
      <div className="training-header">
        <HeaderCountItem
          icon={<Icon name="graduation-cap" />}
          count={total_lessons}
          label={t("lesson_smart_count", { smart_count: total_lessons })}
        />
        <HeaderCountItem icon={<Icon name="users" />} count={total_learners} label={learners} />
      </div>
      <OverallTrainingProgressBar
        key={total_percent_progress}
        header={t("overall_progress")}
        percent={total_percent_progress}
        subheader={t("complete_learners_desc", {
          total: total_learners,
          complete: total_learners_completed,
          percent: total_percent_progress,
        })}
      />
      <Section head={t("all_tasks_progress")} className="training-room-learners">
        <Scroller
          className="s-content"
          rows={isAsking ? undefined : dashboard.progress_per_learner.length}
          onEnd={loadMore}
        >
          <DefaultFilters {...defaultFilters} clickHandler={choose} />
          <AdvancedProfileAttributeFilters {...profileFilters} />
          <div className="s-info">
            <TrainingBodyIconLabel icon={<Icon name="users" />} count={total_learners} label={learners} />
            <TrainingBodyIconButton icon={<Icon name="file-excel" />} label={t("xls")} clickHandler={openReport} />
          </div>
          <Loader loading={bodyLoader}>
            {loopId === false && <LoadFailed retry={() => load(filters)} />}
            {loopId !== false && dashboard.progress_per_learner.length === 0 && <EmptyLine />}
            <LearnerRows withLessons={withLessons} setWithLessons={setWithLessons} />
          </Loader>
          <FetchingMore isFetching={fetchingMore && !done} />
        </Scroller>
      </Section>
    </div>
  );
}
