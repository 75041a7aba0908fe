// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { noFilters } from "app/_helpers/trainingQuery";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { afterPage, fetchMoreLoopTraining, getLoopTraining } from "./loopTrainingDashboardActions";

// Vitest hoists these mocks above the imports, so the actions already get the fake requestOrThrow
// and errorMsg when their module loads.
vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

let store: AppStore;
const state = () => store.getState().loopTrainingDashboard;
const ids = () => state().progress_per_learner.map(({ user_id }) => user_id);
const learners = (...all: number[]) => ({
  progress_per_learner: all.map((user_id) => ({ user_id })),
  total_learners: 9,
});

/** Holds the next answer back until the test resolves it. */
function nextAnswer() {
  let resolve: (answer: unknown) => void = () => {};
  let reject = resolve;
  // The executor runs at once, so both variables hold the promise's own functions by the time they
  // are returned.
  const answer = new Promise((...settle) => {
    [resolve, reject] = settle;
  });
  // Answers queue up: the first call of nextAnswer serves the next request, the second call the
  // one after it, whichever is resolved first.
  vi.mocked(requestOrThrow).mockReturnValueOnce(answer);
  return { resolve, reject };
}

beforeEach(() => {
  for (const mock of [requestOrThrow, errorMsg]) vi.mocked(mock).mockReset();
  vi.stubGlobal("ZELTO", { ___: { t: (key: string) => key } });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
});

afterEach(() => vi.unstubAllGlobals());

// With 0 asked and no new_offset, afterPage falls back to 100, so the next page is at 200, and an
// empty page without a total ends the list. With a total of 251, a page that began at 300 is the
// last, while one at 200 leads on to 300.
it.each([
  ["counts the first page as the one at 100", 0, {}, { offset: 200, done: true }],
  [
    "goes on from where the service began",
    100,
    { new_offset: 250, progress_per_learner: [{}] },
    { offset: 350, done: false },
  ],
  ["ends behind the last member", 300, { total_members: { total_members: 251 } }, { offset: 400, done: true }],
  ["goes on before him", 200, { total_members: { total_members: 251 } }, { offset: 300, done: false }],
])("%s", (_, asked, page, expected) => {
  expect(afterPage(asked, page as Parameters<typeof afterPage>[1])).toEqual(expected);
});

it("draws the newest list only, and no page of the one before", async () => {
  const first = nextAnswer();
  store.dispatch(getLoopTraining(5));
  first.resolve(learners(1, 2));
  await vi.waitFor(() => expect(ids()).toEqual([1, 2]));

  const [page, slow, quick] = [nextAnswer(), nextAnswer(), nextAnswer()];
  const asked = [
    store.dispatch(fetchMoreLoopTraining(5, 100, noFilters)),
    store.dispatch(fetchMoreLoopTraining(5, 100, noFilters)),
    store.dispatch(getLoopTraining(5, { ...noFilters, activeFilter: "incomplete" })),
    store.dispatch(getLoopTraining(5, { ...noFilters, activeFilter: "complete" })),
  ];
  // One request for the first list, one for the page and two for the filtered lists: the second
  // fetchMoreLoopTraining is dropped while the first is under way.
  expect(requestOrThrow).toHaveBeenCalledTimes(4);
  quick.resolve(learners(3));
  slow.resolve(learners(4));
  page.resolve(learners(5));
  await Promise.all(asked);
  expect(ids()).toEqual([3]);
  // An aborted fetchMoreLoopTraining returns without a further action, so the new list has to
  // clear fetchingMore. An offset of 200 would mean that the abandoned page had counted.
  expect(state()).toMatchObject({ bodyLoader: false, fetchingMore: false, offset: 100 });
});

it("keeps each learner once, and all of them when a new list is refused", async () => {
  const [first, page, refused] = [nextAnswer(), nextAnswer(), nextAnswer()];
  first.resolve(learners(1, 2));
  await store.dispatch(getLoopTraining(5));
  page.resolve(learners(2, 3));
  await store.dispatch(fetchMoreLoopTraining(5, 100, noFilters));
  // Learner 2 came with both answers, so the reducer has to leave out the repeated one when it
  // appends a page.
  expect(ids()).toEqual([1, 2, 3]);
  refused.reject(new Error("refused"));
  expect(await store.dispatch(getLoopTraining(5, { ...noFilters, activeFilter: "complete" }))).toBe(false);
  expect(ids()).toEqual([1, 2, 3]);
  // The offset is the page's 100 plus 100; the refused list must not set it back to 100.
  expect(state()).toMatchObject({ bodyLoader: false, offset: 200, total_learners: 9 });
  expect(errorMsg).toHaveBeenCalledWith("refused");
});
