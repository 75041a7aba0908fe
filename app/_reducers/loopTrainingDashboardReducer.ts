import { joinSlice } from "./joinSlice";

export interface LoopTrainingDashboardState {
  loading: boolean;
  /** Only the list is being loaded again. */
  bodyLoader: boolean;
  /** One row a member. */
  progress_per_learner: Record<string, unknown>[];
  loopId: false | number;
  scrollPosition: number | null;
  fetchingMore: boolean;
  /** Where the next page begins. */
  offset: number;
  done: boolean;
  total_lessons?: number;
  total_learners?: number;
  total_learners_completed?: number;
  total_percent_progress?: number;
}

const initialState: LoopTrainingDashboardState = {
  loading: true,
  bodyLoader: false,
  progress_per_learner: [],
  loopId: false,
  scrollPosition: null,
  fetchingMore: false,
  offset: 0,
  done: false,
};

export const loopTrainingDashboardReducer = (state = initialState): LoopTrainingDashboardState => state;

declare global {
  interface LateSlices {
    loopTrainingDashboard: { state: LoopTrainingDashboardState; action: never };
  }
}

joinSlice("loopTrainingDashboard", loopTrainingDashboardReducer);
