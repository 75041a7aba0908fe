// @vitest-environment jsdom
import { emptyRoom } from "app/_components/RoomCreator/Utils/editedRoom";
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import type { RoomSaveRequest } from "app/types/roomCreator";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createOrUpdateRoom, saveStateNavigateToFormBuilder, setUpRoomCreator } from "./roomCreatorActions";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));

const navigate = vi.fn();
const icon = new File(["icon"], "icon.png");
const room = { ...emptyRoom, name: "Fair", loop_icon_data: icon } as unknown as RoomSaveRequest;

let store: AppStore;
const state = () => store.getState().roomCreator;
const answerWith = (answer: unknown) => vi.mocked(requestOrThrow).mockResolvedValueOnce(answer);
const refuse = () => vi.mocked(requestOrThrow).mockRejectedValueOnce(new ServiceError("No."));
const sent = () => vi.mocked(requestOrThrow).mock.calls.map(([path, options]) => `${options?.method ?? "GET"} ${path}`);

beforeEach(() => {
  for (const mock of [requestOrThrow, errorMsg, navigate]) vi.mocked(mock).mockReset();
  vi.stubGlobal("ZELTO", {
    ___: { t: (key: string) => key },
    appRouter: { navigate, getParameterByName: () => "" },
    settings: { set: () => ({ save: vi.fn() }) },
    userSettingsUtils: { isAppAdmin: () => false },
  });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  Object.assign(ZELTO, { store });
  store.dispatch({ type: "ROOMCREATOR__CREATEFROMTEMPLATE", updates: { currentView: "new_room", loading: false } });
});

afterEach(() => vi.unstubAllGlobals());

it("a second press on Save sends nothing", async () => {
  answerWith({ loop_id: 40 });
  await Promise.all([store.dispatch(createOrUpdateRoom(room)), store.dispatch(createOrUpdateRoom(room))]);
  expect(sent().filter((request) => request.startsWith("POST"))).toEqual(["POST /loops.json", "POST /loops/40.json"]);
  expect(navigate).toHaveBeenCalledExactlyOnceWith("/loops/40/posts", { trigger: true });
});

it("a room whose icon was refused is known from then on", async () => {
  const saved = { loop_id: 40, folders: [{ folder_id: 7, name: "Travel" }] };
  answerWith({ loop_id: 40 });
  answerWith({ user_settings: { loops_admin_of: "40" } });
  refuse();
  answerWith({ loops: [saved] });
  expect(await store.dispatch(createOrUpdateRoom(room))).toEqual(saved);
  expect(state().loading).toBe(false);
  expect(store.getState().userSettings.loops_admin_of).toBe("40");
  expect(navigate).not.toHaveBeenCalled();
});

it.each([
  ["a refusal", refuse],
  ["an answer without the new room", () => answerWith({})],
])("%s gives the editor back", async (_, answer) => {
  answer();
  expect(await store.dispatch(createOrUpdateRoom(room))).toBeUndefined();
  expect(errorMsg).toHaveBeenCalledOnce();
  expect(state()).toMatchObject({ loading: false, currentView: "new_room" });
  expect(navigate).not.toHaveBeenCalled();
});

it("an editor that waits goes on, whatever address is opened", async () => {
  const waiting = { loop_id: 12, name: "Fair", page: 2, is_admin: 1 };
  store.dispatch(saveStateNavigateToFormBuilder(1, "_a", waiting));
  answerWith({ forms: [{ form_id: 1 }] });
  await store.dispatch(setUpRoomCreator("15"));
  expect(state()).toMatchObject({ currentView: "edit_room", suspendedState: false, roomInfo: waiting });
  expect(navigate).toHaveBeenLastCalledWith("/rooms/12/edit", { replace: true });
});
