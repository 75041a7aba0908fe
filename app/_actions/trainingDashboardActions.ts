import { ListRequests } from "app/_classes/ListRequests";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { requestOrThrow } from "app/_helpers/request";
import { lackOfRight } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { combinedQuery, type TrainingFilters } from "app/_helpers/trainingQuery";
import type { Thunk } from "app/_reducers/store";
import {
  ADMIN_TRAINING_LEARNERS_COURSES,
  BODY_LOADER,
  FETCH_MORE_ADMIN_TRAINING,
  FILTER_ADMIN_TRAINING_COURSES,
  GET_ADMIN_TRAINING_COURSES,
  GET_ADMIN_TRAINING_COURSES_ERROR,
  GET_ADMIN_TRAINING_LEARNERS,
  GET_ADMIN_TRAINING_LEARNERS_ERROR,
  type LearnerDetails,
  START_ADMIN_TRAINING,
  UPDATE_ADMIN_TRAINING_COURSES,
  UPDATE_ADMIN_TRAINING_LEARNERS,
} from "app/_reducers/trainingDashboardReducer";
import type { CourseProgress, LearnerProgress } from "app/types/training";

interface Courses {
  progress_per_course?: CourseProgress[] | Record<string, CourseProgress>;
  total_courses?: number;
  total_learners?: number;
  total_lessons?: number;
}

interface Learners {
  progress_per_learner?: LearnerProgress[];
}

const pageSize = 50;
/** Both tabs show their list in the same place, so they share its requests. */
const list = new ListRequests();

/** Resolves with undefined when the request failed, which the member is told, or when the list was given up. */
async function ask<Answer>(
  path: string,
  signal?: AbortSignal,
  tell = tellFailure,
): Promise<Partial<Answer> | undefined> {
  try {
    return (await requestOrThrow<Answer | undefined>(path, { signal })) ?? {};
  } catch (failure) {
    tell(failure);
    return undefined;
  }
}

const pathOf = (kind: "courses" | "learners", query: string, filter: string, offset: number) =>
  `/admin_${kind}/1/training.json?query=${query}&filter=${filter}&limit=${pageSize}&offset=${offset}`;

const rowsOf = ({ progress_per_course }: Courses) => recordsIn<CourseProgress>(progress_per_course);

/**
 * Loads the courses. Without filters the whole dashboard is loaded anew, with the figures of the app. Resolves with false
 * when the list was refused.
 */
export const getAdminCourses =
  (filters?: TrainingFilters): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const isFirst = !filters;
    const { q = "", activeFilter = "" } = filters ?? {};
    dispatch({ type: isFirst ? START_ADMIN_TRAINING : BODY_LOADER });
    const signal = list.begin();
    const path = pathOf("courses", encodeURIComponent(q), activeFilter, 0);
    // Only the list's failure needs a toast: without the dashboard, its place on the screen tells of the failure.
    let refusal: string | undefined;
    const tell = (failure: unknown) => {
      if (isFirst) refusal = lackOfRight(failure);
      else tellFailure(failure);
    };
    const answer = await ask<Courses>(`${path}&totals=1`, signal, tell);
    if (signal.aborted) return true;
    if (!answer) {
      dispatch({ type: GET_ADMIN_TRAINING_COURSES_ERROR, refusal });
      return false;
    }
    const progress_per_course = rowsOf(answer);
    const { total_courses = 0, total_learners = 0, total_lessons = 0 } = answer;
    if (!isFirst) dispatch({ type: FILTER_ADMIN_TRAINING_COURSES, progress_per_course });
    else {
      dispatch({
        type: GET_ADMIN_TRAINING_COURSES,
        progress_per_course,
        total_courses,
        total_learners,
        total_lessons,
      });
    }
    return true;
  };

/** Loads the learners. Resolves with false when the list was refused. */
export const getAdminLearners =
  (filters: TrainingFilters): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    dispatch({ type: BODY_LOADER });
    const signal = list.begin();
    const answer = await ask<Learners>(pathOf("learners", combinedQuery(filters), filters.activeFilter, 0), signal);
    if (signal.aborted) return true;
    if (!answer) dispatch({ type: GET_ADMIN_TRAINING_LEARNERS_ERROR });
    else dispatch({ type: GET_ADMIN_TRAINING_LEARNERS, progress_per_learner: answer.progress_per_learner ?? [] });
    return Boolean(answer);
  };

/** Loads a further page of courses. None is ever the last, because new courses may be added. */
export const getMoreCourses =
  (filters: TrainingFilters, offset: number): Thunk<Promise<void>> =>
  (dispatch) =>
    list.further(async (signal) => {
      dispatch({ type: FETCH_MORE_ADMIN_TRAINING });
      const path = pathOf("courses", combinedQuery(filters), filters.activeFilter, offset);
      const page = await ask<Courses>(`${path}&nototals=1`, signal);
      if (page && !signal.aborted) dispatch({ type: UPDATE_ADMIN_TRAINING_COURSES, progress_per_course: rowsOf(page) });
    });

export const getMoreLearners =
  (filters: TrainingFilters, offset: number): Thunk<Promise<void>> =>
  (dispatch) =>
    list.further(async (signal) => {
      dispatch({ type: FETCH_MORE_ADMIN_TRAINING });
      const path = pathOf("learners", combinedQuery(filters), filters.activeFilter, offset);
      const page = await ask<Learners>(`${path}&nototals=1`, signal);
      if (!page || signal.aborted) return;
      const { progress_per_learner = [] } = page;
      dispatch({
        type: UPDATE_ADMIN_TRAINING_LEARNERS,
        progress_per_learner,
        offset: offset + pageSize,
        done: progress_per_learner.length === 0,
      });
    });

/** Loads the courses of one learner, with the lessons of each. */
export const getCourses =
  (userId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    const details = await ask<LearnerDetails>(`/courses_by_user/${userId}/training.json`);
    if (!details) return;
    const { progress_per_course = [], progress_per_lesson = {} } = details;
    dispatch({ type: ADMIN_TRAINING_LEARNERS_COURSES, id: userId, progress_per_course, progress_per_lesson });
  };
