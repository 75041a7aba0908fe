// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import { reload } from "app/_helpers/y/session";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import type { Form, SentForm } from "app/types/forms";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import {
  deleteForm,
  getForms,
  saveEditForm,
  saveNewForm,
  setFormBuilderView,
  setUpFormBuilder,
} from "./formBuilderActions";
import { remoteResetForms } from "./formListActions";
import { renewForm } from "./newForms";

vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));
vi.mock("app/_helpers/y/feedback", () => ({ errorMsg: vi.fn() }));
vi.mock("app/_helpers/y/session", () => ({ reload: vi.fn() }));
vi.mock("./newForms", () => ({ renewForm: vi.fn() }));

const form = (form_id: number, name = `Form ${form_id}`, loops: Form["loops"] = []) =>
  ({ form_id, name, loops, fields: [] }) as Partial<Form> as Form;
const sent = { ...form(1), remove_fields: [] } as Partial<SentForm> as SentForm;
const rooms = [{ loop_id: 12, name: "Sales", icon: "" }];
const navigate = vi.fn();

let store: AppStore;
const state = () => store.getState().forms;
const names = () => state().forms.map(({ name }) => name);
const answers: unknown[] = [];
const answerWith = (answer: unknown) => answers.push(answer);
async function answer(path: string, { method }: RequestInit = {}): Promise<unknown> {
  // A save reads the form first.
  if (path === "/forms/1.json" && !method) return { forms: [form(1)] };
  const next = answers.shift();
  if (next instanceof Error) throw next;
  return next;
}

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  answers.length = 0;
  for (const mock of [requestOrThrow, errorMsg, reload, navigate]) vi.mocked(mock).mockReset();
  vi.mocked(requestOrThrow).mockImplementation(answer as typeof requestOrThrow);
  vi.mocked(renewForm).mockReset().mockResolvedValue();
  vi.stubGlobal("ZELTO", {
    ___: { t: (key: string) => key },
    appRouter: { navigate },
    forms: { get: vi.fn(), remove: vi.fn(), add: () => ({ fetch: vi.fn() }) },
  });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as unknown as AppStore;
  store.dispatch(remoteResetForms([form(1, "Held", rooms), form(1, "Double"), form(2)]));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  [600, 0],
  [601, 1],
])("a list of %i seconds is asked for %i times", async (age, requests) => {
  vi.advanceTimersByTime(age * 1000);
  answerWith({ forms: [form(1, "Fetched"), form(3)], t: 5000 });
  await store.dispatch(getForms());
  expect(requestOrThrow).toHaveBeenCalledTimes(requests);
  expect(names()).toEqual(requests ? ["Held", "Form 2", "Form 3"] : ["Held", "Form 2"]);
  expect(state()).toMatchObject({ loading: false, view: "forms", cachedTime: requests ? 5000 : 1000 });
});

it("a form that is only on the service opens once the list is there, one that is nowhere never", async () => {
  vi.advanceTimersByTime(601_000);
  answerWith({ forms: [form(3)], t: 1601 });
  store.dispatch(setUpFormBuilder("edit", "3"));
  expect(state().loading).toBe(true);
  await vi.waitFor(() => expect(state()).toMatchObject({ loading: false, view: "edit", currentForm: { form_id: 3 } }));
  store.dispatch(setUpFormBuilder("clone", "99"));
  expect(state()).toMatchObject({ loading: false, view: "forms", currentForm: {} });
  expect(requestOrThrow).toHaveBeenCalledTimes(1);
});

it("a form opens, and is copied, as others have left it by now", async () => {
  vi.mocked(renewForm).mockImplementation(async () => {
    const updates = { ...state(), forms: [form(1, "Present", rooms), form(2)] };
    store.dispatch({ type: "FORMS__FORMS_RECEIVED", updates });
  });
  store.dispatch(setUpFormBuilder("clone", "1"));
  expect(state()).toMatchObject({ loading: true, view: "clone" });
  await vi.waitFor(() => expect(state().loading).toBe(false));
  expect(state()).toMatchObject({ view: "clone", currentForm: { name: "Present" }, roomsCount: 1 });
});

it("two changes in a row start the app anew once, and the rooms of a form stay known", async () => {
  answerWith({ form: form(1, "Changed") });
  await store.dispatch(saveEditForm(form(1), sent));
  vi.advanceTimersByTime(500);
  answerWith({ form: form(1, "Changed again") });
  await store.dispatch(saveEditForm(form(1), sent));
  expect(state().forms[0]).toEqual(form(1, "Changed again", rooms));
  vi.advanceTimersByTime(799);
  expect(reload).not.toHaveBeenCalled();
  vi.advanceTimersByTime(5000);
  expect(reload).toHaveBeenCalledTimes(1);
});

it.each([
  ["a new form without an answer", () => saveNewForm(sent), {}],
  ["a changed form without an answer", () => saveEditForm(form(1), sent), { form: {} }],
  ["a refused form", () => saveEditForm(form(1), sent), new ServiceError("No")],
  ["a form that is not deleted", () => deleteForm(1), 0],
])("%s changes nothing and says so", async (_, act, answer) => {
  store.dispatch(setFormBuilderView("edit", { currentForm: form(1) }));
  answerWith(answer);
  const before = state();
  await store.dispatch(act());
  expect(state()).toEqual(before);
  expect(errorMsg).toHaveBeenCalledTimes(1);
  expect(errorMsg).not.toHaveBeenCalledWith("form_saved");
  vi.advanceTimersByTime(5000);
  expect(reload).not.toHaveBeenCalled();
});

it.each([
  ["changed", () => saveEditForm(form(1), sent), { form: form(1, "Changed") }],
  ["deleted", () => deleteForm(1), { deleted: 1 }],
])("a form that is %s late leaves the one alone that was opened meanwhile", async (_, act, answer) => {
  answerWith(answer);
  const done = store.dispatch(act());
  store.dispatch(setUpFormBuilder("edit", 2));
  await done;
  expect(state()).toMatchObject({ loading: false, view: "edit", currentForm: { form_id: 2 } });
  expect(names()).not.toContain("Held");
});

it("the copy of a form goes into the folder that waits for it", async () => {
  const folders = [
    { folder_id: "new1", form_id: 1, name: "News" },
    { folder_id: 7, form_id: 1, name: "News" },
  ];
  const updates = { roomInfo: { name: "Typed", folders }, customizeFromFolderID: "new1", suspendedState: true };
  store.dispatch({ type: "ROOMCREATOR__SUSPEND", updates });
  answerWith({ form: form(3) });
  await store.dispatch(saveNewForm(sent));
  expect(store.getState().roomCreator.roomInfo).toEqual({
    name: "Typed",
    folders: [{ folder_id: "new1", form_id: 3, name: "News" }, folders[1]],
  });
  expect(navigate).toHaveBeenCalledWith("/rooms", { trigger: true });
});
