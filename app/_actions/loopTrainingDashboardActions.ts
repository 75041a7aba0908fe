import { ListRequests } from "app/_classes/ListRequests";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { combinedQuery, type TrainingFilters } from "app/_helpers/trainingQuery";
import {
  FETCH_MORE_LOOP_TRAINING_DASHBOARD,
  FILTER_LOOP_TRAINING_DASHBOARD,
  LOOP_TRAINING_DASHBOARD_INFO,
  LOOP_TRAINING_DASHBOARD_INFO_ERROR,
  type RoomTrainingTotals,
  START_LOOP_TRAINING_DASHBOARD,
  UPDATE_LOOP_TRAINING_DASHBOARD,
} from "app/_reducers/loopTrainingDashboardReducer";
import type { Thunk } from "app/_reducers/store";
import type { RoomLearnerProgress } from "app/types/training";

type Id = number | string;

interface Learners {
  progress_per_learner?: RoomLearnerProgress[];
}

interface FurtherLearners extends Learners {
  /** Where this page began, if that is not the offset that was asked for. */
  new_offset?: number;
  total_members?: { total_members?: number };
}

const pageSize = 100;
const list = new ListRequests();

function pathOf(roomId: Id, filters: TrainingFilters | undefined, offset: number): string {
  const query = filters ? `${combinedQuery(filters)}&filter=${filters.activeFilter}` : "&filter=";
  return `/admin_loop_view/1/training.json?loop_id=${roomId}&query=${query}&offset=${offset}&limit=${pageSize}`;
}

/**
 * Loads the learners of a room. Without filters the whole dashboard is loaded anew. Resolves with false when the list was
 * refused.
 */
export const getLoopTraining =
  (roomId: Id, filters?: TrainingFilters): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const isFirst = !filters;
    dispatch({ type: isFirst ? START_LOOP_TRAINING_DASHBOARD : FILTER_LOOP_TRAINING_DASHBOARD });
    const signal = list.begin();
    try {
      const path = pathOf(roomId, filters, 0);
      const answer = await requestOrThrow<(Learners & RoomTrainingTotals) | undefined>(path, { signal });
      if (signal.aborted) return true;
      const { progress_per_learner = [], ...totals } = answer ?? {};
      const { total_lessons, total_learners, total_learners_completed, total_percent_progress } = totals;
      dispatch({
        type: LOOP_TRAINING_DASHBOARD_INFO,
        loopId: roomId,
        progress_per_learner,
        total_lessons,
        total_learners,
        total_learners_completed,
        total_percent_progress,
        offset: pageSize,
        done: false,
      });
      return true;
    } catch (failure) {
      if (signal.aborted) return true;
      // Only the list's failure needs a toast: without the dashboard, its place on the screen tells of the failure.
      if (!isFirst) tellFailure(failure);
      dispatch({ type: LOOP_TRAINING_DASHBOARD_INFO_ERROR });
      return false;
    }
  };

/** Where the next page begins, and whether this one was the last. */
export function afterPage(asked: number, page: FurtherLearners): { offset: number; done: boolean } {
  const began = Number(page.new_offset) || asked || pageSize;
  const members = Number(page.total_members?.total_members ?? Number.NaN);
  const done = Number.isNaN(members) ? !page.progress_per_learner?.length : began > members;
  return { offset: began + pageSize, done };
}

/** Loads a further page. A failure is not told, because the next scrolling asks for the same page again. */
export const fetchMoreLoopTraining =
  (roomId: Id, offset: number, filters: TrainingFilters): Thunk<Promise<void>> =>
  (dispatch) =>
    list.further(async (signal) => {
      dispatch({ type: FETCH_MORE_LOOP_TRAINING_DASHBOARD });
      const path = `${pathOf(roomId, filters, offset)}&nototals=1`;
      const page = await requestOrThrow<FurtherLearners | undefined>(path, { signal }).then(
        (answer) => answer ?? {},
        () => undefined,
      );
      if (!page || signal.aborted) return;
      const { progress_per_learner = [] } = page;
      dispatch({ type: UPDATE_LOOP_TRAINING_DASHBOARD, progress_per_learner, ...afterPage(offset, page) });
    });
