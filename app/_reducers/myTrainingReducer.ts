import { joinSlice } from "./joinSlice";

export interface MyTrainingState {
  loading: boolean;
  error: false | string;
  courses: Record<string, unknown>[];
  /** Training rooms that the member may still join. */
  joinable_courses: Record<string, unknown>[];
  total_courses: number;
  total_courses_complete: number;
  total_lessons: number;
  total_percent_progress: number;
}

const initialState: MyTrainingState = {
  loading: true,
  error: false,
  courses: [],
  joinable_courses: [],
  total_courses: 0,
  total_courses_complete: 0,
  total_lessons: 0,
  total_percent_progress: 0,
};

export const myTrainingReducer = (state = initialState): MyTrainingState => state;

declare global {
  interface LateSlices {
    myTrainingDashboard: { state: MyTrainingState; action: never };
  }
}

joinSlice("myTrainingDashboard", myTrainingReducer);
