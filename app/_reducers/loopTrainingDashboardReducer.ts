/*
 * Holds the training progress of one room's learners, loaded page by page, as the late slice
 * `loopTrainingDashboard`. A start wipes everything, and a first answer fills in the rows, the
 * totals and the room id together. After that, a request for more raises `fetchingMore`, and the
 * next page is appended with its own `offset` and `done`. A filter keeps the old rows in the state
 * until a new first page replaces them.
 */
import type { RoomLearnerProgress } from "app/types/training";
import { uniqBy } from "es-toolkit";
import { joinSlice } from "./joinSlice";

export const START_LOOP_TRAINING_DASHBOARD = "START_LOOP_TRAINING_DASHBOARD";
export const FILTER_LOOP_TRAINING_DASHBOARD = "FILTER_LOOP_TRAINING_DASHBOARD";
export const LOOP_TRAINING_DASHBOARD_INFO = "LOOP_TRAINING_DASHBOARD_INFO";
export const LOOP_TRAINING_DASHBOARD_INFO_ERROR = "LOOP_TRAINING_DASHBOARD_INFO_ERROR";
export const FETCH_MORE_LOOP_TRAINING_DASHBOARD = "FETCH_MORE_LOOP_TRAINING_DASHBOARD";
export const UPDATE_LOOP_TRAINING_DASHBOARD = "UPDATE_LOOP_TRAINING_DASHBOARD";

export interface RoomTrainingTotals {
  total_lessons?: number;
  total_learners?: number;
  total_learners_completed?: number;
  total_percent_progress?: number;
}

interface Page {
  progress_per_learner: RoomLearnerProgress[];
  /** Where the next page begins. */
  offset: number;
  /** There is no further page. */
  done: boolean;
}

export type LoopTrainingDashboardAction =
  | { type: typeof START_LOOP_TRAINING_DASHBOARD | typeof FILTER_LOOP_TRAINING_DASHBOARD }
  | { type: typeof LOOP_TRAINING_DASHBOARD_INFO_ERROR | typeof FETCH_MORE_LOOP_TRAINING_DASHBOARD }
  | ({ type: typeof LOOP_TRAINING_DASHBOARD_INFO; loopId: number | string } & RoomTrainingTotals & Page)
  | ({ type: typeof UPDATE_LOOP_TRAINING_DASHBOARD } & Page);

export interface LoopTrainingDashboardState extends RoomTrainingTotals, Page {
  loading: boolean;
  /** Whether only the list is being loaded again. */
  bodyLoader: boolean;
  /** The id of the room; false until its first list has arrived. */
  loopId: false | number | string;
  fetchingMore: boolean;
}

const initialState: LoopTrainingDashboardState = {
  loading: true,
  bodyLoader: false,
  progress_per_learner: [],
  loopId: false,
  fetchingMore: false,
  offset: 0,
  done: false,
};

function loopTrainingDashboardReducer(
  state = initialState,
  action: LoopTrainingDashboardAction,
): LoopTrainingDashboardState {
  switch (action.type) {
    case START_LOOP_TRAINING_DASHBOARD:
      return initialState;
    case FILTER_LOOP_TRAINING_DASHBOARD:
      // `loading` is switched off in favour of `bodyLoader`, so the totals and the room id stay in
      // place while the list is fetched again.
      return { ...state, loading: false, bodyLoader: true, fetchingMore: false };
    case LOOP_TRAINING_DASHBOARD_INFO: {
      // `type` is taken out so that it does not land in the state. A total that is absent from the
      // action keeps its former value.
      const { type, ...info } = action;
      return { ...state, ...info, loading: false, bodyLoader: false };
    }
    // The rows of the former list stay, and its further pages can still be loaded.
    case LOOP_TRAINING_DASHBOARD_INFO_ERROR:
      return { ...state, loading: false, bodyLoader: false };
    case FETCH_MORE_LOOP_TRAINING_DASHBOARD:
      return { ...state, fetchingMore: true };
    case UPDATE_LOOP_TRAINING_DASHBOARD: {
      const { offset, done } = action;
      const rows = [...state.progress_per_learner, ...action.progress_per_learner];
      // `uniqBy` keeps the first row of each user: learners 1, 2 followed by a page with 2, 3 give
      // 1, 2, 3, with the older row for 2.
      return {
        ...state,
        progress_per_learner: uniqBy(rows, ({ user_id }) => user_id),
        fetchingMore: false,
        offset,
        done,
      };
    }
    default:
      return state;
  }
}

/**
 * The key declared here has to equal the name given to `joinSlice` below, as `RootState` takes its
 * type from this interface.
 */
declare global {
  interface LateSlices {
    loopTrainingDashboard: { state: LoopTrainingDashboardState; action: LoopTrainingDashboardAction };
  }
}
joinSlice("loopTrainingDashboard", loopTrainingDashboardReducer);
