import { ListRequests } from "app/_classes/ListRequests";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import {
  FETCHING_ERROR_MY_TRAINING,
  FETCHING_MY_TRAINING,
  FETCHING_SUCCESS_MY_TRAINING,
  FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING,
  FILTER_MY_TRAINING,
  FILTER_SUCCESS_MY_TRAINING,
  type JoinableCourse,
  type PlanTotals,
  RETRIEVED_JOINABLE_LOOPS,
} from "app/_reducers/myTrainingReducer";
import type { Thunk } from "app/_reducers/store";
import type { LearnerCourseProgress } from "app/types/training";

/** The member's training plan. If `courses` is missing, the member has no training at all. */
type Plan = Partial<PlanTotals> & { courses?: LearnerCourseProgress[] };

const pageSize = 30;
const list = new ListRequests();

const ask = async (query: string, filter: string, offset: number, signal: AbortSignal): Promise<Plan> => {
  const parameters = `query=${encodeURIComponent(query)}&filter=${filter}&limit=${pageSize}&offset=${offset}`;
  return (await requestOrThrow<Plan | undefined>(`/mytraining/1/training.json?${parameters}`, { signal })) ?? {};
};

/**
 * Loads the member's training plan. Without a query and a filter its figures are loaded as well; else only its list.
 * `query` is the text as it was typed. Resolves with false when the list was refused.
 */
export const getMyTraining =
  (query = "", filter = ""): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const isFirst = !query && !filter;
    dispatch({ type: isFirst ? FETCHING_MY_TRAINING : FILTER_MY_TRAINING });
    const signal = list.begin();
    try {
      const plan = await ask(query, filter || "all", 0, signal);
      if (signal.aborted) return true;
      const { courses, total_courses = 0, total_courses_complete = 0, total_lessons = 0 } = plan;
      if (courses && !isFirst) dispatch({ type: FILTER_SUCCESS_MY_TRAINING, courses });
      else {
        dispatch({
          type: FETCHING_SUCCESS_MY_TRAINING,
          courses: courses ?? [],
          total_courses,
          total_courses_complete,
          total_lessons,
          total_percent_progress: plan.total_percent_progress ?? 0,
        });
      }
    } catch (failure) {
      if (signal.aborted) return true;
      // Only the list's failure needs a toast: without the dashboard, its place on the screen tells of the failure.
      if (!isFirst) tellFailure(failure);
      if (!isFirst) return false;
      dispatch({ type: FETCHING_ERROR_MY_TRAINING });
    }
    await dispatch(getJoinableLoops(signal));
    return true;
  };

/** Loads a further page. Resolves with false when the page did not arrive and may be asked for again. */
export const loadNewPageCourses =
  (query: string, filter: string, offset: number): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    let hasCome = false;
    await list.further(async (signal) => {
      const page = await ask(query, filter, offset, signal).catch(() => undefined);
      if (!page || signal.aborted) return;
      hasCome = true;
      dispatch({ type: FETCHING_SUCCESS_NEW_PAGE_MY_TRAINING, courses: page.courses ?? [] });
    });
    return hasCome;
  };

interface OfferedCourse extends JoinableCourse {
  is_member?: number | string;
}

/** Loads the courses that the member may join. After a failure the former ones are still offered. */
const getJoinableLoops =
  (signal: AbortSignal): Thunk<Promise<void>> =>
  async (dispatch) => {
    const path = "/loops.json?filter=join_training&limit=1000";
    const request = requestOrThrow<{ loops?: OfferedCourse[] } | undefined>(path, { signal });
    const answer = await request.catch(() => undefined);
    if (!answer || signal.aborted) return;
    const loops = (answer.loops ?? []).filter(({ is_member }) => looselyEqual(is_member, 0));
    dispatch({ type: RETRIEVED_JOINABLE_LOOPS, loops });
  };

/** Joins the rooms, and loads the plan anew once all have answered. */
export const addLoopsToTraining =
  (roomIds: number[]): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: FETCHING_MY_TRAINING });
    const join = (id: number) => requestOrThrow(`/loops/${id}/members/0.json`, { method: "PUT" });
    const joins = await Promise.allSettled(roomIds.map(join));
    const refused = joins.find((joined) => joined.status === "rejected");
    if (refused) tellFailure(refused.reason);
    await dispatch(getMyTraining());
  };
