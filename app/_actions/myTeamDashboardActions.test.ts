// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { noFilters } from "app/_helpers/trainingQuery";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { getCourses, getLessons, getMoreReports, getMyTeamInfo } from "./myTeamDashboardActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

let store: AppStore;
const answer = vi.mocked(requestOrThrow);
const state = () => store.getState().myTeamDashboard;
const ids = () => Object.values(state().training.progress_per_learner).map(({ user_id }) => user_id);
const list = (...all: number[]) => ({
  training: { total_learners_in_list: 9, progress_per_learner: all.map((user_id) => ({ user_id })) },
});

beforeEach(async () => {
  for (const mock of [requestOrThrow, errorMsg]) vi.mocked(mock).mockReset();
  vi.stubGlobal("ZELTO", { ___: { t: (key: string) => key } });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  answer.mockResolvedValueOnce(list(12, 7));
  await store.dispatch(getMyTeamInfo());
});

afterEach(() => vi.unstubAllGlobals());

it("keeps each member once, in the order of their ids, also when a new list is refused", async () => {
  answer.mockResolvedValueOnce({
    training: { progress_per_learner: { 7: { user_id: 7 }, 8: { user_id: 8 }, 9: null } },
  });
  await store.dispatch(getMoreReports(2, noFilters));
  answer.mockRejectedValueOnce(new Error("refused"));
  expect(await store.dispatch(getMyTeamInfo({ ...noFilters, activeFilter: "complete" }))).toBe(false);
  expect(ids()).toEqual([7, 8, 12]);
  expect(state()).toMatchObject({ bodyLoader: false, training: { total_learners_in_list: 9 } });
  expect(errorMsg).toHaveBeenCalledWith("refused");
});

it("files courses under the member whom the answer names, lessons under what was asked for", async () => {
  answer.mockResolvedValueOnce({ training: { user_id: 8, progress_per_course: [{ loop_id: 5 }] } });
  await store.dispatch(getCourses(7));
  answer.mockResolvedValueOnce({ training: { lesson_completion: [{ post_id: 1 }] } });
  await store.dispatch(getLessons(345, 12));
  expect(answer).toHaveBeenLastCalledWith("/lessons/12/direct_reports.json?loop_id=345", expect.anything());
  expect(state().training).toMatchObject({
    progress_per_course: { 8: [{ loop_id: 5 }] },
    lesson_completion: { "12-345": [{ post_id: 1 }] },
  });
});
