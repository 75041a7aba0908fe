import { ListRequests } from "app/_classes/ListRequests";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { combinedQuery, type TrainingFilters } from "app/_helpers/trainingQuery";
import {
  DIRECT_REPORTS_COURSES_INFO,
  DIRECT_REPORTS_INFO,
  DIRECT_REPORTS_INFO_ERROR,
  DIRECT_REPORTS_LESSONS_INFO,
  FETCHING_DIRECT_REPORTS,
  FILTER_DIRECT_REPORTS,
  lessonsKey,
  type ReportCourses,
  type ReportLessons,
  type ReportsAnswer,
  UPDATE_DIRECT_REPORTS_INFO,
} from "app/_reducers/myTeamDashboardReducer";
import type { Thunk } from "app/_reducers/store";

const firstPageSize = 50;
const pageSize = 30;
const list = new ListRequests();

const ask = async <Training>(path: string, signal?: AbortSignal) =>
  (await requestOrThrow<{ training?: Training } | undefined>(path, { signal }))?.training;

/**
 * Loads those who report to the member. Without filters the whole dashboard is loaded anew. Resolves with false when the
 * list was refused.
 */
export const getMyTeamInfo =
  (filters?: TrainingFilters): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const isFirst = !filters;
    dispatch({ type: isFirst ? FETCHING_DIRECT_REPORTS : FILTER_DIRECT_REPORTS });
    const signal = list.begin();
    const limit = isFirst ? firstPageSize : pageSize;
    const q = filters ? combinedQuery(filters) : "";
    const query = `q=${q}&completeness_filter=${filters?.activeFilter ?? "all"}&limit=${limit}&offset=0`;
    try {
      const training = (await ask<ReportsAnswer>(`/training/1/direct_reports.json?${query}`, signal)) ?? {};
      if (!signal.aborted) dispatch({ type: DIRECT_REPORTS_INFO, training });
      return true;
    } catch (failure) {
      if (signal.aborted) return true;
      // Only the list's failure needs a toast: without the dashboard, its place on the screen tells of the failure.
      if (!isFirst) tellFailure(failure);
      dispatch({ type: DIRECT_REPORTS_INFO_ERROR });
      return false;
    }
  };

/** Loads a further page. A failure is not told, because the next scrolling asks for the same page again. */
export const getMoreReports =
  (offset: number, filters: TrainingFilters): Thunk<Promise<void>> =>
  (dispatch) =>
    list.further(async (signal) => {
      const q = combinedQuery(filters);
      const query = `offset=${offset}&limit=${pageSize}&q=${q}&completeness_filter=${filters.activeFilter}`;
      const page = ask<ReportsAnswer>(`/training/1/direct_reports.json?${query}`, signal);
      const training = await page.catch(() => undefined);
      if (training && !signal.aborted) dispatch({ type: UPDATE_DIRECT_REPORTS_INFO, training });
    });

export const getCourses =
  (userId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    const training = await ask<ReportCourses>(`/courses/${userId}/direct_reports.json`);
    if (training) dispatch({ type: DIRECT_REPORTS_COURSES_INFO, training });
  };

export const getLessons =
  (roomId: number, userId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    const training = await ask<ReportLessons>(`/lessons/${userId}/direct_reports.json?loop_id=${roomId}`);
    if (training) dispatch({ type: DIRECT_REPORTS_LESSONS_INFO, training, id: lessonsKey(userId, roomId) });
  };
