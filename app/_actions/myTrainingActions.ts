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

/** Without courses the member has no training at all. */
type Plan = Partial<PlanTotals> & { courses?: LearnerCourseProgress[] };

const pageSize = 30;
const list = new ListRequests();

const ask = async (query: string, filter: string, offset: number, signal: AbortSignal): Promise<Plan> => {
  const parameters = `query=${encodeURIComponent(query)}&filter=${filter}&limit=${pageSize}&offset=${offset}`;
  return (await requestOrThrow<Plan | undefined>(`/mytraining/1/training.json?${parameters}`, { signal })) ?? {};
};

/** Without a filter the plan is loaded anew, with its figures; else only its list. The text comes as it was typed. False when it was refused. */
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
      // Without the dashboard its place says so.
      if (!isFirst) tellFailure(failure);
      if (!isFirst) return false;
      dispatch({ type: FETCHING_ERROR_MY_TRAINING });
    }
    await dispatch(getJoinableLoops(signal));
    return true;
  };

/** False when the page did not come: it may be asked for again. */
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

/** Where they cannot be had, those from before are offered. */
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
