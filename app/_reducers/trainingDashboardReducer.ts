/*
 * Holds the state of the training dashboard: a tab of courses, a tab of learners and the flags of
 * their loading. A START action resets everything, a list action then replaces the rows of its
 * tab, and FETCH_MORE followed by an UPDATE action adds a page to them. The tabs merge pages
 * differently: a course is keyed by room, so its later row wins, while a learner keeps the earlier
 * one. Details of single learners are stored beside their list and go when a new list arrives.
 */
import type { CourseProgress, LearnerCourseProgress, LearnerProgress, LessonProgress } from "app/types/training";
import { uniqBy } from "es-toolkit";
import { joinSlice } from "./joinSlice";

export const START_ADMIN_TRAINING = "START_ADMIN_TRAINING";
export const BODY_LOADER = "BODY_LOADER";
export const GET_ADMIN_TRAINING_COURSES = "GET_ADMIN_TRAINING_COURSES";
export const FILTER_ADMIN_TRAINING_COURSES = "FILTER_ADMIN_TRAINING_COURSES";
export const GET_ADMIN_TRAINING_COURSES_ERROR = "GET_ADMIN_TRAINING_COURSES_ERROR";
export const GET_ADMIN_TRAINING_LEARNERS = "GET_ADMIN_TRAINING_LEARNERS";
export const GET_ADMIN_TRAINING_LEARNERS_ERROR = "GET_ADMIN_TRAINING_LEARNERS_ERROR";
export const ADMIN_TRAINING_LEARNERS_COURSES = "ADMIN_TRAINING_LEARNERS_COURSES";
export const FETCH_MORE_ADMIN_TRAINING = "FETCH_MORE_ADMIN_TRAINING";
export const UPDATE_ADMIN_TRAINING_COURSES = "UPDATE_ADMIN_TRAINING_COURSES";
export const UPDATE_ADMIN_TRAINING_LEARNERS = "UPDATE_ADMIN_TRAINING_LEARNERS";

/** The courses and lessons of one learner. */
export interface LearnerDetails {
  progress_per_course: LearnerCourseProgress[];
  /** By room id. */
  progress_per_lesson: Record<string, LessonProgress[]>;
}

export type TrainingDashboardAction =
  | { type: typeof START_ADMIN_TRAINING | typeof BODY_LOADER | typeof FETCH_MORE_ADMIN_TRAINING }
  | { type: typeof GET_ADMIN_TRAINING_COURSES_ERROR; refusal?: string | undefined }
  | { type: typeof GET_ADMIN_TRAINING_LEARNERS_ERROR }
  | {
      type: typeof GET_ADMIN_TRAINING_COURSES;
      progress_per_course: CourseProgress[];
      total_courses: number;
      total_learners: number;
      total_lessons: number;
    }
  | {
      type: typeof FILTER_ADMIN_TRAINING_COURSES | typeof UPDATE_ADMIN_TRAINING_COURSES;
      progress_per_course: CourseProgress[];
    }
  | { type: typeof GET_ADMIN_TRAINING_LEARNERS; progress_per_learner: LearnerProgress[] }
  | {
      type: typeof UPDATE_ADMIN_TRAINING_LEARNERS;
      progress_per_learner: LearnerProgress[];
      offset: number;
      done: boolean;
    }
  | ({ type: typeof ADMIN_TRAINING_LEARNERS_COURSES; id: number } & LearnerDetails);

export interface TrainingDashboardState {
  loading: boolean;
  /** Whether the figures of the whole app are still being loaded. */
  initialLoad: boolean;
  /** Says that the member may not see the dashboard. */
  refusal?: string | undefined;
  totalCourses: number;
  totalLearners: number;
  totalLessons: number;
  /** Courses by room id. They are also shown in that order. */
  adminTab: { progress_per_course: Record<string, CourseProgress> };
  learnersTab: {
    /** One row for each member. */
    progress_per_learner: LearnerProgress[];
    /** By user id. */
    progress_per_course: Record<string, LearnerDetails["progress_per_course"]>;
    /** By user id. */
    progress_per_lesson: Record<string, LearnerDetails["progress_per_lesson"]>;
  };
  /** Whether only the list is being loaded again. */
  bodyLoader: boolean;
  /** Where the next page of learners begins. */
  offset: number;
  fetchingMore: boolean;
  /** Whether the list of learners has no further page. The courses never end, because new ones may be added. */
  done: boolean;
}

/**
 * Serves the initial state and each new list alike, so that details opened in a former list can't
 * remain.
 */
