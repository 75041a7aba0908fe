// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { beforeEach, expect, it, vi } from "vitest";
import { deleteItem, saveItem, saveMenuChanges } from "./menuEditorActions";
import { openModal } from "./modalActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

const navigate = vi.fn();
let store: AppStore;
/**
 * Replaced before each test by the resolver of one promise that the calls of requestOrThrow share,
 * so a single call releases the requests already made and those still to come.
 */
let answer = () => {};

const pending = () => Object.keys(store.getState().menuEditor.menuUpdatesToSave);
const become = (admin_level: "app" | "team") =>
  store.dispatch({ type: "USER_SETTINGS__UPDATE", userSettings: { admin_level } });

beforeEach(() => {
  navigate.mockReset();
  vi.mocked(errorMsg).mockReset();
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  vi.mocked(requestOrThrow).mockReset().mockReturnValue(answered);
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  window.ZELTO = { store, appRouter: { navigate }, navPlugins: {}, routes: { lastRoute: "home" } } as unknown as Zelto;
  // Saving needs this level: for an administrator of a team nothing would be sent.
  become("app");
  // The tests start with one unsaved change, the removal of "a", and with an open dialog, which a
  // finished save closes.
  store.dispatch(deleteItem({ itemKey: "a" }));
  store.dispatch(openModal("GENERIC"));
});

it("sends one save at a time, and goes home with it", async () => {
  // The second save is dispatched while the first still waits for its answer, so it has to notice
  // the one under way.
  const saves = [store.dispatch(saveMenuChanges()), store.dispatch(saveMenuChanges())];
  answer();
  await Promise.all(saves);
  // Counting just the requests with a method keeps plain loads out of the number of saves.
  expect(vi.mocked(requestOrThrow).mock.calls.filter(([, options]) => options?.method)).toHaveLength(1);
  expect(pending()).toEqual([]);
  expect(navigate).toHaveBeenCalledOnce();
  expect(store.getState().modals.modalType).toBeNull();
});

it("keeps what was edited while it saved", async () => {
  const save = store.dispatch(saveMenuChanges());
  store.dispatch(deleteItem({ itemKey: "b" }));
  answer();
  await save;
  // "a" was already sent, yet it stays on the list beside "b": a save during which something was
  // edited clears nothing, and the member is not taken home with unsaved changes.
  expect(pending()).toEqual(["a", "b"]);
  expect(navigate).not.toHaveBeenCalled();
});

it("a category that was only moved goes with the name that others have given it", async () => {
  const order = ["s1", "s2"];
  const menu = (title: string) => ({
    ...{ order, parents: { s1: [], s2: [] }, links_info: {}, unsorted_zones_info: {} },
    categories_info: Object.fromEntries(order.map((key) => [key, { key, title, type: "category", expand: 1 }])),
  });
  // MENU__SETUP is what fetchMenuData dispatches for a loaded menu, so this plays the arrival of a
  // menu, including one that others have changed.
  const receive = (title: string) =>
    store.dispatch({ type: "MENU__SETUP", updates: { menu: menu(title) } } as unknown as Parameters<
      AppStore["dispatch"]
    >[0]);
  receive("Old");
  const place = { newParent: "main", newSortAfter: "top", itemType: "category" } as const;
  // "Old" is the title that s1 has at this moment, so s1 counts as moved only. "Mine" differs from
  // it, so s2 counts as renamed and keeps its new name.
  store.dispatch(saveItem({ ...place, itemKey: "s1", newName: "Old" }));
  store.dispatch(saveItem({ ...place, itemKey: "s2", newName: "Mine" }));
  receive("Theirs");
  answer();
  await store.dispatch(saveMenuChanges());
  const { updates } = JSON.parse(String(vi.mocked(requestOrThrow).mock.lastCall?.[1]?.body));
  expect([updates.s1.info.title, updates.s2.info.title]).toEqual(["Theirs", "Mine"]);
});

