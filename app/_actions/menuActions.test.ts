// @vitest-environment jsdom
import { request, requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { beforeEach, expect, it, vi } from "vitest";
import { fetchMenuData, fetchMenuUpdates, updateFavorites } from "./menuActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

/**
 * With links_info empty, fetchMenuData has no room names to pass on, so no rooms need to be
 * stubbed.
 */
const menuWith = (...order: string[]) => ({
  menu: { order, parents: { favoritesSection: [] }, categories_info: {}, links_info: {}, unsorted_zones_info: {} },
});

let store: AppStore;
/** The answers to the menu's requests, in the order in which it asks. */
let answers: Promise<object>[];

beforeEach(() => {
  // A request for the menu takes its answer from the queue when it is made, not when it settles.
  // Other paths get an empty object. Once the queue is empty, the menu's answer is undefined,
  // which fetchMenuData treats as a failure.
  const answerTo = async (path: string) => (path === "/menu.json" ? answers.shift() : {}) as never;
  vi.mocked(requestOrThrow).mockReset().mockImplementation(answerTo);
  vi.mocked(errorMsg).mockReset();
  answers = [];
  vi.mocked(request).mockResolvedValue({});
  window.ZELTO = {
    ___: { t: (key: string) => key },
    navPlugins: {},
    routes: { lastRoute: "home" },
    appRouter: { currentLoop: 0 },
  } as unknown as Zelto;
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
});

/** The requests for stars only: every load of the menu also asks for the unread counts. */
const stars = () => vi.mocked(requestOrThrow).mock.calls.filter(([path]) => path.startsWith("/favorites"));

const order = () => store.getState().menu.order;

// The answers are functions so that the rejected promise is made inside the test; made here, it
// would have no handler yet.
it.each([
  ["a failure", () => Promise.reject(new Error("No network"))],
  ["an answer without a menu", () => Promise.resolve({})],
])("%s leaves the menu that is shown", async (_, answer) => {
  answers = [Promise.resolve(menuWith("yh")), answer()];
  await store.dispatch(fetchMenuData());
  await store.dispatch(fetchMenuUpdates("left_room"));
  // fetchMenuData turns both cases into MENU__FETCH_ERROR instead of rejecting, so
  // fetchMenuUpdates still goes on to set refreshTree.
  expect(store.getState().menu).toMatchObject({ order: ["yh"], isLoading: false, refreshTree: true });
});

it("an answer that comes late does not replace a newer one", async () => {
  let answerFirst = (_: object) => {};
  answers = [new Promise((resolve) => (answerFirst = resolve)), Promise.resolve(menuWith("new"))];
  const first = store.dispatch(fetchMenuData());
  await store.dispatch(fetchMenuData());
  // The second load is through by now, so isNewest is false for the first, which returns before it
  // dispatches MENU__SETUP.
  answerFirst(menuWith("old"));
  await first;
  expect(order()).toEqual(["new"]);
});

it("two quick taps on a star are two requests", async () => {
  answers = [Promise.resolve(menuWith("yh"))];
  await store.dispatch(fetchMenuData());
  // Both taps are dispatched before either is awaited. The first puts the star into the store at
  // once, so the second finds it there and asks for its removal.
  await Promise.all([1, 2].map(() => store.dispatch(updateFavorites({ itemKey: "l1" }))));
  expect(store.getState().menu.parents.favoritesSection).toEqual([]);
  expect(stars()).toHaveLength(2);
});

const withStar = { menu: { ...menuWith("yh").menu, parents: { favoritesSection: ["l1"] } } };

it("a star that another window has set is not sent again", async () => {
  // The store gets the menu without the star, and the next request for a menu gets the one with
  // it. So the tap asks to set a star that the service already has.
  answers = [menuWith("yh"), withStar].map((menu) => Promise.resolve(menu));
  await store.dispatch(fetchMenuData());
  await store.dispatch(updateFavorites({ itemKey: "l1" }));
  expect(stars()).toEqual([]);
});

it("a menu that was under way when a star was tapped is loaded again", async () => {
  let answerOld = (_: object) => {};
  const old = new Promise<object>((resolve) => (answerOld = resolve));
  answers = [old, Promise.resolve(menuWith("yh")), Promise.resolve(withStar)];
  const loading = store.dispatch(fetchMenuData());
  // One load has been asked for but has not ended. updateFavorites notes the number of ended loads
  // before it saves, so it loads again even if the old menu, which lacks the star, arrives before
  // the save is through.
  const starring = store.dispatch(updateFavorites({ itemKey: "l1" }));
  answerOld(menuWith("yh"));
  await Promise.all([loading, starring]);
  expect(store.getState().menu.parents.favoritesSection).toEqual(["l1"]);
});

it("a star that never reached the service is taken back", async () => {
  answers = [Promise.resolve(menuWith("yh"))];
  await store.dispatch(fetchMenuData());
  // From here on the menu's requests fail too, so no new menu can correct the star. As none was
  // shown since the tap, updateFavorites takes the star back itself.
  vi.mocked(requestOrThrow).mockRejectedValue(new ServiceError());
  await store.dispatch(updateFavorites({ itemKey: "l1" }));
  expect(store.getState().menu.parents.favoritesSection).toEqual([]);
  // The last call counts, because the tap itself has already brought up the toast
  // added_to_favorites.
  expect(String(vi.mocked(errorMsg).mock.lastCall?.[0])).toBe("weak_network_signal");
});

it("a refused star is told of, and shown as the service has it", async () => {
  answers = [Promise.resolve(menuWith("yh")), Promise.resolve(menuWith("yh"))];
  await store.dispatch(fetchMenuData());
  vi.mocked(requestOrThrow).mockRejectedValue(new ServiceError("Not <now>", 500));
  await store.dispatch(updateFavorites({ itemKey: "l1" }));
  expect(String(vi.mocked(errorMsg).mock.lastCall?.[0])).toBe("Not <now>");
  await vi.waitFor(() => expect(store.getState().menu.parents.favoritesSection).toEqual([]));
  // The refusal must not lead to a second try.
  expect(stars()).toHaveLength(1);
});
