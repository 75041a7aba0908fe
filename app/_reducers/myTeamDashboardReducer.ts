/*
 * Holds the training progress of those who report to the member, as the late slice
 * `myTeamDashboard`. The data has three levels that arrive separately: the people, the courses of
 * one person, and the lessons of one person in one room. A new first list discards all three
 * levels, whereas a further page, courses or lessons are merged into what is there. Lookups go by
 * user id, or by `lessonsKey` for lessons.
 */
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import type { LearnerCourseProgress, LessonProgress, ReportProgress } from "app/types/training";
import { joinSlice } from "./joinSlice";

export const FETCHING_DIRECT_REPORTS = "FETCHING_DIRECT_REPORTS";
export const FILTER_DIRECT_REPORTS = "FILTER_DIRECT_REPORTS";
export const DIRECT_REPORTS_INFO = "DIRECT_REPORTS_INFO";
export const DIRECT_REPORTS_INFO_ERROR = "DIRECT_REPORTS_INFO_ERROR";
export const UPDATE_DIRECT_REPORTS_INFO = "UPDATE_DIRECT_REPORTS_INFO";
export const DIRECT_REPORTS_COURSES_INFO = "DIRECT_REPORTS_COURSES_INFO";
export const DIRECT_REPORTS_LESSONS_INFO = "DIRECT_REPORTS_LESSONS_INFO";

/** A list of those who report to the member, or a page of it. */
export interface ReportsAnswer {
  total_learners_in_list?: number;
  /** The service sends either form. */
  progress_per_learner?: ReportProgress[] | Record<string, ReportProgress>;
}

export interface ReportCourses {
  user_id: number;
  progress_per_course: LearnerCourseProgress[];
}

export interface ReportLessons {
  lesson_completion: LessonProgress[];
}

export type MyTeamDashboardAction =
  | { type: typeof FETCHING_DIRECT_REPORTS | typeof FILTER_DIRECT_REPORTS | typeof DIRECT_REPORTS_INFO_ERROR }
  | { type: typeof DIRECT_REPORTS_INFO | typeof UPDATE_DIRECT_REPORTS_INFO; training: ReportsAnswer }
  | { type: typeof DIRECT_REPORTS_COURSES_INFO; training: ReportCourses }
  | { type: typeof DIRECT_REPORTS_LESSONS_INFO; training: ReportLessons; id: string };

export interface MyTeamDashboardState {
  loading: boolean;
  /** Whether only the list is being loaded again. */
  bodyLoader: boolean;
  training: {
    /** Missing until a list has arrived. */
    total_learners_in_list?: number;
    /** By user id. The rows are also shown in that order. */
    progress_per_learner: Record<string, ReportProgress>;
    /** By user id. */
    progress_per_course: Record<string, LearnerCourseProgress[]>;
    /** By `lessonsKey`. */
    lesson_completion: Record<string, LessonProgress[]>;
  };
}

const initialState: MyTeamDashboardState = {
  loading: false,
  bodyLoader: false,
  training: { progress_per_learner: {}, progress_per_course: {}, lesson_completion: {} },
};

/**
 * User 7 in room 12 gives "7-12". The dash keeps the pair apart from user 71 in room 2, which
 * would otherwise read the same.
 */
export const lessonsKey = (userId: number, roomId: number) => `${userId}-${roomId}`;

/**
 * Brings both forms of the answer to one record. JavaScript lists whole-number keys in ascending
 * order, so reports 12 and 7 come out as 7, 12 whatever order was sent. If a user occurs twice,
 * the later report wins.
 */
const byUser = ({ progress_per_learner }: ReportsAnswer) =>
  Object.fromEntries(recordsIn<ReportProgress>(progress_per_learner).map((report) => [report.user_id, report]));

function myTeamDashboardReducer(state = initialState, action: MyTeamDashboardAction): MyTeamDashboardState {
  const { training } = state;
  switch (action.type) {
    case FETCHING_DIRECT_REPORTS:
      // Goes back to the initial state first, so no courses or lessons of an earlier visit remain.
      return { ...initialState, loading: true };
    case FILTER_DIRECT_REPORTS:
      return { ...state, loading: false, bodyLoader: true };
    case DIRECT_REPORTS_INFO: {
      // A list without a count is stored as 0, which differs from a missing count: that one means
      // no list has arrived.
      const { total_learners_in_list = 0 } = action.training;
      // Built from the initial state, which lowers both loading flags and drops the courses and
      // lessons loaded for the former list.
      return {
        ...initialState,
        training: { ...initialState.training, total_learners_in_list, progress_per_learner: byUser(action.training) },
      };
    }
    case DIRECT_REPORTS_INFO_ERROR:
      return { ...state, loading: false, bodyLoader: false };
    case UPDATE_DIRECT_REPORTS_INFO: {
      // Reports of the new page replace earlier ones of the same user: 7, 12 and a page with 12,
      // 15 give 7, 12, 15, with the newer 12. The count from the first list is left alone.
      const progress_per_learner = { ...training.progress_per_learner, ...byUser(action.training) };
      return { ...state, training: { ...training, progress_per_learner } };
    }
    case DIRECT_REPORTS_COURSES_INFO: {
      const { user_id, progress_per_course } = action.training;
      const courses = { ...training.progress_per_course, [user_id]: progress_per_course };
      return { ...state, training: { ...training, progress_per_course: courses } };
    }
    case DIRECT_REPORTS_LESSONS_INFO: {
      // The answer names neither user nor room, so the sender of the action has to pass an `id`
      // made with `lessonsKey`.
      const lesson_completion = { ...training.lesson_completion, [action.id]: action.training.lesson_completion };
      return { ...state, training: { ...training, lesson_completion } };
    }
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    myTeamDashboard: { state: MyTeamDashboardState; action: MyTeamDashboardAction };
  }
}
joinSlice("myTeamDashboard", myTeamDashboardReducer);
