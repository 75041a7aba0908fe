// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getTicketDashboard, searchTickets } from "./ticketingActions";

// Vitest hoists this above the imports, so the actions get the mocks. The factory replaces the
// whole module, hence `request` is listed too.
vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));

let store: AppStore;
const figures = () => store.getState().loopTicketingDashboard;
/**
 * A string here, while the tests pass the number 15: `getTicketDashboard` has to convert both
 * before it compares them.
 */
const appRouter = { currentLoop: "15" as number | string };
const newList = vi.fn();
const setFolderFilter = vi.fn();

beforeEach(() => {
  for (const mock of [requestOrThrow, newList]) vi.mocked(mock).mockReset();
  appRouter.currentLoop = "15";
  // `tweens` is not stubbed, so `searchTickets` can only run here while `hasPhoneWidth` is false.
  vi.stubGlobal("ZELTO", {
    ___: { t: (key: string) => key },
    appRouter,
    postList: { newList },
    postListView: { setFolderFilter },
  });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
});

afterEach(() => vi.unstubAllGlobals());

test("figures of a room that was left come too late", async () => {
  vi.mocked(requestOrThrow).mockImplementation(async () => {
    // The room changes while the request is running, so 15 no longer equals 12 when the answer is
    // looked at.
    appRouter.currentLoop = 12;
    return { ticket_dashboard: { days_back: "all" } };
  });
  await store.dispatch(getTicketDashboard(15));
  // Only the start of the load has reached the store: the loader is still on, and 7 is the period
  // held before, not the "all" of the answer.
  expect(figures()).toMatchObject({ bodyLoader: true, days_back: 7 });
});

test("the last period that was chosen counts, whichever answer comes last", async () => {
  const answers: ((days: number) => void)[] = [];
  vi.mocked(requestOrThrow).mockImplementation(
    (_, { signal } = {}) =>
      new Promise((resolve, reject) => {
        answers.push((days_back) => resolve({ ticket_dashboard: { days_back } }));
        // Rejects on abort as a real fetch does, which leads `getTicketDashboard` into the silent
        // return of its catch.
        signal?.addEventListener("abort", () => reject(signal.reason));
      }),
  );
  // Each thunk runs up to its request synchronously, so both entries of `answers` exist before the
  // next line.
  const loads = [7, 30].map((days) => store.dispatch(getTicketDashboard(15, days as 7 | 30)));
  // The newer load is answered first. The older promise has been rejected by then, so resolving it
  // with 7 changes nothing.
  answers[1]?.(30);
  answers[0]?.(7);
  await Promise.all(loads);
  expect(figures()).toMatchObject({ bodyLoader: false, failed: false, room_id: 15, days_back: 30 });
});

test("a failure ends with the next load", async () => {
  vi.mocked(requestOrThrow).mockRejectedValueOnce(new Error()).mockResolvedValueOnce({});
  await store.dispatch(getTicketDashboard(15));
  expect(figures().failed).toBe(true);
  // An answer without figures.
  const load = store.dispatch(getTicketDashboard(15));
  // Checked before awaiting: the start of a load already clears the failure.
  expect(figures().failed).toBe(false);
  await load;
  expect(figures().failed).toBe(true);
});

// "%20" stays, since two hex digits follow the sign, whereas the "%" of "100% " becomes "%25".
// Spaces are left alone.
test.each([
  ["In%20Review", "In%20Review"],
  ["R&D #1 = 100% + x", "R%26D %231 %3D 100%25 %2B x"],
  [1501, "1501"],
])("tickets are searched by the value %s", (value, sent) => {
  store.dispatch(searchTickets({ room_id: 15, days_back: 7 }, value, "status"));
  expect(newList).toHaveBeenCalledWith("tickets", 15, `type=search_tickets&days_back=7&filter=status&value=${sent}`);
});