it("a category that was only renamed stays where others have put it", async () => {
  const receive = (order: string[], nested: string[]) => {
    const categories = ["s1", "s2"].map((key) => [key, { key, title: key, type: "category", expand: 1 }]);
    const menu = { order, parents: { s1: [], s2: nested }, links_info: {}, unsorted_zones_info: {} };
    const updates = { menu: { ...menu, categories_info: Object.fromEntries(categories) } };
    store.dispatch({ type: "MENU__SETUP", updates } as unknown as Parameters<AppStore["dispatch"]>[0]);
  };
  receive(["s1", "s2"], []);
  const place = { newParent: "main", newSortAfter: "top", itemType: "category" } as const;
  store.dispatch(saveItem({ ...place, itemKey: "s2", newName: "s2" }));
  // With staysPut this is a rename alone, so the "main" and "top" from place must not be sent as
  // the position of s1.
  store.dispatch(saveItem({ ...place, itemKey: "s1", newName: "Mine", staysPut: true }));
  // Others have meanwhile put s1 into s2, behind l1. The save has to read parent and sortAfter
  // from this menu.
  receive(["s2"], ["l1", "s1"]);
  answer();
  await store.dispatch(saveMenuChanges());
  const { updates } = JSON.parse(String(vi.mocked(requestOrThrow).mock.lastCall?.[1]?.body));
  expect(updates.s1).toMatchObject({ parent: "s2", sortAfter: "l1", info: { title: "Mine" } });
  // s1 was edited after s2, yet it must carry the earlier timestamp: the category that stays put
  // goes before the one that was moved.
  expect(updates.s1.timestamp).toBeLessThan(updates.s2.timestamp);
});

it("keeps entries in the menu if others have removed the category into which they were moved", async () => {
  const receive = (keys: string[]) => {
    const categories = keys.map((key) => [key, { key, title: key, type: "category", expand: 1 }]);
    const menu = { order: ["yh", ...keys], parents: {}, links_info: {}, unsorted_zones_info: {} };
    const updates = { menu: { ...menu, categories_info: Object.fromEntries(categories) } };
    store.dispatch({ type: "MENU__SETUP", updates } as unknown as Parameters<AppStore["dispatch"]>[0]);
  };
  receive(["s1", "s2", "s3"]);
  const place = { newParent: "s3", newSortAfter: "top", itemType: "category" } as const;
  store.dispatch(saveItem({ ...place, itemKey: "s2", newName: "s2" }));
  // newParent stands behind the spread and so replaces "s3". This makes a chain, with s1 in s2 and
  // s2 in s3.
  store.dispatch(saveItem({ ...place, itemKey: "s1", newName: "s1", newParent: "s2" }));
  store.dispatch(saveItem({ ...place, itemKey: "l1", newName: "", itemType: "link" }));
  receive(["s1", "s2"]);
  answer();
  await store.dispatch(saveMenuChanges());
  const { updates } = JSON.parse(String(vi.mocked(requestOrThrow).mock.lastCall?.[1]?.body));
  // s3 is gone from the newest menu, so s2 falls back to the top of the main level. s1 needs no
  // fallback, because its parent s2 is still there.
  expect(updates.s2).toMatchObject({ parent: "main", sortAfter: "top" });
  expect(updates.s1).toMatchObject({ parent: "s2", sortAfter: "top" });
  // A link stays where it is.
  expect(updates).not.toHaveProperty("l1");
});

it("leaves alone who is in another dialog by then", async () => {
  const save = store.dispatch(saveMenuChanges());
  // This dialog has the same type as the one that was open when the save began, so comparing types
  // would not show that the member has moved on. The save must then neither close it nor navigate.
  store.dispatch(openModal("GENERIC", { title: "Edit" }));
  answer();
  await save;
  expect(store.getState().modals.modalProps).toEqual({ title: "Edit" });
  expect(navigate).not.toHaveBeenCalled();
});

it("sends nothing for an administrator of a team", async () => {
  become("team");
  // This ends although answer is not called, because no request is waited for. The change stays
  // pending instead of being dropped.
  await store.dispatch(saveMenuChanges());
  expect(requestOrThrow).not.toHaveBeenCalled();
  expect(pending()).toEqual(["a"]);
});
