// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import type { TrainingPermission } from "app/types/training";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import {
  addTrainingPermission,
  getTrainingList,
  getTrainingPermissions,
  removeTrainingPermission,
} from "./trainingPermissionsActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
// Only the output is mocked; `tellFailure` itself runs, so the tests can check the text it hands
// over.
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

let store: AppStore;
const state = () => store.getState().trainingPermissionsDashboard;
const ids = () => state().permissions.map(({ permission_id }) => permission_id);
const answer = vi.mocked(requestOrThrow);
/**
 * The extra `note` lets the removal test show that the whole row is sent and not just its id.
 */
const row = (permission_id: number) => ({ permission_id, note: "kept" }) as unknown as TrainingPermission;
const refusal = new Error("refused");

/** Holds the next answer back until the test resolves it. */
function held() {
  // A promise runs its executor at once, so `resolve` is the real function by the time it is
  // returned. Call `held` before the dispatch that should use up the answer.
  let resolve: (body: unknown) => void = () => {};
  answer.mockReturnValueOnce(
    new Promise((answered) => {
      resolve = answered;
    }),
  );
  return { resolve };
}

beforeEach(async () => {
  // A reset also drops queued answers that a test did not use; the next test's first request would
  // otherwise take them.
  for (const mock of [requestOrThrow, errorMsg]) vi.mocked(mock).mockReset();
  vi.stubGlobal("ZELTO", { ___: { t: (key: string) => key } });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  // The order matters: `getTrainingList` asks for the groups first and for the rooms after that.
  // Each test then starts with room 5 chosen and row 1 shown.
  answer.mockResolvedValueOnce({ groups: [{ group_id: 3 }] }).mockResolvedValueOnce({ loops: [{ loop_id: 5 }] });
  await store.dispatch(getTrainingList());
  answer.mockResolvedValueOnce({ permissions: [row(1)] });
  await store.dispatch(getTrainingPermissions(5));
});

afterEach(() => vi.unstubAllGlobals());

it("asks for the groups once, and keeps the rooms when a filter is refused", async () => {
  // `mockClear` forgets the calls of the setup. Group 3 is already in the store, so the refusal
  // meets the request for the rooms.
  answer.mockClear().mockRejectedValueOnce(refusal);
  await store.dispatch(getTrainingList("a&b"));
  expect(answer.mock.calls.map(([path]) => path)).toEqual(["/loops.json?filter=training_events&name_like=a%26b"]);
  // Filtering gives up the chosen room even if the new list never arrives.
  expect(state()).toMatchObject({ training: [{ loop_id: 5 }], roomId: undefined, permissions: [] });
  expect(state().listLoading.training).toBe(false);
});

// The replies are functions, because a promise rejected while the table is built would have no
// handler yet. An answer without permissions is thrown as a failure inside the thunk, so both
// cases end alike.
it.each([
  ["are refused", () => Promise.reject(refusal), "refused"],
  ["are not in the answer", () => Promise.resolve({}), "encountered_error"],
])("gives up the chosen room when its permissions %s, and keeps the others", async (_, reply, told) => {
  answer.mockImplementationOnce(reply);
  await store.dispatch(getTrainingPermissions(6));
  expect(state()).toMatchObject({ training: [{ loop_id: 5 }], roomId: undefined, permissions: [] });
  expect(errorMsg).toHaveBeenCalledWith(told);
});

it("shows what was created while the list was on its way, and nothing of the room before", async () => {
  const list = held();
  // With no removal pending, the list is requested synchronously and takes the held answer; the
  // creation below gets the next one.
  const choosing = store.dispatch(getTrainingPermissions(6));
  answer.mockResolvedValueOnce({ new_permission: row(8) });
  await store.dispatch(addTrainingPermission({ roomId: 6, groupId: "3", roles: ["join_training"] }));
  // Row 1 is gone since choosing room 6 emptied the list.
  expect(ids()).toEqual([8]);
  list.resolve({ permissions: [row(7)] });
  await choosing;
  // The loaded list is joined with row 8 instead of replacing it.
  expect(ids()).toEqual([7, 8]);
});

it("shows what was created where one of two was refused", async () => {
  // Requests follow the order of `roles`: "assign_training" is refused and "join_training" yields
  // row 2.
  answer.mockRejectedValueOnce(refusal).mockResolvedValueOnce({ new_permission: row(2) });
  const adding = { roomId: 5, groupId: "3", roles: ["assign_training" as const, "join_training" as const] };
  await store.dispatch(addTrainingPermission(adding));
  expect(ids()).toEqual([1, 2]);
  expect(state().listLoading.permissions).toBe(false);
  expect(errorMsg).toHaveBeenCalledOnce();
  const body = { permission_type: "group", permission_type_id: "3", role: "join_training", role_id: 5 };
  // Bodies are compared as text, so the order of the keys counts as well.
  expect(answer).toHaveBeenLastCalledWith("/permissions.json", { method: "POST", body: JSON.stringify(body) });
});

it("puts nothing new into the list of another room", async () => {
  const creation = held();
  const adding = store.dispatch(addTrainingPermission({ roomId: 5, groupId: "3", roles: ["join_training"] }));
  answer.mockResolvedValueOnce({ permissions: [row(7)] });
  await store.dispatch(getTrainingPermissions(6));
  // The creation ends while room 6 is shown. Its action names room 5, so row 2 must stay out.
  creation.resolve({ new_permission: row(2) });
  await adding;
  expect(ids()).toEqual([7]);
});

it("takes a row away at once, and sends all of it", async () => {
  answer.mockRejectedValueOnce(refusal);
  const removing = store.dispatch(removeTrainingPermission(row(1)));
  // Checked before awaiting, as the row has to go without waiting for the service.
  expect(ids()).toEqual([]);
  await removing;
  expect(answer).toHaveBeenLastCalledWith("/permissions.json", { method: "DELETE", body: JSON.stringify(row(1)) });
  expect(errorMsg).toHaveBeenCalledWith("refused");
  // A refusal does not put the row back; only loading the room's list again would.
  expect(ids()).toEqual([]);
});
