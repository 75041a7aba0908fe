import { joinSlice } from "./joinSlice";

type Row = Record<string, unknown>;

export interface TrainingDashboardState {
  loading: boolean;
  /** While true, the screen starts over. */
  initialLoad: boolean;
  totalCourses: number;
  totalLearners: number;
  totalLessons: number;
  /** Courses by room id. */
  adminTab: { progress_per_course: Record<string, Row> };
  learnersTab: {
    /** One row a member. */
    progress_per_learner: Row[];
    /** By user id. */
    progress_per_course: Record<string, Row[]>;
    /** By user id, then by room id. */
    progress_per_lesson: Record<string, Record<string, Row[]>>;
  };
  /** Only the list is being loaded again. */
  bodyLoader: boolean;
  /** Where the next page of learners begins. */
  offset: number;
  fetchingMore: boolean;
  done: boolean;
}

const initialState: TrainingDashboardState = {
  loading: true,
  initialLoad: true,
  totalCourses: 0,
  totalLearners: 0,
  totalLessons: 0,
  adminTab: { progress_per_course: {} },
  learnersTab: { progress_per_learner: [], progress_per_course: {}, progress_per_lesson: {} },
  bodyLoader: false,
  offset: 50,
  fetchingMore: false,
  done: false,
};

export const trainingDashboardReducer = (state = initialState): TrainingDashboardState => state;

declare global {
  interface LateSlices {
    trainingDashboard: { state: TrainingDashboardState; action: never };
  }
}

joinSlice("trainingDashboard", trainingDashboardReducer);
