/*
 * Holds the member's own training plan as the late slice `myTrainingDashboard`: the courses, their
 * totals, and the rooms that can still be joined. A loaded plan replaces courses and totals
 * together. A filtered list then replaces the courses alone and a further page extends them, so
 * the totals go on describing the plan and not the rows in view.
 */
import type { Loop } from "app/types/rooms";
import type { LearnerCourseProgress } from "app/types/training";
import { uniqBy } from "es-toolkit";
import { joinSlice } from "./joinSlice";

export const FETCHING_MY_TRAINING = "FETCHING_MY_TRAINING";
export const FETCHING_SUCCESS_MY_TRAINING = "FETCHING_SUCCESS_MY_TRAINING";
export const FETCHING_ERROR_MY_TRAINING = "FETCHING_ERROR_MY_TRAINING";
export const FILTER_MY_TRAINING = "FILTER_MY_TRAINING";
export const FILTER_SUCCESS_MY_TRAINING = "FILTER_SUCCESS_MY_TRAINING";
export const FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING = "FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING";
export const RETRIEVED_JOINABLE_LOOPS = "RETRIEVED_JOINABLE_LOOPS";

export interface PlanTotals {
  total_courses: number;
  total_courses_complete: number;
  total_lessons: number;
  total_percent_progress: number;
}

export type JoinableCourse = Pick<Loop, "loop_id" | "name" | "loop_icon">;

export type MyTrainingAction =
  | { type: typeof FETCHING_MY_TRAINING | typeof FETCHING_ERROR_MY_TRAINING | typeof FILTER_MY_TRAINING }
  | ({ type: typeof FETCHING_SUCCESS_MY_TRAINING; courses: LearnerCourseProgress[] } & PlanTotals)
  | {
      type: typeof FILTER_SUCCESS_MY_TRAINING | typeof FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING;
      courses: LearnerCourseProgress[];
    }
  | { type: typeof RETRIEVED_JOINABLE_LOOPS; loops: JoinableCourse[] };

export interface MyTrainingState extends PlanTotals {
  loading: boolean;
  /** Whether the plan could not be loaded. */
  error: boolean;
  courses: LearnerCourseProgress[];
  /** Training rooms that the member may still join. */
  joinable_courses: JoinableCourse[];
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

function myTrainingReducer(state = initialState, action: MyTrainingAction): MyTrainingState {
  switch (action.type) {
    case FETCHING_MY_TRAINING:
      // The former plan and its `error` flag stay until an answer arrives.
      return { ...state, loading: true };
    case FETCHING_SUCCESS_MY_TRAINING: {
      // `type` belongs to the action and must not be copied into the state with the plan.
      const { type, ...plan } = action;
      return { ...state, ...plan, loading: false, error: false };
    }
    case FETCHING_ERROR_MY_TRAINING:
      // A failure clears the whole slice, including the joinable rooms, so no old totals stand
      // beside the error.
      return { ...initialState, loading: false, error: true };
    case FILTER_SUCCESS_MY_TRAINING:
      return { ...state, courses: action.courses };
    case FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING:
      // Pages may overlap: rooms 4, 9 and a page with 9, 11 give 4, 9, 11. The entry loaded first
      // is the one that stays.
      return { ...state, courses: uniqBy([...state.courses, ...action.courses], ({ loop_id }) => loop_id) };
    case RETRIEVED_JOINABLE_LOOPS:
      // Independent of the plan: a plan that loads afterwards leaves this list untouched.
      return { ...state, joinable_courses: action.loops };
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    myTrainingDashboard: { state: MyTrainingState; action: MyTrainingAction };
  }
}
joinSlice("myTrainingDashboard", myTrainingReducer);