const noLearners: TrainingDashboardState["learnersTab"] = {
  progress_per_learner: [],
  progress_per_course: {},
  progress_per_lesson: {},
};

/**
 * The offset starts past the first page because that page comes with GET_ADMIN_TRAINING_LEARNERS,
 * which carries no offset.
 */
const initialState: TrainingDashboardState = {
  loading: true,
  initialLoad: true,
  totalCourses: 0,
  totalLearners: 0,
  totalLessons: 0,
  adminTab: { progress_per_course: {} },
  learnersTab: noLearners,
  bodyLoader: false,
  offset: 50,
  fetchingMore: false,
  done: false,
};

/**
 * A room that occurs twice keeps its last row. Integer-like keys are listed in ascending order, so
 * rooms 50 and 6 come out as 6, 50, whatever the order of the input.
 */
const byRoom = (courses: CourseProgress[]) => Object.fromEntries(courses.map((course) => [course.loop_id, course]));

function trainingDashboardReducer(state = initialState, action: TrainingDashboardAction): TrainingDashboardState {
  const { adminTab, learnersTab } = state;
  // Ends both kinds of loading but leaves fetchingMore as it is; BODY_LOADER and the UPDATE cases
  // clear that one.
  const loaded = { ...state, loading: false, bodyLoader: false };
  switch (action.type) {
    case START_ADMIN_TRAINING:
      return initialState;
    case BODY_LOADER:
      return { ...state, loading: false, bodyLoader: true, fetchingMore: false };
    case GET_ADMIN_TRAINING_COURSES:
      return {
        ...loaded,
        initialLoad: false,
        totalCourses: action.total_courses,
        totalLearners: action.total_learners,
        totalLessons: action.total_lessons,
        adminTab: { progress_per_course: byRoom(action.progress_per_course) },
      };
    case FILTER_ADMIN_TRAINING_COURSES:
      // The totals aren't touched, because they count the whole app and not the filtered rows.
      return { ...loaded, adminTab: { progress_per_course: byRoom(action.progress_per_course) } };
    // The rows of the former list stay, and its further pages can still be loaded.
    case GET_ADMIN_TRAINING_COURSES_ERROR:
      // An error without a refusal clears a former one, as the undefined value overwrites it.
      return { ...loaded, refusal: action.refusal };
    case GET_ADMIN_TRAINING_LEARNERS_ERROR:
      return loaded;
    case GET_ADMIN_TRAINING_LEARNERS:
      // The offset has to go back together with the rows. If it stayed at 100 after some paging,
      // the next page would skip rows 50 to 99 of the new list.
      return {
        ...loaded,
        learnersTab: { ...noLearners, progress_per_learner: action.progress_per_learner },
        offset: initialState.offset,
        done: false,
      };
    case ADMIN_TRAINING_LEARNERS_COURSES: {
      const { id, progress_per_course, progress_per_lesson } = action;
      // Only the entry of this id is replaced, so several learners can be open at once. The
      // loading flags stay, because the list itself isn't affected.
      return {
        ...state,
        learnersTab: {
          ...learnersTab,
          progress_per_course: { ...learnersTab.progress_per_course, [id]: progress_per_course },
          progress_per_lesson: { ...learnersTab.progress_per_lesson, [id]: progress_per_lesson },
        },
      };
    }
    case FETCH_MORE_ADMIN_TRAINING:
      return { ...state, fetchingMore: true };
    case UPDATE_ADMIN_TRAINING_COURSES: {
      // The new rows are spread last so that they win. A new room takes its place by id and not at
      // the end: room 6 added to room 50 is listed first.
      const progress_per_course = { ...adminTab.progress_per_course, ...byRoom(action.progress_per_course) };
      return { ...state, fetchingMore: false, adminTab: { progress_per_course } };
    }
    case UPDATE_ADMIN_TRAINING_LEARNERS: {
      // Both come from the action, since they can't be counted from the rows: with learners 9 and
      // 2 here, a page that holds only 9 again leaves two rows, though the next page begins
      // further on.
      const { offset, done } = action;
      const rows = [...learnersTab.progress_per_learner, ...action.progress_per_learner];
      // uniqBy keeps the first row of a user_id, so rows already listed neither move nor change
      // when pages overlap.
      const progress_per_learner = uniqBy(rows, ({ user_id }) => user_id);
      return { ...state, fetchingMore: false, learnersTab: { ...learnersTab, progress_per_learner }, offset, done };
    }
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    trainingDashboard: { state: TrainingDashboardState; action: TrainingDashboardAction };
  }
}
joinSlice("trainingDashboard", trainingDashboardReducer);
