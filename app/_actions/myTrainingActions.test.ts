// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { addLoopsToTraining, getMyTraining, loadNewPageCourses } from "./myTrainingActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

let store: AppStore;
let answers: Record<string, () => unknown>;
const state = () => store.getState().myTrainingDashboard;
const ids = () => state().courses.map(({ loop_id }) => loop_id);
const asked = () => vi.mocked(requestOrThrow).mock.calls.map(([path]) => path.replace(/\?.*/, ""));
const courses = (...all: number[]) => all.map((loop_id) => ({ loop_id }));
const refuse = () => {
  throw new Error("refused");
};

beforeEach(async () => {
  vi.mocked(errorMsg).mockReset();
  vi.stubGlobal("ZELTO", { ___: { t: (key: string) => key } });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  answers = {
    "/mytraining/1/training.json": () => ({ courses: courses(1, 2), total_courses: 9 }),
    "/loops.json": () => ({
      loops: [
        { loop_id: 6, is_member: 0 },
        { loop_id: 7, is_member: "0" },
        { loop_id: 8, is_member: 1 },
        { loop_id: 9 },
      ],
    }),
  };
  vi.mocked(requestOrThrow).mockReset();
  vi.mocked(requestOrThrow).mockImplementation(async (path) => answers[path.replace(/\?.*/, "")]?.());
  await store.dispatch(getMyTraining());
});

afterEach(() => vi.unstubAllGlobals());

it("offers rooms that the member is not in, and keeps each course once", async () => {
  expect(state().joinable_courses.map(({ loop_id }) => loop_id)).toEqual([6, 7]);
  answers["/mytraining/1/training.json"] = () => ({ courses: courses(2, 3) });
  expect(await store.dispatch(loadNewPageCourses("", "all", 2))).toBe(true);
  expect(ids()).toEqual([1, 2, 3]);
  answers["/mytraining/1/training.json"] = refuse;
  expect(await store.dispatch(loadNewPageCourses("", "all", 3))).toBe(false);
});

it("keeps the list when a filter is refused, and the figures when it is not", async () => {
  answers["/mytraining/1/training.json"] = refuse;
  expect(await store.dispatch(getMyTraining("", "complete"))).toBe(false);
  expect(ids()).toEqual([1, 2]);
  expect(state().error).toBe(false);
  expect(errorMsg).toHaveBeenCalledWith("refused");
  answers["/mytraining/1/training.json"] = () => ({ courses: [], total_courses: 0 });
  await store.dispatch(getMyTraining("", "complete"));
  expect(state()).toMatchObject({ courses: [], total_courses: 9 });
});

it("loads the plan once after all joins, also when one was refused", async () => {
  vi.mocked(requestOrThrow).mockClear();
  answers["/loops/6/members/0.json"] = refuse;
  await store.dispatch(addLoopsToTraining([6, 7]));
  expect(asked()).toEqual([
    "/loops/6/members/0.json",
    "/loops/7/members/0.json",
    "/mytraining/1/training.json",
    "/loops.json",
  ]);
  expect(state().loading).toBe(false);
  expect(errorMsg).toHaveBeenCalledWith("refused");
});

it("does not offer joined rooms again when an older answer comes late", async () => {
  let answerLate: (offer: unknown) => void = () => {};
  const late = new Promise((resolve) => {
    answerLate = resolve;
  });
  answers["/loops.json"] = () => late;
  vi.mocked(requestOrThrow).mockClear();
  const filtering = store.dispatch(getMyTraining("", "complete"));
  await vi.waitFor(() => expect(asked().at(-1)).toBe("/loops.json"));
  answers["/loops.json"] = () => ({ loops: [{ loop_id: 7, is_member: 0 }] });
  await store.dispatch(addLoopsToTraining([6]));
  answerLate({ loops: [{ loop_id: 6, is_member: 0 }] });
  await filtering;
  expect(state().joinable_courses.map(({ loop_id }) => loop_id)).toEqual([7]);
});
