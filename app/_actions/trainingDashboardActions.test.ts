// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { noFilters } from "app/_helpers/trainingQuery";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { expect, it, vi } from "vitest";
import { getAdminCourses, getAdminLearners, getMoreCourses } from "./trainingDashboardActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));

it("draws only what was asked for last, and the figures of the app once", async () => {
  const store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  const state = () => store.getState().trainingDashboard;
  // The total follows the number of ids, so the totals of `courses(6, 7)` and `courses(9)` can be
  // told apart: 2 and 1.
  const courses = (...ids: number[]) => ({
    progress_per_course: ids.map((loop_id) => ({ loop_id })),
    total_courses: ids.length,
  });
  const complete = { ...noFilters, activeFilter: "complete" } as const;
  const answers: ((answer: unknown) => void)[] = [];
  // Answers are numbered in the order of the requests. This mock ignores the abort signal, so late
  // answers do arrive and the thunks' own `signal.aborted` checks must drop them.
  vi.mocked(requestOrThrow).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));

  const first = store.dispatch(getAdminCourses());
  expect(state().loading).toBe(true);
  answers[0]?.(courses(6, 7));
  await first;

  // Three requests compete for one list: a further page, a filtered list and the learners. Only
  // the last may draw.
  const older = [store.dispatch(getMoreCourses(noFilters, 2)), store.dispatch(getAdminCourses(complete))];
  const newest = store.dispatch(getAdminLearners(noFilters));
  answers[1]?.(courses(8));
  answers[2]?.(courses(9));
  await Promise.all(older);
  expect(Object.keys(state().adminTab.progress_per_course)).toEqual(["6", "7"]);
  // The loader stays on although two answers are in, because the learners are still awaited.
  expect(state()).toMatchObject({ bodyLoader: true, fetchingMore: false, totalCourses: 2 });
  answers[3]?.({ progress_per_learner: [{ user_id: 2 }] });
  await newest;
  expect(state()).toMatchObject({ bodyLoader: false, learnersTab: { progress_per_learner: [{ user_id: 2 }] } });

  const filtered = store.dispatch(getAdminCourses(complete));
  answers[4]?.(courses(9));
  await filtered;
  // The filtered answer counts 1 course, but the filter action carries no totals, so the figure of
  // the first load, 2, remains.
  expect(state()).toMatchObject({ totalCourses: 2, adminTab: { progress_per_course: { 9: {} } } });
});
